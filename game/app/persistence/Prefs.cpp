#include "app/persistence/Prefs.h"

namespace game {

namespace {

// So many changes may be lost when the program is killed.
constexpr int MostUnwrittenChanges = 10;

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
    _table = table;
    if (const Stored<DatabaseKVDict> stored = _database.Find<DatabaseKVDict>(_table))
        _values.insert(stored->Table.begin(), stored->Table.end());
    if (_lifecycle != nullptr && IsAlone())
        _lifecycle->Add(*this);
}

void Prefs::Close()
{
    _database.Close();
    _values.clear();
    _unwrittenChanges = 0;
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
    NamedValues::Clear();
    ForceFlush();
}

void Prefs::ForceFlush()
{
    _unwrittenChanges = 0;
    if (_database.IsOpen())
        _database.Replace(DatabaseKVDict{
            .TableKey = _table, .Table = {_values.begin(), _values.end()}
        });
}

void Prefs::FlushSoon()
{
    _unwrittenChanges = MostUnwrittenChanges + 1;
}

void Prefs::Tick()
{
    if (_unwrittenChanges > MostUnwrittenChanges)
        ForceFlush();
}

void Prefs::OnFocusChanged(bool isFocused)
{
    if (!isFocused)
        ForceFlush();
}

} // namespace game
