/*
 * Opens a SQLite file, checks it and repairs it from a good copy where it can. Open() compares
 * file, copy and log to choose between TryOpen(), Adopt() and Restore(), and falls back to
 * DropLog() and then BeginAnew() if the result is damaged. While the file is open, changes gather
 * in the write-ahead log, and Tidy() merges them and renews the copy. Until then the file itself
 * stays equal to the copy, which is how damage is noticed.
 */
#include "engine/storage/Connection.h"

#include "engine/Log.h"
#include "engine/data/Digest.h"
#include "engine/storage/Files.h"

#include <cerrno>
#include <cstring>
#include <fcntl.h>
#include <sqlite3.h>
#include <stdexcept>
#include <utility>

namespace engine::detail {

namespace {

namespace fs = std::filesystem;

constexpr std::string_view ConnectionTag = "Database";

// A transaction is handed to the system before it counts as done, so that a killed program loses none; only
// the merging of the log waits for the disk. Records are held in memory, so nobody else may change the file.
constexpr const char* Settings = "PRAGMA page_size = 4096; PRAGMA journal_mode = WAL;"
                                 "PRAGMA synchronous = NORMAL; PRAGMA wal_autocheckpoint = 0;";

// The log has a head of 32 bytes, then 24 + 4096 for each page, which has to match page_size in
// Settings. 4152 bytes make (4152 - 33) / 4120 + 1 = 1 page, one byte more makes 2. A missing log
// has none.
int CountPagesIn(const fs::path& log)
{
    constexpr int head = 32, headOfPage = 24, page = 4096;
    std::error_code error;
    const std::uintmax_t size = fs::file_size(log, error);
    // Round up: an incomplete last page counts, too.
    return error || size <= head ? 0 : static_cast<int>((size - head - 1) / (headOfPage + page)) + 1;
}

int KeepText(void* text, int, char** columns, char**)
{
    *static_cast<std::string*>(text) = columns[0];
    return 0;
}

// SQLite calls this after each commit in the log, with the number of pages the log has then.
int KeepPages(void* pagesInLog, sqlite3*, const char*, int pages)
{
    *static_cast<int*>(pagesInLog) = pages;
    return SQLITE_OK;
}

// Any other error means that the file is damaged.
bool IsOfTheSystem(int code)
{
    // These mustn't count as damage, or a full disk or a busy file would make Open() replace a
    // healthy database.
    switch (code) {
    case SQLITE_BUSY:
    case SQLITE_CANTOPEN:
    case SQLITE_FULL:
    case SQLITE_IOERR:
    case SQLITE_NOMEM:
    case SQLITE_PERM:
    case SQLITE_READONLY:
        return true;
    default:
        return false;
    }
}

std::string Explain(sqlite3* sqlite)
{
    // For these two codes SQLite's own message is general, while the system's error names the
    // cause, such as a full disk.
    const int reason = sqlite3_system_errno(sqlite);
    const bool isVague =
        sqlite3_errcode(sqlite) == SQLITE_CANTOPEN || sqlite3_errcode(sqlite) == SQLITE_IOERR;
    return isVague && reason != 0 ? std::strerror(reason) : sqlite3_errmsg(sqlite);
}

} // namespace

void StatementCloser::operator()(sqlite3_stmt* statement) const
{
    sqlite3_finalize(statement);
}

Connection::~Connection()
{
    // Statements have to be gone by now, else SQLite refuses to close. A null connection is fine.
    sqlite3_close(_sqlite);
}

bool Connection::Open()
{
    // Chosen once, so that a damaged file and its log are put aside under the same name.
    _aside = FindPlaceAside();
    std::optional<GoodCopy::Copied> copy = _copy.Read();
    std::string content;
    if (!OpenFile(content)) {
        // An unreadable file is replaced by the copy.
        const int reason = errno;
        // The reason is saved above because these calls can change errno. After the rename,
        // OpenFile() creates an empty file, which Restore() then fills.
        if (!copy || std::rename(_path.c_str(), _aside.c_str()) != 0 || !OpenFile(content)) {
            Refuse(std::strerror(reason));
            return false;
        }
    }
    // Comes before SQLite opens the file and before the steps below rewrite it.
    if (!_file->Lock()) {
        Refuse("another program has it open");
        return false;
    }

    // Has to be found out before TryOpen(), which may change the file and its log.
    const bool isTidy = copy && !copy->IsOutdated && copy->Content == content && CountPagesIn(LogFile()) == 0;
    // Other programs merge the log and delete it when they close the file. So a file without a log is newer
    // than the copy.
    const bool isNewer = !exists(LogFile()) && !content.empty();
    State state = !copy || copy->Content == content ? TryOpen()
                  : isNewer                         ? Adopt(std::move(*copy))
                                                    : Restore(*copy);
    // The log may be the culprit, so try the file without it before giving up both.
    if (state == State::Damaged && CountPagesIn(LogFile()) > 0)
        state = DropLog();
    if (state == State::Damaged)
        state = BeginAnew();
    if (state != State::Good)
        return false;
    // Anything but 0 makes the next Tidy() do its work and renew the copy, even if nothing is
    // written until then.
    _pagesInLog = isTidy ? 0 : 1;
    return true;
}

bool Connection::OpenFile(std::string& content)
{
    _file.emplace(_path, O_RDWR | O_CREAT);
    return _file->IsOpen() && _file->Read(content);
}

Connection::State Connection::Refuse(const std::string& problem)
{
    _problem = problem;
    Log::E(ConnectionTag, "{} can't be used: {}", _path.string(), problem);
    return State::Unusable;
}

// Each step runs only if those before succeeded. `code` tells of errors in the calls, `check` of
// faults found in the content; the file is good if both are in order.
Connection::State Connection::TryOpen()
{
    std::string check = "ok", signature;
    int code = sqlite3_open_v2(_path.c_str(), &_sqlite,
                               SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE | SQLITE_OPEN_NOMUTEX, nullptr);
    // Closing would otherwise merge the log into the file before Tidy() has dealt with the copy.
    if (code == SQLITE_OK)
        code = sqlite3_db_config(_sqlite, SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, 1, nullptr);
    // Set before the first access, this lets SQLite keep the log's index in its own memory instead
    // of a shared file.
    if (code == SQLITE_OK)
        code = sqlite3_exec(_sqlite, "PRAGMA locking_mode = EXCLUSIVE", nullptr, nullptr, nullptr);
    if (code == SQLITE_OK)
        code = sqlite3_exec(_sqlite, "PRAGMA quick_check(1)", &KeepText, &check, nullptr);
    if (code == SQLITE_OK)
        code = sqlite3_exec(_sqlite, "PRAGMA application_id", &KeepText, &signature, nullptr);
    // The signature is read through the log, so a log of another file brings that file's signature
    // along. 0 is what a file has that was never signed.
    if (check == "ok" && CountPagesIn(LogFile()) > 0 && signature != "0" && signature != Signature())
        check = "its log is another file's";
    // These can write to the file, so they wait until it has passed the checks.
    if (code == SQLITE_OK && check == "ok")
        code = sqlite3_exec(_sqlite, Settings, nullptr, nullptr, nullptr);
    if (code == SQLITE_OK && check == "ok") {
        sqlite3_wal_hook(_sqlite, &KeepPages, &_pagesInLog);
        return State::Good;
    }

    // The message has to be fetched before the connection is closed.
    const std::string problem = code == SQLITE_BUSY ? "another program has it open"
                                : code == SQLITE_OK ? check
                                                    : Explain(_sqlite);
    sqlite3_close(std::exchange(_sqlite, nullptr));
    if (IsOfTheSystem(code))
        return Refuse(problem);
    Log::E(ConnectionTag, "{}: {}", _path.string(), problem);
    return State::Damaged;
}

Connection::State Connection::Adopt(GoodCopy::Copied older)
{
    const State state = TryOpen();
    // The file was newer but is unusable, so the older copy is better than nothing.
    if (state == State::Damaged)
        return Restore(older);
    Log::W(ConnectionTag, "{} was changed by another program.", _path.string());
    _older = std::make_unique<Connection>(_path);
    _older->OpenInMemory(std::move(older.Content));
    // The copy no longer matches the file. If it stayed, Tidy() would take the difference for
    // damage.
    _copy.Remove();
    return state;
}

Connection::State Connection::Restore(const GoodCopy::Copied& copy)
{
    // An outdated copy means that the program ended during Tidy(), which damages nothing.
    if (!copy.IsOutdated) {
        Log::E(ConnectionTag, "{} is damaged. Its copy takes its place.", _path.string());
        KeepAside();
    }
    // The log is left alone: the copy is the file from before the log's changes, so SQLite still
    // finds them there.
    if (!_file->Write(copy.Content) || !_file->Sync())
        return Refuse(std::strerror(errno));
    return TryOpen();
}

Connection::State Connection::DropLog()
{
    Log::E(ConnectionTag, "{} doesn't fit its file. What it holds is lost.", LogFile().string());
    std::error_code ignored;
    // If this fails, TryOpen() meets the same log again and Open() goes on to BeginAnew().
    fs::rename(LogFile(), _aside + "-wal", ignored);
    return TryOpen();
}

Connection::State Connection::BeginAnew()
{
    Log::E(ConnectionTag, "{} can't be restored. A new one is begun.", _path.string());
    _isLost = true;
    KeepAside();
    // SQLite takes an empty file for a new database.
    return _file->Write("") ? TryOpen() : Refuse(std::strerror(errno));
}

std::string Connection::FindPlaceAside() const
{
    std::string place = _path.string() + ".damaged";
    // Looks for both names, since DropLog() may have put a log aside without its file.
    for (int number = 2; fs::exists(place) || fs::exists(place + "-wal"); ++number)
        place = fmt::format("{}.damaged{}", _path.string(), number);
    return place;
}

void Connection::KeepAside() const
{
    std::string content;
    // What was put aside first stays: after a failed Restore() the file holds the copy, not the
    // damaged content.
    if (!fs::exists(_aside) && _file->Read(content) && !content.empty() && WriteFile(_aside, content))
        Log::I(ConnectionTag, "The damaged file is {} now.", _aside);
}

void Connection::OpenInMemory(std::string content)
{
    // SQLite works directly on these bytes, so they are kept in a member until the connection is
    // closed.
    _content = std::move(content);
    // These bytes say that the file has a write-ahead log, which a database in memory can't have.
    _content.at(18) = _content.at(19) = 1;
    sqlite3_open(":memory:", &_sqlite);
    const auto size = static_cast<sqlite3_int64>(_content.size());
    sqlite3_deserialize(_sqlite, "main", reinterpret_cast<unsigned char*>(_content.data()), size, size,
                        SQLITE_DESERIALIZE_READONLY);
}

void Connection::Tidy()
{
    if (_pagesInLog == 0)
        return;
    // If something below throws, the limit stays this far above the present log. Success sets it
    // back to LongLog.
    _mostPagesInLog = _pagesInLog + LongLog;
    const std::optional<GoodCopy::Copied> copy = _copy.Read();
    std::string content;
    // Changes go to the log, so between two merges the file has to equal its copy. Throwing before
    // the copy is marked as outdated keeps it fit for Restore().
    if (copy && !copy->IsOutdated && _file->Read(content) && content != copy->Content)
        throw std::runtime_error(
            fmt::format("{} was damaged while it was open. The next start restores it.", _path.string()));

    // The log stays until the copy is up to date.
    _copy.MarkOutdated();
    // The file's size is taken before the merge. If it has room for 10 pages and SQLite accepts 8,
    // the last 2 are reported.
    const int written = CountPagesIn(LogFile()), good = Merge(SQLITE_CHECKPOINT_FULL);
    if (good < written)
        Log::W(ConnectionTag, "{}: the last {} of {} changed pages were damaged or not complete.",
               _path.string(), written - good, written);
    if (!_file->Read(content))
        throw std::runtime_error(fmt::format("{}: {}", _path.string(), std::strerror(errno)));
    if (!_copy.Write(content)) {
        // Removing the old copy may make enough room.
        _copy.Remove();
        // A second failure is no error: without a copy, Open() takes the file as it is.
        [[maybe_unused]] const bool isWritten = _copy.Write(content);
    }
    // Only now is the log emptied. Had the program ended earlier, Open() could still put the
    // outdated copy and the log together.
    Merge(SQLITE_CHECKPOINT_TRUNCATE);
    _pagesInLog = 0;
    _mostPagesInLog = LongLog;
}

int Connection::Merge(int mode) const
{
    int pages = 0, merged = 0;
    if (sqlite3_wal_checkpoint_v2(_sqlite, "main", mode, &pages, &merged) != SQLITE_OK)
        Fail();
    // This is the number of valid pages in the log, not of those merged.
    return pages;
}

Statement Connection::Prepare(const std::string& sql) const
{
    sqlite3_stmt* statement = nullptr;
    // The flag tells SQLite that the statement will be kept and used many times.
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

std::string Connection::Signature() const
{
    // The lowest bit is set so that the result is never 0, which TryOpen() takes for unsigned. The
    // name is part of it, so a renamed file passes the check only while it has no log.
    return std::to_string(static_cast<int>(Crc32(_path.filename().string()) | 1));
}

void Connection::Begin() const
{
    Execute("BEGIN");
    // The first page has the signature, so each log begins with it.
    if (_pagesInLog == 0)
        Execute("PRAGMA application_id = " + Signature());
}

void Connection::Fail() const
{
    // Explain() reads the connection's latest error, so call this right after the call that
    // failed.
    throw std::runtime_error(fmt::format("{}: {}", _path.string(), Explain(_sqlite)));
}

} // namespace engine::detail
