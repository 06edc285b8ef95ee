#pragma once

#include "engine/storage/File.h"
#include "engine/storage/GoodCopy.h"

#include <memory>
#include <optional>

struct sqlite3;
struct sqlite3_stmt;

namespace engine::detail {

struct StatementCloser {
    void operator()(sqlite3_stmt* statement) const;
};
using Statement = std::unique_ptr<sqlite3_stmt, StatementCloser>;

// An SQLite file that belongs to this program alone. Changes only go to the log beside it; tidying merges
// them into the file and takes a copy of that. So copy and log always make up the whole database, whatever
// happens to the file. Where the file fails, the operations throw a std::runtime_error.
class Connection {
public:
    explicit Connection(std::filesystem::path path) : _path(std::move(path)), _copy(_path) {}
    ~Connection();
    Connection(const Connection&) = delete;
    Connection& operator=(const Connection&) = delete;

    // Keeps a damaged file aside and restores as much as there is. False, with a line in the log, where the
    // file can't be used.
    bool Open();
    // Why Open() failed.
    const std::string& Problem() const { return _problem; }
    const std::filesystem::path& Path() const { return _path; }
    // The file was damaged beyond repair, so that a new one was begun.
    bool IsLost() const { return _isLost; }

    Statement Prepare(const std::string& sql) const;
    void Execute(const std::string& sql) const;
    [[noreturn]] void Fail() const;
    // Begins a transaction. End it with Execute("COMMIT") or Execute("ROLLBACK").
    void Begin() const;

    // Merges the log into the file and renews the copy. Waits for the disk.
    void Tidy();
    // The log has grown so long that it should be merged even while somebody plays.
    bool NeedsTidying() const { return _pagesInLog > _mostPagesInLog; }

    // The file as it was before another program changed it, or null.
    const Connection* Older() const { return _older.get(); }

private:
    enum class State { Good, Damaged, Unusable };
    // In pages: 40 MB.
    static constexpr int LongLog = 10'000;

    bool OpenFile(std::string& content);
    State TryOpen();
    State Refuse(const std::string& problem);
    // Ways to open a file that is damaged or differs from its copy, from the least loss to the greatest.
    State Adopt(GoodCopy::Copied older);
    State Restore(const GoodCopy::Copied& copy);
    State DropLog();
    State BeginAnew();

    std::filesystem::path LogFile() const { return _path.string() + "-wal"; }
    // A free name beside the file.
    std::string FindPlaceAside() const;
    void KeepAside() const;
    void OpenInMemory(std::string content);
    int Merge(int mode) const;
    // Made from the file's name and written at the beginning of each log, to notice a log of another file.
    std::string Signature() const;

    std::filesystem::path _path;
    GoodCopy _copy;
    std::optional<File> _file;
    sqlite3* _sqlite = nullptr;
    std::string _problem;
    // The path under which damaged files are kept.
    std::string _aside;
    bool _isLost = false;
    int _pagesInLog = 0;
    int _mostPagesInLog = LongLog;

    std::unique_ptr<Connection> _older;
    // The bytes of a database that is only in memory.
    std::string _content;
};

} // namespace engine::detail
