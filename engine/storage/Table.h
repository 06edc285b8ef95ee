#pragma once

#include "engine/data/RecordClass.h"
#include "engine/scene/Handle.h"
#include "engine/storage/Connection.h"

#include <vector>

namespace engine::detail {

// A stored record, in memory and in the file.
struct Row : Referable {
    virtual ~Row() = default;
    virtual void* Content() = 0;

    // Rows are numbered in the order in which they were added.
    std::int64_t Order = 0;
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

// All records of a class. They are read when the table is made. One that can't be read stays in the file, but
// nobody sees it.
class Table {
public:
    using MakeRow = std::unique_ptr<Row> (*)();

    Table(const Connection& connection, const RecordClass& type, MakeRow make);

    const RecordClass& Class() const { return _class; }
    // In the order in which they were added. A removed row stays until it is removed from the file, too.
    const std::vector<std::unique_ptr<Row>>& Rows() const { return _rows; }
    // Null where there is none with the primary key.
    Row* Find(const Value& key) const;
    // Null where the class has no primary key.
    Value KeyOf(const void* record) const;
    // Throws where another row has the same key.
    void CheckKey(Row& row) const;

    Row& Add(std::unique_ptr<Row> row);
    void Forget(const Row& row);

    // Writes the row to the file, or removes it there. Adds a missing table and missing columns first.
    void Write(Row& row);
    // Call this when a transaction is rolled back, which may remove the table itself from the file.
    void OnRollback();

private:
    // All columns if the file doesn't know the class.
    std::vector<std::string> MissingColumns(const Connection& connection) const;
    // Null if the file has no table for the class.
    Statement Select(const Connection& connection, const char* condition = "") const;
    void ReadRows(MakeRow make);
    std::unique_ptr<Row> ReadRow(sqlite3_stmt* statement, MakeRow make) const;
    std::unique_ptr<Row> ReadOlderRow(std::int64_t order, MakeRow make) const;
    void PrepareToWrite();

    const Connection& _connection;
    const RecordClass& _class;
    std::vector<std::unique_ptr<Row>> _rows;
    std::int64_t _nextOrder = 1;
    Statement _write;
    Statement _remove;
};

} // namespace engine::detail
