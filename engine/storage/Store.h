#pragma once

#include "engine/Handle.h"
#include "engine/data/RecordClass.h"

#include <filesystem>
#include <functional>
#include <memory>
#include <string_view>
#include <unordered_map>
#include <vector>

struct sqlite3;
struct sqlite3_stmt;

namespace engine::detail {

// A stored record, in memory and in the file.
struct Row : Referable {
    virtual ~Row() = default;
    virtual void* Content() = 0;

    // Its place in the order of storage.
    std::int64_t Place = 0;
    bool IsRemoved = false;
    // Its last change isn't in the file yet.
    bool IsDirty = false;
};

template <class T> struct RowOf final : Row {
    RowOf() = default;
    explicit RowOf(T record) : Record(std::move(record)) {}
    void* Content() override { return &Record; }

    T Record{};
};

struct StatementCloser {
    void operator()(sqlite3_stmt* statement) const;
};
using Statement = std::unique_ptr<sqlite3_stmt, StatementCloser>;

// All records of a class, in the order of storage. A removed one stays until the file knows of it.
struct Table {
    const RecordClass* Class = nullptr;
    std::vector<std::unique_ptr<Row>> Rows;
    std::int64_t NextPlace = 1;
    Statement Write;
    Statement Remove;

    // Null where there is none, or the class has no primary key.
    Row* Find(const Value& key) const;
    Value KeyOf(const void* record) const;
    // Throws where another row has the same key.
    void CheckKey(Row& row) const;
    Row& Add(std::unique_ptr<Row> row);
};

// An open file. Its records are in memory, so that reading costs nothing; changes go to the file at the end
// of the outermost transaction.
class Store {
public:
    // The one that is open already, or a new one. Null where the file can't be used.
    static std::shared_ptr<Store> Open(const std::filesystem::path& path);
    static bool IsOpen(const std::filesystem::path& path);
    ~Store();

    Store(const Store&) = delete;
    Store& operator=(const Store&) = delete;

    // Reads the records when they are first asked for. Throws where they don't fit the class.
    template <class T> Table& TableOf()
    {
        return GetTable(RecordClassOf<T>(), [] { return std::unique_ptr<Row>(new RowOf<T>); });
    }

    // Within a transaction, before the row changes.
    void Touch(Table& table, Row& row, std::function<void()> undo);
    void Tidy();

    class Transaction {
    public:
        explicit Transaction(Store& store);
        // Takes back all that was changed since, unless it was committed.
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
    using MakeRow = std::unique_ptr<Row> (*)();
    struct Change {
        Table* table;
        Row* row;
    };

    explicit Store(std::filesystem::path path) : _path(std::move(path)) {}

    enum class State { Good, Damaged, Unusable };
    State Connect();
    void Disconnect();
    bool MoveAside() const;

    Table& GetTable(const RecordClass& type, MakeRow make);
    void AddMissingColumns(const RecordClass& type);
    void ReadRows(Table& table, MakeRow make);
    bool ReadRow(sqlite3_stmt* statement, const Table& table, Row& row) const;

    Statement Prepare(const std::string& sql);
    // Throws where the file fails.
    void Execute(const std::string& sql);
    void Flush();
    void Write(Table& table, Row& row);
    [[noreturn]] void Fail() const;

    std::filesystem::path _path;
    sqlite3* _connection = nullptr;
    std::unordered_map<std::string_view, Table> _tables;
    std::vector<std::function<void()>> _undo;
    std::vector<Change> _changes;
    int _depth = 0;
};

} // namespace engine::detail
