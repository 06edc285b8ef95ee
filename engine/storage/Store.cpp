#include "engine/storage/Store.h"

#include "engine/Log.h"
#include "engine/data/Json.h"
#include "engine/storage/Columns.h"

#include <algorithm>
#include <fmt/ranges.h>
#include <nlohmann/json.hpp>
#include <sqlite3.h>

namespace engine::detail {

namespace {

namespace fs = std::filesystem;

constexpr std::string_view Tag = "Database";

// The column that keeps the order of storage.
constexpr std::string_view Place = "\"#\"";

// In pages of 4 KB. Tidy keeps it far below; should nobody call that, the file puts itself in order.
constexpr int LongestLog = 10'000;

std::unordered_map<std::string, std::weak_ptr<Store>>& OpenStores()
{
    static auto& stores = *new std::unordered_map<std::string, std::weak_ptr<Store>>;
    return stores;
}

std::string NameOfFile(const fs::path& path)
{
    std::error_code ignored;
    return fs::weakly_canonical(path, ignored).string();
}

std::string Quoted(std::string_view name)
{
    return fmt::format("\"{}\"", name);
}

// `"a", "b"`, or each in another pattern.
std::string ListColumns(const RecordClass& type, const char* pattern = "\"{0}\"")
{
    std::vector<std::string> columns;
    for (const RecordClass::Column& column : type.Columns)
        columns.push_back(fmt::format(fmt::runtime(pattern), column.Name));
    return fmt::format("{}", fmt::join(columns, ", "));
}

} // namespace

void StatementCloser::operator()(sqlite3_stmt* statement) const
{
    sqlite3_finalize(statement);
}

Value Table::KeyOf(const void* record) const
{
    if (!Class->Key)
        return {};
    const RecordClass::Column& column = Class->Columns[*Class->Key];
    const void* member = static_cast<const char*>(record) + column.Offset;
    switch (column.Type->Kind) {
    case ValueKind::Text:
        return *static_cast<const std::string*>(member);
    case ValueKind::Int:
        return *static_cast<const int*>(member);
    case ValueKind::Long:
        return *static_cast<const std::int64_t*>(member);
    default:
        throw std::logic_error(fmt::format("The key of {} is no text or whole number.", Class->Name));
    }
}

Row* Table::Find(const Value& key) const
{
    const auto row = std::ranges::find_if(Rows, [&](const std::unique_ptr<Row>& candidate) {
        return !key.IsNull() && !candidate->IsRemoved && KeyOf(candidate->Content()) == key;
    });
    return row != Rows.end() ? row->get() : nullptr;
}

void Table::CheckKey(Row& row) const
{
    const Value key = KeyOf(row.Content());
    row.IsRemoved = true;
    const bool isTaken = Find(key) != nullptr;
    row.IsRemoved = false;
    if (isTaken)
        throw std::logic_error(
            fmt::format("There is a {} with the key {} already.", Class->Name, key.ToText()));
}

Row& Table::Add(std::unique_ptr<Row> row)
{
    row->Place = NextPlace++;
    return *Rows.emplace_back(std::move(row));
}

std::shared_ptr<Store> Store::Open(const fs::path& path)
{
    std::weak_ptr<Store>& known = OpenStores()[NameOfFile(path)];
    if (std::shared_ptr<Store> store = known.lock())
        return store;

    std::shared_ptr<Store> store(new Store(path));
    State state = store->Connect();
    if (state == State::Damaged && store->MoveAside())
        state = store->Connect();
    if (state != State::Good)
        return nullptr;
    known = store;
    return store;
}

bool Store::IsOpen(const fs::path& path)
{
    return !OpenStores()[NameOfFile(path)].expired();
}

Store::~Store()
{
    Flush();
    Disconnect();
}

Store::State Store::Connect()
{
    // Each transaction is handed to the system, so that a killed program loses none of them, but only Tidy
    // waits for the disk. Nobody else may change the records, since they are held in memory.
    const std::string settings = fmt::format("PRAGMA locking_mode = EXCLUSIVE; PRAGMA journal_mode = WAL;"
                                             "PRAGMA synchronous = NORMAL; PRAGMA wal_autocheckpoint = {};",
                                             LongestLog);
    std::string check = "ok";
    const auto read = [](void* answer, int, char** columns, char**) {
        *static_cast<std::string*>(answer) = columns[0];
        return 0;
    };
    int code = sqlite3_open_v2(_path.c_str(), &_connection,
                               SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE | SQLITE_OPEN_NOMUTEX, nullptr);
    if (code == SQLITE_OK)
        code = sqlite3_exec(_connection, settings.c_str(), nullptr, nullptr, nullptr);
    if (code == SQLITE_OK)
        code = sqlite3_exec(_connection, "PRAGMA quick_check(1)", read, &check, nullptr);
    if (code == SQLITE_OK && check == "ok")
        return State::Good;

    const bool isDamaged = code == SQLITE_OK || code == SQLITE_CORRUPT || code == SQLITE_NOTADB;
    Log::E(Tag, "{} {}: {}", _path.string(), isDamaged ? "is damaged" : "can't be used",
           code == SQLITE_OK ? check : sqlite3_errmsg(_connection));
    Disconnect();
    return isDamaged ? State::Damaged : State::Unusable;
}

void Store::Disconnect()
{
    for (auto& [name, table] : _tables) {
        table.Write.reset();
        table.Remove.reset();
    }
    sqlite3_close(_connection);
    _connection = nullptr;
}

bool Store::MoveAside() const
{
    fs::path aside = _path;
    aside += ".damaged";
    for (int number = 2; fs::exists(aside); ++number) {
        aside = _path;
        aside += fmt::format(".damaged{}", number);
    }
    std::error_code error;
    fs::rename(_path, aside, error);
    if (error) {
        Log::E(Tag, "Can't move {} to {}: {}", _path.string(), aside.string(), error.message());
        return false;
    }
    // Its last changes may lie beside it.
    std::error_code ignored;
    fs::rename(_path.string() + "-wal", aside.string() + "-wal", ignored);
    Log::E(Tag, "Moved it to {} and began a new one.", aside.string());
    return true;
}

Table& Store::GetTable(const RecordClass& type, MakeRow make)
{
    const auto [found, isNew] = _tables.try_emplace(type.Name);
    Table& table = found->second;
    if (!isNew && table.Class != &type)
        throw std::logic_error(fmt::format("Two classes of stored records are called {}.", type.Name));
    if (!isNew)
        return table;

    try {
        table.Class = &type;
        Execute(fmt::format("CREATE TABLE IF NOT EXISTS {} ({} INTEGER PRIMARY KEY, {})", Quoted(type.Name),
                            Place, ListColumns(type)));
        AddMissingColumns(type);
        ReadRows(table, make);
    } catch (...) {
        _tables.erase(found);
        throw;
    }
    return table;
}

void Store::AddMissingColumns(const RecordClass& type)
{
    std::vector<std::string> known;
    const Statement names = Prepare("SELECT name FROM pragma_table_info(?)");
    sqlite3_bind_text(names.get(), 1, type.Name.data(), static_cast<int>(type.Name.size()), SQLITE_STATIC);
    while (sqlite3_step(names.get()) == SQLITE_ROW)
        known.emplace_back(reinterpret_cast<const char*>(sqlite3_column_text(names.get(), 0)));

    for (const RecordClass::Column& column : type.Columns)
        if (std::ranges::find(known, column.Name) == known.end())
            Execute(fmt::format("ALTER TABLE {} ADD COLUMN {}", Quoted(type.Name), Quoted(column.Name)));
}

void Store::ReadRows(Table& table, MakeRow make)
{
    const RecordClass& type = *table.Class;
    const Statement rows = Prepare(
        fmt::format("SELECT {}, {} FROM {} ORDER BY {}", Place, ListColumns(type), Quoted(type.Name), Place));
    int code;
    while ((code = sqlite3_step(rows.get())) == SQLITE_ROW) {
        std::unique_ptr<Row> row = make();
        row->Place = sqlite3_column_int64(rows.get(), 0);
        table.NextPlace = row->Place + 1;
        if (ReadRow(rows.get(), table, *row))
            table.Rows.push_back(std::move(row));
    }
    if (code != SQLITE_DONE)
        Fail();
}

// A damaged record stays in the file, but nobody sees it: the game must go on without it.
bool Store::ReadRow(sqlite3_stmt* statement, const Table& table, Row& row) const
{
    int place = 0;
    try {
        for (const RecordClass::Column& column : table.Class->Columns) {
            if (ReadColumn(statement, ++place, column, row.Content()))
                continue;
            Log::E(Tag, "{}: {} {} is left out, its {} is damaged.", _path.string(), table.Class->Name,
                   row.Place, column.Name);
            return false;
        }
    } catch (const JsonError& error) {
        const std::string problem = fmt::format("{}: {} {} doesn't fit its class. {}", _path.string(),
                                                table.Class->Name, row.Place, error.what());
        Log::E(Tag, problem);
        throw std::runtime_error(problem);
    }
    return true;
}

void Store::Touch(Table& table, Row& row, std::function<void()> undo)
{
    _undo.push_back(std::move(undo));
    if (!row.IsDirty)
        _changes.push_back({&table, &row});
    row.IsDirty = true;
}

void Store::Tidy()
{
    sqlite3_exec(_connection, "PRAGMA wal_checkpoint(TRUNCATE)", nullptr, nullptr, nullptr);
}

void Store::Flush()
{
    if (_changes.empty())
        return;
    try {
        Execute("BEGIN");
        for (const Change& change : _changes)
            Write(*change.table, *change.row);
        Execute("COMMIT");
    } catch (const std::runtime_error& error) {
        Log::E(Tag, "{} changed records wait for the disk. {}", _changes.size(), error.what());
        sqlite3_exec(_connection, "ROLLBACK", nullptr, nullptr, nullptr);
        return;
    }
    for (const Change& change : std::exchange(_changes, {})) {
        change.row->IsDirty = false;
        if (change.row->IsRemoved)
            std::erase_if(change.table->Rows, [&](const auto& row) { return row.get() == change.row; });
    }
}

void Store::Write(Table& table, Row& row)
{
    const RecordClass& type = *table.Class;
    if (table.Write == nullptr) {
        // Columns that a later version of the class may have are left alone.
        table.Write = Prepare(fmt::format(
            "INSERT INTO {0} ({1}, {2}) VALUES (?{3}) ON CONFLICT ({1}) DO UPDATE SET {4}", Quoted(type.Name),
            Place, ListColumns(type), fmt::format(", {}", ListColumns(type, "?")),
            ListColumns(type, "\"{0}\" = excluded.\"{0}\"")));
        table.Remove = Prepare(fmt::format("DELETE FROM {} WHERE {} = ?", Quoted(type.Name), Place));
    }

    sqlite3_stmt* statement = (row.IsRemoved ? table.Remove : table.Write).get();
    sqlite3_bind_int64(statement, 1, row.Place);
    if (!row.IsRemoved)
        for (std::size_t i = 0; i < type.Columns.size(); ++i)
            Bind(statement, static_cast<int>(i) + 2, *type.Columns[i].Type,
                 static_cast<const char*>(row.Content()) + type.Columns[i].Offset);
    const int code = sqlite3_step(statement);
    sqlite3_reset(statement);
    if (code != SQLITE_DONE)
        Fail();
}

Statement Store::Prepare(const std::string& sql)
{
    sqlite3_stmt* statement = nullptr;
    if (sqlite3_prepare_v3(_connection, sql.c_str(), -1, SQLITE_PREPARE_PERSISTENT, &statement, nullptr) !=
        SQLITE_OK)
        Fail();
    return Statement(statement);
}

void Store::Execute(const std::string& sql)
{
    if (sqlite3_exec(_connection, sql.c_str(), nullptr, nullptr, nullptr) != SQLITE_OK)
        Fail();
}

void Store::Fail() const
{
    throw std::runtime_error(fmt::format("{}: {}", _path.string(), sqlite3_errmsg(_connection)));
}

Store::Transaction::Transaction(Store& store) : _store(store), _firstUndo(store._undo.size())
{
    ++_store._depth;
}

void Store::Transaction::Commit()
{
    _isCommitted = true;
    if (_store._depth == 1)
        _store.Flush();
}

Store::Transaction::~Transaction()
{
    while (!_isCommitted && _store._undo.size() > _firstUndo) {
        _store._undo.back()();
        _store._undo.pop_back();
    }
    if (--_store._depth == 0)
        _store._undo.clear();
}

} // namespace engine::detail
