#pragma once

#include "app/persistence/NamedValues.h"
#include "engine/Hooks.h"
#include "engine/Inject.h"
#include "engine/device/Lifecycle.h"
#include "engine/storage/Database.h"

#include <cstring>
#include <optional>
#include <set>

namespace game {

struct DatabaseKeyValue;

// Named values that are there again at the next start. Reading one costs a look into a table. They are
// written together: after the frame with the eleventh change, when the player turns away from the game and
// when it ends. So what belongs together and is set together is never torn. Without a database, as in most
// tests, they are only kept in memory.
class Prefs : public NamedValues, public Tickable, private LifecycleListener {
public:
    // Lists lie beside the values: each is stored at once, and none counts among the keys. They are read as
    // what they were written as: int, std::int64_t, float or bool. Nothing where there is none, or no
    // database.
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

    // All values, at once, but no lists.
    void Clear();

    // Now, for what must not be lost whatever happens next.
    void ForceFlush();
    // With the next frame, together with all else that is set meanwhile.
    void FlushSoon();

    void Tick() override;

protected:
    ~Prefs() = default;

private:
    friend class DatabaseManager;

    // The table is where earlier versions kept the values.
    void Open(const Database& database, std::string_view table);
    // Forgets the values, written or not.
    void Close();

    void WriteArray(std::string_view key, Bytes bytes);
    const Bytes* FindArray(std::string_view key);

    void OnChanged(std::string_view key) override;
    void Write(const std::string& key);
    void OnFocusChanged(bool isFocused) override;
    void OnQuitting() override { ForceFlush(); }

    Lifecycle* _lifecycle = inject;

    Database _database;
    std::unordered_map<std::string, Stored<DatabaseKeyValue>> _stored;
    std::set<std::string, std::less<>> _changedKeys;
    int _unwrittenChanges = 0;
};

// Of the device: settings, accounts, the clock. They survive the loss of the player's progress.
class GlobalPrefs final : public Prefs {};

// Of the player. They go with the player's progress.
class UserPrefs final : public Prefs {};

} // namespace game
