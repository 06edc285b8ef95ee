/*
 * Keeps values of several types in one map and checks the type when they are read. The typed
 * getters all go through the private Get, which falls back to `otherwise` if the name is missing
 * or the type doesn't fit. The typed setters go through Set, which calls OnChanged after the map
 * has changed. Derived classes can reach the map itself, and what they put there directly isn't
 * announced.
 */
#pragma once

#include "engine/Forward.h"
#include "engine/data/Value.h"

#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace game {

// Values by name, in memory. Read a value with the type with which it was written. One that a damaged save
// brings with another type counts as missing, with a line in the log.
class NamedValues {
public:
    bool GetBool(std::string_view key, bool otherwise = false) const { return Get(key, otherwise); }
    int GetInt(std::string_view key, int otherwise = 0) const { return Get(key, otherwise); }
    std::int64_t GetLong(std::string_view key, std::int64_t otherwise = 0) const
    {
        return Get(key, otherwise);
    }
    float GetFloat(std::string_view key, float otherwise = 0) const { return Get(key, otherwise); }
    std::string GetString(std::string_view key, std::string_view otherwise = {}) const
    {
        return Get(key, std::string(otherwise));
    }
    Date GetDate(std::string_view key, Date otherwise = {}) const { return Get(key, otherwise); }

    void SetBool(std::string_view key, bool value) { Set(key, value); }
    void SetInt(std::string_view key, int value) { Set(key, value); }
    void SetLong(std::string_view key, std::int64_t value) { Set(key, value); }
    void SetFloat(std::string_view key, float value) { Set(key, value); }
    void SetString(std::string_view key, std::string_view value) { Set(key, value); }
    void SetDate(std::string_view key, Date value) { Set(key, value); }

    // Also true for a value of another type, which a getter would count as missing.
    bool ContainsKey(std::string_view key) const { return Find(key) != nullptr; }
    // In no particular order.
    std::vector<std::string> GetAllKeys() const;
    // Writes all names and values to the log.
    void PrintAll() const;
    void Delete(std::string_view key);
    void Clear();

protected:
    // Protected and not virtual, so nobody can delete an object through a pointer to this class.
    ~NamedValues() = default;

    virtual void OnChanged(std::string_view /*key*/) {}

    // Together with std::equal_to<> this lets the map be searched with a string_view, without
    // building a std::string for each lookup.
    struct Hash : std::hash<std::string_view> {
        using is_transparent = void;
    };
    std::unordered_map<std::string, Value, Hash, std::equal_to<>> _values;

private:
    const Value* Find(std::string_view key) const
    {
        const auto found = _values.find(key);
        return found != _values.end() ? &found->second : nullptr;
    }
    // An int is looked up as std::int64_t, so GetInt and GetLong find the same values. With the
    // text "many" under a name, GetInt(name, 7) logs the misfit and returns 7.
    template <class T> T Get(std::string_view key, T otherwise) const
    {
        using Stored = std::conditional_t<std::is_same_v<T, int>, std::int64_t, T>;
        const Value* value = Find(key);
        if (value == nullptr)
            return otherwise;
        if (const Stored* content = value->Find<Stored>())
            return static_cast<T>(*content);
        LogMisfit(key, *value);
        return otherwise;
    }
    static void LogMisfit(std::string_view key, const Value& value);
    void Set(std::string_view key, Value value);
};

} // namespace game
