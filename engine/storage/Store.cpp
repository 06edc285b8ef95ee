/*
 * Keeps the rows of an SQLite file in memory and writes the changed ones back together. Touch()
 * notes how to undo a change and lists the row; the Commit() of the outermost transaction flushes
 * that list in one database transaction. If the disk fails, memory keeps the changes and the list
 * stays, so that a later Flush() tries again. Open stores are shared by path through weak
 * pointers, so a store ends with its last user.
 */
#include "engine/storage/Store.h"

#include "engine/Log.h"

#include <sqlite3.h>

namespace engine::detail {

namespace {

constexpr std::string_view StoreTag = "Database";

std::unordered_map<std::string, std::weak_ptr<Store>>& OpenStores()
{
    // Never deleted, so that it still exists while other static objects are destroyed at exit.
    static auto& stores = *new std::unordered_map<std::string, std::weak_ptr<Store>>;
    return stores;
}

std::string NameOfFile(const std::filesystem::path& path)
{
    std::error_code ignored;
    // Spellings like "/a/x/../b" and "/a/b" must lead to one store, or two would hold separate
    // rows of the same file.
    return std::filesystem::weakly_canonical(path, ignored).string();
}

} // namespace

std::shared_ptr<Store> Store::Open(const std::filesystem::path& path, std::string& problem)
{
    std::weak_ptr<Store>& known = OpenStores()[NameOfFile(path)];
    std::shared_ptr<Store> store = known.lock();
    if (store == nullptr) {
        store.reset(new Store(path));
        if (!store->_connection.Open()) {
            problem = store->_connection.Problem();
            return nullptr;
        }
        // Only a store that could be opened is remembered. After a failure the entry stays
        // expired, and the next call tries again.
        known = store;
        store->Tidy();
    }
    return store;
}

bool Store::IsOpen(const std::filesystem::path& path)
{
    return !OpenStores()[NameOfFile(path)].expired();
}

Store::~Store()
{
    if (Flush())
        Tidy();
    else
        Log::E(StoreTag, "{} changed records are lost.", _changes.size());
}

bool Store::IsEmpty() const
{
    const Statement tables = _connection.Prepare("SELECT name FROM sqlite_master");
    return _changes.empty() && sqlite3_step(tables.get()) == SQLITE_DONE;
}

Table& Store::GetTable(const RecordClass& type, Table::MakeRow make)
{
    auto table = _tables.find(type.Name);
    if (table == _tables.end()) {
        table = _tables.try_emplace(type.Name, _connection, type, make).first;
        // Rows can be dirty as soon as the table is made. They must be listed here, because
        // Touch() skips dirty rows.
        for (const std::unique_ptr<Row>& row : table->second.Rows())
            if (row->IsDirty)
                _changes.push_back({&table->second, row.get()});
    }
    if (&table->second.Class() != &type)
        throw std::logic_error(fmt::format("Two classes of stored records are called {}.", type.Name));
    return table->second;
}

void Store::Touch(Table& table, Row& row, std::function<void()> undo)
{
    _undo.push_back(std::move(undo));
    // A dirty row is listed already and needs writing only once, but each of its changes needs its
    // own undo step.
    if (!row.IsDirty)
        _changes.push_back({&table, &row});
    row.IsDirty = true;
}

void Store::Tidy()
{
    if (!Flush())
        return;
    try {
        _connection.Tidy();
    } catch (const std::runtime_error& error) {
        Log::E(StoreTag, error.what());
    }
}

bool Store::Flush()
{
    if (_changes.empty())
        return true;
    try {
        _connection.Begin();
        for (const Change& change : _changes)
            change.table->Write(*change.row);
        _connection.Execute("COMMIT");
    } catch (const std::runtime_error& error) {
        // Logs only the first of several failures in a row; the flag is reset by the next success.
        if (!std::exchange(_isDiskFailing, true))
            Log::E(StoreTag, "Changed records wait for the disk. {}", error.what());
        Rollback();
        return false;
    }
    if (std::exchange(_isDiskFailing, false))
        Log::I(StoreTag, "{} changed records could be stored after all.", _changes.size());
    // Only now is the commit certain. Removed rows had to stay until here, since a failed flush
    // needs them for the next attempt.
    for (const Change& change : std::exchange(_changes, {})) {
        change.row->IsDirty = false;
        if (change.row->IsRemoved)
            change.table->Forget(*change.row);
    }
    // Tidy() calls Flush() again, which returns at once because the list is empty by now.
    if (_connection.NeedsTidying())
        Tidy();
    return true;
}

void Store::Rollback()
{
    for (auto& [name, table] : _tables)
        table.OnRollback();
    try {
        _connection.Execute("ROLLBACK");
    } catch (const std::runtime_error&) {
        // Some failures end the transaction by themselves.
    }
}

Store::Transaction::Transaction(Store& store) : _store(store), _firstUndo(store._undo.size())
{
    ++_store._depth;
}

void Store::Transaction::Commit()
{
    _isCommitted = true;
    // An inner Commit() writes nothing and keeps its undo steps, so the outer transaction can
    // still undo them.
    if (_store._depth == 1)
        _store.Flush();
}

Store::Transaction::~Transaction()
{
    // Goes from the newest step to the oldest, so a value changed from 1 to 2 to 3 returns to 2,
    // then 1. If the outer transaction had 3 steps when this one began, those 3 remain.
    while (!_isCommitted && _store._undo.size() > _firstUndo) {
        _store._undo.back()();
        _store._undo.pop_back();
    }
    if (--_store._depth == 0)
        _store._undo.clear();
}

} // namespace engine::detail
