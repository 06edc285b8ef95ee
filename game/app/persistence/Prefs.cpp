/*
 * Stores named values as one database record each. Open fills the map from the records and takes
 * over the single record of earlier versions. After that, changes only touch the map and note
 * their key, until ForceFlush writes the noted keys in one go. `_stored` links each key to its
 * record, so that Write can tell whether to add, change or remove one. Lists skip all this and go
 * straight to the database.
 */
#include "app/persistence/Prefs.h"

namespace game {

// One value. Each has its own record, so that damage to one doesn't affect the others.
struct DatabaseKeyValue {
    std::string Key = column("Key");
    engine::Value Value = column("Value");
};

namespace {

// All values in one record, as earlier versions kept them.
struct DatabaseKVDict {
    std::string TableKey = key("TableKey");
    std::unordered_map<std::string, Value> Table = column("Table");
};

struct DatabaseKeyValueArray {
    std::string Key = key("Key");
    Bytes Value = column("Value");
};

struct DatabaseKeyValueStringArray {
    std::string Key = key("Key");
    std::vector<std::string> Value = column("Value");
};

} // namespace

void Prefs::Open(const Database& database, std::string_view table)
{
    Close();
    _database = database;
    for (const Stored<DatabaseKeyValue>& record : _database.All<DatabaseKeyValue>()) {
        // If two records have the same key, the one that comes later counts and the earlier one is
        // removed.
        Stored<DatabaseKeyValue>& stored = _stored[record->Key];
        if (stored)
            _database.Remove(stored);
        stored = record;
        _values.insert_or_assign(record->Key, record->Value);
    }
    // A value with a record of its own wins over the one in the old record. Everything is moved in
    // one write together with the removal, so the old record is gone once its values have their
    // own.
    if (const Stored<DatabaseKVDict> dict = _database.Find<DatabaseKVDict>(table))
        _database.Write([&] {
            for (const auto& [key, value] : dict->Table)
                if (_values.emplace(key, value).second)
                    Write(key);
            _database.Remove(dict);
        });
}

void Prefs::Close()
{
    _database.Close();
    _values.clear();
    _stored.clear();
    _changedKeys.clear();
}

void Prefs::OnChanged(std::string_view key)
{
    // A key is noted once, however often it changes in a frame, and only its last value is
    // written.
    if (!_changedKeys.contains(key))
        _changedKeys.emplace(key);
}

void Prefs::Write(const std::string& key)
{
    const auto value = _values.find(key);
    Stored<DatabaseKeyValue>& stored = _stored[key];
    // A noted key without a value was deleted. If it was also new, there is no record to remove,
    // as after SetInt and Delete in the same frame.
    if (value == _values.end()) {
        if (stored)
            _database.Remove(stored);
        _stored.erase(key);
    } else if (stored) {
        _database.Change(stored, [&](DatabaseKeyValue& record) { record.Value = value->second; });
    } else {
        stored = _database.Add(DatabaseKeyValue{.Key = key, .Value = value->second});
    }
}

void Prefs::WriteArray(std::string_view key, Bytes bytes)
{
    if (_database.IsOpen())
        _database.Replace(DatabaseKeyValueArray{.Key = std::string(key), .Value = std::move(bytes)});
}

const Bytes* Prefs::FindArray(std::string_view key)
{
    if (!_database.IsOpen())
        return nullptr;
    const Stored<DatabaseKeyValueArray> stored = _database.Find<DatabaseKeyValueArray>(key);
    // Points into the stored record. GetArray copies from it at once.
    return stored ? &stored->Value : nullptr;
}

void Prefs::SetStringArray(std::string_view key, std::vector<std::string> values)
{
    if (_database.IsOpen())
        _database.Replace(DatabaseKeyValueStringArray{.Key = std::string(key), .Value = std::move(values)});
}

std::optional<std::vector<std::string>> Prefs::GetStringArray(std::string_view key)
{
    if (_database.IsOpen())
        if (const auto stored = _database.Find<DatabaseKeyValueStringArray>(key))
            return stored->Value;
    return std::nullopt;
}

void Prefs::Clear()
{
    // This only empties the map and notes the keys. The flush then removes their records.
    NamedValues::Clear();
    ForceFlush();
}

void Prefs::ForceFlush()
{
    if (!_database.IsOpen() || _changedKeys.empty())
        return;
    // One write for all keys, so that values changed together are stored together.
    _database.Write([this] {
        for (const std::string& key : _changedKeys)
            Write(key);
    });
    _changedKeys.clear();
}

} // namespace game
