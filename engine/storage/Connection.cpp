#include "engine/storage/Connection.h"

#include "engine/Log.h"

#include <sqlite3.h>
#include <stdexcept>

namespace engine::detail {

namespace {

namespace fs = std::filesystem;

constexpr std::string_view Tag = "Database";

// A transaction is handed to the system before it counts as done, so that a killed program loses none; only
// the merging of the log waits for the disk. That is left to a quiet moment, unless the log grows beyond 40
// MB. Records are held in memory, so nobody else may change the file.
constexpr const char* Settings = "PRAGMA locking_mode = EXCLUSIVE; PRAGMA journal_mode = WAL;"
                                 "PRAGMA synchronous = NORMAL; PRAGMA wal_autocheckpoint = 10000;";

int KeepText(void* text, int, char** columns, char**)
{
    *static_cast<std::string*>(text) = columns[0];
    return 0;
}

} // namespace

void StatementCloser::operator()(sqlite3_stmt* statement) const
{
    sqlite3_finalize(statement);
}

Connection::~Connection()
{
    sqlite3_close(_sqlite);
}

bool Connection::Open()
{
    State state = TryOpen();
    if (state == State::Damaged && MoveAside())
        state = TryOpen();
    return state == State::Good;
}

Connection::State Connection::TryOpen()
{
    std::string check = "ok";
    int code = sqlite3_open_v2(_path.c_str(), &_sqlite,
                               SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE | SQLITE_OPEN_NOMUTEX, nullptr);
    if (code == SQLITE_OK)
        code = sqlite3_exec(_sqlite, Settings, nullptr, nullptr, nullptr);
    if (code == SQLITE_OK)
        code = sqlite3_exec(_sqlite, "PRAGMA quick_check(1)", &KeepText, &check, nullptr);
    if (code == SQLITE_OK && check == "ok")
        return State::Good;

    const bool isDamaged = code == SQLITE_OK || code == SQLITE_CORRUPT || code == SQLITE_NOTADB;
    Log::E(Tag, "{} {}: {}", _path.string(), isDamaged ? "is damaged" : "can't be used",
           code == SQLITE_OK ? check : sqlite3_errmsg(_sqlite));
    sqlite3_close(_sqlite);
    _sqlite = nullptr;
    return isDamaged ? State::Damaged : State::Unusable;
}

bool Connection::MoveAside() const
{
    std::string aside = _path.string() + ".damaged";
    for (int number = 2; fs::exists(aside); ++number)
        aside = fmt::format("{}.damaged{}", _path.string(), number);
    std::error_code error;
    fs::rename(_path, aside, error);
    if (error) {
        Log::E(Tag, "Can't move {} to {}: {}", _path.string(), aside, error.message());
        return false;
    }
    // What lies beside it belongs to it, and would spoil the new one.
    for (const char* ending : {"-wal", "-journal"})
        fs::rename(_path.string() + ending, aside + ending, error);
    Log::E(Tag, "Moved it to {} and began a new one.", aside);
    return true;
}

Statement Connection::Prepare(const std::string& sql) const
{
    sqlite3_stmt* statement = nullptr;
    if (sqlite3_prepare_v3(_sqlite, sql.c_str(), -1, SQLITE_PREPARE_PERSISTENT, &statement, nullptr) !=
        SQLITE_OK)
        Fail();
    return Statement(statement);
}

void Connection::Execute(const std::string& sql) const
{
    if (sqlite3_exec(_sqlite, sql.c_str(), nullptr, nullptr, nullptr) != SQLITE_OK)
        Fail();
}

void Connection::Fail() const
{
    throw std::runtime_error(fmt::format("{}: {}", _path.string(), sqlite3_errmsg(_sqlite)));
}

} // namespace engine::detail
