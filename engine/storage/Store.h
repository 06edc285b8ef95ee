#pragma once

#include "engine/storage/Table.h"

#include <functional>
#include <unordered_map>

namespace engine::detail {

// An open file. Its records are in memory, so that reading costs nothing; changes go to the file at the end
// of the outermost transaction.
class Store {
public:
    // Returns the store that has this file open already, or opens the file. If it can't be used, returns null
    // and sets `problem`.
    static std::shared_ptr<Store> Open(const std::filesystem::path& path, std::string& problem);
    static bool IsOpen(const std::filesystem::path& path);
    ~Store();

    Store(const Store&) = delete;
    Store& operator=(const Store&) = delete;

    bool IsEmpty() const;
    bool IsLost() const { return _connection.IsLost(); }

    // Made when it is first asked for.
    template <class T> Table& TableOf()
    {
        return GetTable(RecordClassOf<T>(), [] { return std::unique_ptr<Row>(new RowOf<T>); });
    }

    // Call this in a transaction, before the row changes. `undo` restores the row if the transaction isn't
    // committed.
    void Touch(Table& table, Row& row, std::function<void()> undo);
    // False as long as the disk doesn't take the changes.
    bool Flush();
    void Tidy();

    class Transaction {
    public:
        explicit Transaction(Store& store);
        // Undoes all changes since the constructor, unless Commit() was called.
        ~Transaction();
        Transaction(const Transaction&) = delete;
        Transaction& operator=(const Transaction&) = delete;

        void Commit();

    private:
        Store& _store;
        std::size_t _firstUndo;
        bool _isCommitted = false;
    };

private:
    struct Change {
        Table* table;
        Row* row;
    };

    explicit Store(const std::filesystem::path& path) : _connection(path) {}

    Table& GetTable(const RecordClass& type, Table::MakeRow make);
    void Rollback();

    Connection _connection;
    std::unordered_map<std::string_view, Table> _tables;
    std::vector<std::function<void()>> _undo;
    // The rows whose last change isn't in the file yet.
    std::vector<Change> _changes;
    bool _isDiskFailing = false;
    int _depth = 0;
};

} // namespace engine::detail
