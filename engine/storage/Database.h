#pragma once

#include "engine/storage/Store.h"

#include <algorithm>
#include <stdexcept>

namespace engine {

// Refers to a stored record and always reads as its latest content. It reads as none once the record was
// removed, or its file closed by all who had it open.
template <class T> class Stored {
public:
    Stored() = default;

    const T* Get() const
    {
        detail::Row* row = _row.Get();
        return row != nullptr && !row->IsRemoved ? &static_cast<detail::RowOf<T>*>(row)->Record : nullptr;
    }
    const T* operator->() const { return Get(); }
    const T& operator*() const { return *Get(); }
    explicit operator bool() const { return Get() != nullptr; }
    bool operator==(const Stored& other) const { return Get() == other.Get(); }

private:
    friend class Database;
    explicit Stored(detail::Row* row) : _row(row) {}

    Handle<detail::Row> _row;
};

// A file of records. The structs (engine/data/Record.h) are its tables: a class or column that the file lacks
// is added, with defaults, and what the file has besides is left alone. So the names of classes and columns
// stay as they are for ever. Several objects may have the same file open; they see the same records.
//
// Each operation is stored when it returns, in well under a millisecond; a program that is killed afterwards
// loses nothing. Should the disk be full, the records live on in memory and are stored as soon as it works
// again.
//
// Beside the file lie a log of its latest changes ("-wal") and a copy (".copy"), by which damage is found and
// mended. All damage is reported in the program's log, and the damaged file is kept. To replace a file,
// replace or delete all three.
class Database {
public:
    // Begins a new file where there is none, or nothing of it can be restored. Not open, with a line in the
    // log, where the file can't be used.
    static Database Open(const std::filesystem::path& path)
    {
        Database database;
        database._store = detail::Store::Open(path, database._problem);
        return database;
    }
    // Deletes the file with its log and copy. False if it can't be deleted or this program has it open.
    [[nodiscard]] static bool Delete(const std::filesystem::path& path);
    // Moves the file with its log and copy. Replaces a file that is already there. False if that fails or
    // this program has one of them open.
    [[nodiscard]] static bool Move(const std::filesystem::path& from, const std::filesystem::path& to);

    Database() = default;
    bool IsOpen() const { return _store != nullptr; }
    // Why Open() failed: another program has it open, the disk is full, the folder is read-only ...
    const std::string& Problem() const { return _problem; }
    void Close() { _store.reset(); }
    // Nothing was ever stored in it.
    bool IsEmpty();
    // The file was damaged beyond repair, so that a new one was begun.
    bool IsLost() { return Store().IsLost(); }

    // The record with that primary key, or an empty Stored. Searches all records of the class one by one.
    template <class T> Stored<T> Find(const Value& key) { return Stored<T>(TableOf<T>().Find(key)); }
    // All records of the class in the order in which they were added.
    template <class T> std::vector<Stored<T>> All();
    // Sorted by the column, equal ones in the order in which they were added.
    template <class T, class Column> std::vector<Stored<T>> All(Column T::* column);

    // Runs the action at once. All that it changes is stored together, or, if it throws, nothing of it.
    template <class Action> void Write(const Action& action);

    // Throws if there is a record with the same key already.
    template <class T> Stored<T> Add(T record);
    // Overwrites the record with the same key, so that every Stored that refers to it reads the new content.
    // Adds the record if there is none.
    template <class T> Stored<T> Replace(T record);
    // The action gets the record to change it: `database.Change(cake, [](Cake& cake) { ++cake.Candles; })`.
    template <class T, class Action> void Change(const Stored<T>& record, const Action& action);
    template <class T> void Remove(const Stored<T>& record);

    // Tries again to store what the disk didn't take. False as long as it doesn't.
    [[nodiscard]] bool Flush() { return _store == nullptr || _store->Flush(); }
    // Brings the file in order after many changes, and its copy up to date. It waits for the disk, so for
    // moments when nobody plays: the game has lost the focus.
    void Tidy() { Store().Tidy(); }

private:
    detail::Store& Store();
    template <class T> detail::Table& TableOf() { return Store().TableOf<T>(); }
    template <class T> static detail::RowOf<T>& RowOf(const Stored<T>& record);

    std::shared_ptr<detail::Store> _store;
    std::string _problem;
};

inline detail::Store& Database::Store()
{
    return _store != nullptr ? *_store : throw std::logic_error("The database isn't open.");
}

template <class T> detail::RowOf<T>& Database::RowOf(const Stored<T>& record)
{
    if (!record)
        throw std::logic_error("This " + std::string(NameOf<T>()) + " isn't stored any more.");
    return static_cast<detail::RowOf<T>&>(*record._row);
}

template <class T> std::vector<Stored<T>> Database::All()
{
    std::vector<Stored<T>> all;
    for (const std::unique_ptr<detail::Row>& row : TableOf<T>().Rows())
        if (!row->IsRemoved)
            all.push_back(Stored<T>(row.get()));
    return all;
}

template <class T, class Column> std::vector<Stored<T>> Database::All(Column T::* column)
{
    std::vector<Stored<T>> all = All<T>();
    std::ranges::sort(all, {}, [column](const Stored<T>& record) {
        return std::pair<const Column&, std::int64_t>((*record).*column, record._row->Order);
    });
    return all;
}

template <class Action> void Database::Write(const Action& action)
{
    // Keeps the file open, whatever the action does.
    const Database self = *this;
    detail::Store::Transaction transaction(Store());
    action();
    transaction.Commit();
}

template <class T> Stored<T> Database::Add(T record)
{
    Stored<T> added;
    Write([&] {
        detail::Table& table = TableOf<T>();
        detail::Row& row = table.Add(std::make_unique<detail::RowOf<T>>(std::move(record)));
        Store().Touch(table, row, [&row] { row.IsRemoved = true; });
        table.CheckKey(row);
        added = Stored<T>(&row);
    });
    return added;
}

template <class T> Stored<T> Database::Replace(T record)
{
    detail::Table& table = TableOf<T>();
    const Stored<T> known(table.Find(table.KeyOf(&record)));
    if (!known)
        return Add(std::move(record));
    Write([&] {
        detail::RowOf<T>& row = RowOf(known);
        Store().Touch(table, row, [&row, before = std::move(row.Record)] { row.Record = before; });
        row.Record = std::move(record);
    });
    return known;
}

template <class T, class Action> void Database::Change(const Stored<T>& record, const Action& action)
{
    Write([&] {
        detail::Table& table = TableOf<T>();
        detail::RowOf<T>& row = RowOf(record);
        Store().Touch(table, row, [&row, before = row.Record] { row.Record = before; });
        action(row.Record);
        table.CheckKey(row);
    });
}

template <class T> void Database::Remove(const Stored<T>& record)
{
    Write([&] {
        detail::Row& row = RowOf(record);
        Store().Touch(TableOf<T>(), row, [&row] { row.IsRemoved = false; });
        row.IsRemoved = true;
    });
}

} // namespace engine
