/*
 * Keeps the records of a class in memory and writes them to a SQLite table named after the class.
 * The constructor reads the rows in the order of their numbers and looks for one that can't be
 * decoded in an older copy of the file. Lookups go over the rows in memory. The file changes
 * through Write(), which makes the table, its columns and two statements when it first needs them.
 */
#include "engine/storage/Table.h"

#include "engine/Log.h"
#include "engine/data/Json.h"
#include "engine/storage/Columns.h"

#include <algorithm>
#include <fmt/ranges.h>
#include <sqlite3.h>

namespace engine::detail {

namespace {

constexpr std::string_view DatabaseTag = "Database";

// The column that keeps the order of storage.
constexpr std::string_view OrderColumn = "\"#\"";

// The names of all columns in quotes, or in another pattern, with commas between them.
std::string List(const RecordClass& type, const char* pattern = "\"{0}\"")
{
    // For the columns name and age, the default pattern gives "name", "age", and the pattern ?
    // gives ?, ? with one placeholder per column.
    std::vector<std::string> columns;
    for (const RecordClass::Column& column : type.Columns)
        columns.push_back(fmt::format(fmt::runtime(pattern), column.Name));
    return fmt::format("{}", fmt::join(columns, ", "));
}

} // namespace

Table::Table(const Connection& connection, const RecordClass& type, MakeRow make)
    : _connection(connection), _class(type)
{
    ReadRows(make);
}

Value Table::KeyOf(const void* record) const
{
    if (!_class.Key)
        return {};
    // Reads the member at its offset in the live record, so a key that was changed in memory
    // counts at once, even before it is written.
    const RecordClass::Column& column = _class.Columns[*_class.Key];
    const void* member = static_cast<const char*>(record) + column.Offset;
    switch (column.Type->Kind) {
    case ValueKind::Text:
        return *static_cast<const std::string*>(member);
    case ValueKind::Int:
        return *static_cast<const int*>(member);
    case ValueKind::Long:
        return *static_cast<const std::int64_t*>(member);
    default:
        throw std::logic_error(fmt::format("The key of {} is no text or whole number.", _class.Name));
    }
}

Row* Table::Find(const Value& key) const
{
    // A linear search. A null key matches nothing, and a removed row no longer holds its key,
    // though it is still in the list.
    const auto row = std::ranges::find_if(_rows, [&](const std::unique_ptr<Row>& candidate) {
        return !key.IsNull() && !candidate->IsRemoved && KeyOf(candidate->Content()) == key;
    });
    return row != _rows.end() ? row->get() : nullptr;
}

void Table::CheckKey(Row& row) const
{
    // The row may be in the table already, so it isn't compared with itself. Without a key, or
    // with a null one, there is no clash.
    const Value key = KeyOf(row.Content());
    for (const std::unique_ptr<Row>& other : _rows)
        if (!key.IsNull() && other.get() != &row && !other->IsRemoved && KeyOf(other->Content()) == key)
            throw std::logic_error(
                fmt::format("There is a {} with the key {} already.", _class.Name, key.ToText()));
}

Row& Table::Add(std::unique_ptr<Row> row)
{
    row->Order = _nextOrder++;
    return *_rows.emplace_back(std::move(row));
}

void Table::Forget(const Row& row)
{
    std::erase_if(_rows, [&](const std::unique_ptr<Row>& known) { return known.get() == &row; });
}

std::vector<std::string> Table::MissingColumns(const Connection& connection) const
{
    std::vector<std::string> missing;
    for (const RecordClass::Column& column : _class.Columns)
        missing.emplace_back(column.Name);
    // A table that doesn't exist yields no rows here, so all columns stay in the list, which is
    // how Select() recognizes it.
    const Statement known = connection.Prepare("SELECT name FROM pragma_table_info(?)");
    sqlite3_bind_text(known.get(), 1, _class.Name.data(), static_cast<int>(_class.Name.size()),
                      SQLITE_STATIC);
    while (sqlite3_step(known.get()) == SQLITE_ROW)
        std::erase(missing, reinterpret_cast<const char*>(sqlite3_column_text(known.get(), 0)));
    return missing;
}

Statement Table::Select(const Connection& connection, const char* condition) const
{
    const std::vector<std::string> missing = MissingColumns(connection);
    if (missing.size() == _class.Columns.size())
        return nullptr;
    // A missing column is read as NULL rather than left out, which keeps the positions that
    // ReadRow() counts on. If the file lacks age, the list "name", "age" becomes "name", NULL. The
    // quotes in the search keep age from being found within a name such as language.
    std::string columns = List(_class);
    for (const std::string& column : missing)
        columns.replace(columns.find(fmt::format("\"{}\"", column)), column.size() + 2, "NULL");
    return connection.Prepare(fmt::format("SELECT {0}, {1} FROM \"{2}\" {3} ORDER BY {0}", OrderColumn,
                                          columns, _class.Name, condition));
}

void Table::ReadRows(MakeRow make)
{
    const Statement rows = Select(_connection);
    if (rows == nullptr)
        return;
    int code;
    while ((code = sqlite3_step(rows.get())) == SQLITE_ROW) {
        const std::int64_t order = sqlite3_column_int64(rows.get(), 0);
        // Counted before the row is read, so that the number of an unreadable row isn't given out
        // again, for Write() would then overwrite that row. After rows 1, 2 and a spoiled 5, the
        // next is 6.
        _nextOrder = order + 1;
        std::unique_ptr<Row> row = ReadRow(rows.get(), make);
        if (row == nullptr)
            row = ReadOlderRow(order, make);
        if (row != nullptr)
            _rows.push_back(std::move(row));
    }
    if (code != SQLITE_DONE)
        _connection.Fail();
}

std::unique_ptr<Row> Table::ReadRow(sqlite3_stmt* statement, MakeRow make) const
{
    std::unique_ptr<Row> row = make();
    row->Order = sqlite3_column_int64(statement, 0);
    int index = 0;
    try {
        for (const RecordClass::Column& column : _class.Columns)
            ReadColumn(statement, ++index, column, row->Content());
        return row;
    } catch (const JsonError& error) {
        Log::E(DatabaseTag, "{}: {} {} can't be read. {}", _connection.Path().string(), _class.Name,
               row->Order, error.what());
        return nullptr;
    }
}

// Reads a row that another program has spoiled from the file as it was before.
std::unique_ptr<Row> Table::ReadOlderRow(std::int64_t order, MakeRow make) const
{
    if (_connection.Older() == nullptr)
        return nullptr;
    const Statement older = Select(*_connection.Older(), "WHERE \"#\" = ?");
    if (older == nullptr || sqlite3_bind_int64(older.get(), 1, order) != SQLITE_OK ||
        sqlite3_step(older.get()) != SQLITE_ROW)
        return nullptr;
    std::unique_ptr<Row> row = ReadRow(older.get(), make);
    if (row != nullptr) {
        Log::I(DatabaseTag, "It is taken from the copy.");
        // The file still holds the spoiled row, so this one counts as a change that has yet to be
        // written.
        row->IsDirty = true;
    }
    return row;
}

// Columns that a later version of the class added are left alone.
void Table::PrepareToWrite()
{
    _connection.Execute(fmt::format("CREATE TABLE IF NOT EXISTS \"{}\" ({} INTEGER PRIMARY KEY, {})",
                                    _class.Name, OrderColumn, List(_class)));
    for (const std::string& column : MissingColumns(_connection))
        _connection.Execute(fmt::format("ALTER TABLE \"{}\" ADD COLUMN \"{}\"", _class.Name, column));

    // A new number inserts a row and a known one updates it, so Write() needn't know which it is.
    // The number is parameter 1, and the columns follow from 2 on in the order of the class.
    _write = _connection.Prepare(fmt::format(
        "INSERT INTO \"{0}\" ({1}, {2}) VALUES (?, {3}) ON CONFLICT ({1}) DO UPDATE SET {4}", _class.Name,
        OrderColumn, List(_class), List(_class, "?"), List(_class, "\"{0}\" = excluded.\"{0}\"")));
    _remove = _connection.Prepare(fmt::format("DELETE FROM \"{}\" WHERE {} = ?", _class.Name, OrderColumn));
}

void Table::Write(Row& row)
{
    if (_write == nullptr)
        PrepareToWrite();
    sqlite3_stmt* statement = (row.IsRemoved ? _remove : _write).get();
    int index = 1;
    sqlite3_bind_int64(statement, index, row.Order);
    if (!row.IsRemoved)
        for (const RecordClass::Column& column : _class.Columns)
            Bind(statement, ++index, *column.Type, static_cast<const char*>(row.Content()) + column.Offset);
    const int code = sqlite3_step(statement);
    // Reset before the check, so that the statement is ready for the next row after a failure,
    // too.
    sqlite3_reset(statement);
    if (code != SQLITE_DONE)
        _connection.Fail();
}

void Table::OnRollback()
{
    // Without statements the next Write() goes through PrepareToWrite() again, which restores a
    // table or columns that the rollback took away.
    _write.reset();
    _remove.reset();
}

} // namespace engine::detail
