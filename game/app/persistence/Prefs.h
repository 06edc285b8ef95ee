#pragma once

#include "app/persistence/NamedValues.h"
#include "engine/container/Hooks.h"
#include "engine/container/Inject.h"
#include "engine/storage/Database.h"

#include <cstring>
#include <optional>
#include <set>

namespace game {

struct DatabaseKeyValue;

// Named values that survive a restart of the game, and a crash: all that have changed in a frame are stored
// together at the next Tick. Without a database they are only kept in memory.
class Prefs : public NamedValues, public Tickable {
public:
    // Lists are stored apart from the values: at once, and without appearing in GetAllKeys. Read a list with
    // the element type with which it was written: int, std::int64_t, float or bool. Nothing if there is no
    // such list, or no database.
    template <class T> void SetArray(std::string_view key, const std::vector<T>& values)
    {
        Bytes bytes(values.size() * sizeof(T));
        for (std::size_t i = 0; i < values.size(); ++i) {
            const T value = values[i];
            std::memcpy(bytes.data() + i * sizeof(T), &value, sizeof(T));
        }
        WriteArray(key, std::move(bytes));
    }
    template <class T> std::optional<std::vector<T>> GetArray(std::string_view key)
    {
        const Bytes* const bytes = FindArray(key);
        if (bytes == nullptr)
            return std::nullopt;
        std::vector<T> values(bytes->size() / sizeof(T));
        for (std::size_t i = 0; i < values.size(); ++i) {
            std::conditional_t<std::is_same_v<T, bool>, std::uint8_t, T> value;
            std::memcpy(&value, bytes->data() + i * sizeof(T), sizeof(T));
            values[i] = static_cast<T>(value);
        }
        return values;
    }
    void SetStringArray(std::string_view key, std::vector<std::string> values);
    std::optional<std::vector<std::string>> GetStringArray(std::string_view key);

    // Deletes all values, but not the lists, and stores that at once.
    void Clear();

    // Stores the changed values at once: for those that must be on the disk before something else happens, or
    // together with other records.
    void ForceFlush();

    void Tick() override { ForceFlush(); }

protected:
    ~Prefs() = default;

private:
    friend class DatabaseManager;

    // `table` names the record in which earlier versions kept all values.
    void Open(const Database& database, std::string_view table);
    // Forgets the values, written or not.
    void Close();

    void WriteArray(std::string_view key, Bytes bytes);
    const Bytes* FindArray(std::string_view key);

    void OnChanged(std::string_view key) override;
    void Write(const std::string& key);

    Database _database;
    std::unordered_map<std::string, Stored<DatabaseKeyValue>> _stored;
    std::set<std::string, std::less<>> _changedKeys;
};

// Values of the device (settings, accounts, the clock), which survive the loss of the player's progress.
class GlobalPrefs final : public Prefs {};

// Values of the player's progress that stay on this device. Replacing the progress deletes them.
class UserPrefs final : public Prefs {};

} // namespace game
