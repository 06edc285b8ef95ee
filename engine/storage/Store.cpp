#include "engine/storage/Store.h"

#include "engine/Log.h"

namespace engine::detail {

namespace {

std::unordered_map<std::string, std::weak_ptr<Store>>& OpenStores()
{
    static auto& stores = *new std::unordered_map<std::string, std::weak_ptr<Store>>;
    return stores;
}

std::string NameOfFile(const std::filesystem::path& path)
{
    std::error_code ignored;
    return std::filesystem::weakly_canonical(path, ignored).string();
}

} // namespace

std::shared_ptr<Store> Store::Open(const std::filesystem::path& path)
{
    std::weak_ptr<Store>& known = OpenStores()[NameOfFile(path)];
    std::shared_ptr<Store> store = known.lock();
    if (store == nullptr) {
        store.reset(new Store(path));
        if (!store->_connection.Open())
            return nullptr;
        known = store;
    }
    return store;
}

bool Store::IsOpen(const std::filesystem::path& path)
{
    return !OpenStores()[NameOfFile(path)].expired();
}

Store::~Store()
{
    Flush();
}

Table& Store::GetTable(const RecordClass& type, Table::MakeRow make)
{
    auto table = _tables.find(type.Name);
    if (table == _tables.end())
        table = _tables.try_emplace(type.Name, _connection, type, make).first;
    if (&table->second.Class() != &type)
        throw std::logic_error(fmt::format("Two classes of stored records are called {}.", type.Name));
    return table->second;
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
    Flush();
    try {
        _connection.Execute("PRAGMA wal_checkpoint(TRUNCATE)");
    } catch (const std::runtime_error& error) {
        Log::E("Database", error.what());
    }
}

void Store::Flush()
{
    if (_changes.empty())
        return;
    try {
        _connection.Execute("BEGIN");
        for (const Change& change : _changes)
            change.table->Write(*change.row);
        _connection.Execute("COMMIT");
    } catch (const std::runtime_error& error) {
        Log::E("Database", "{} changed records wait for the disk. {}", _changes.size(), error.what());
        Rollback();
        return;
    }
    for (const Change& change : std::exchange(_changes, {})) {
        change.row->IsDirty = false;
        if (change.row->IsRemoved)
            change.table->Forget(*change.row);
    }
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
