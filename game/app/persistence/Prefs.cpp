#include "app/persistence/Prefs.h"

namespace game {

namespace {

// So many changes may be lost when the program is killed.
constexpr int MostUnwrittenChanges = 10;

struct DatabaseKVDict {
    std::string TableKey = key("TableKey");
    std::unordered_map<std::string, Value> Table = column("Table");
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
