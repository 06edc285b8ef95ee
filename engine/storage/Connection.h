#pragma once

#include <filesystem>
#include <memory>
#include <string>

struct sqlite3;
struct sqlite3_stmt;

namespace engine::detail {

struct StatementCloser {
    void operator()(sqlite3_stmt* statement) const;
};
using Statement = std::unique_ptr<sqlite3_stmt, StatementCloser>;

// An SQLite file that belongs to this program alone. Where the file fails, the operations throw a
// std::runtime_error.
class Connection {
public:
    explicit Connection(std::filesystem::path path) : _path(std::move(path)) {}
    ~Connection();
    Connection(const Connection&) = delete;
    Connection& operator=(const Connection&) = delete;

    // Moves a damaged file aside and begins a new one. False, with a line in the log, where it can't be used.
    bool Open();
    const std::filesystem::path& Path() const { return _path; }

    Statement Prepare(const std::string& sql) const;
    void Execute(const std::string& sql) const;
    [[noreturn]] void Fail() const;

private:
    enum class State { Good, Damaged, Unusable };
    State TryOpen();
    bool MoveAside() const;

    std::filesystem::path _path;
    sqlite3* _sqlite = nullptr;
};

} // namespace engine::detail
