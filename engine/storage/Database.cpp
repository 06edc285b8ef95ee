/*
 * Deletes and moves a database on disk as one unit: the file, its log, its copy and a journal that
 * SQLite may have left. Both operations refuse while this program has a file open, and Move()
 * clears its target through Delete() first.
 */
#include "engine/storage/Database.h"

#include "engine/Log.h"

namespace engine {

bool Database::Delete(const std::filesystem::path& path)
{
    if (detail::Store::IsOpen(path)) {
        Log::E("Database", "{} can't be deleted while it is open.", path.string());
        return false;
    }
    // Also deletes what a crash leaves: SQLite would take it for a part of the next file of this name.
    std::error_code error;
    // The copy goes first and the first error ends the loop, so that a failure there leaves file
    // and log together. A name that doesn't exist is no error for remove().
    for (const char* ending : {".copy", "", "-wal", "-journal"})
        if (!error)
            std::filesystem::remove(path.string() + ending, error);
    if (error)
        Log::E("Database", "Can't delete {}: {}", path.string(), error.message());
    return !error;
}

bool Database::Move(const std::filesystem::path& from, const std::filesystem::path& to)
{
    if (detail::Store::IsOpen(from) || !Delete(to)) {
        Log::E("Database", "{} can't be moved to {} while one of them is in use.", from.string(),
               to.string());
        return false;
    }
    // The content is written anew for the new path, before the rename; an outdated copy isn't
    // carried over.
    const detail::GoodCopy copy(from);
    if (const auto copied = copy.Read(); copied && !copied->IsOutdated) [[maybe_unused]]
        const bool isWritten = detail::GoodCopy(to).Write(copied->Content);
    std::error_code error, ignored;
    std::filesystem::rename(from, to, error);
    if (error) {
        Log::E("Database", "Can't move {}: {}", from.string(), error.message());
        return false;
    }
    // Errors are ignored here, since often there is no log or journal to rename.
    for (const char* ending : {"-wal", "-journal"})
        std::filesystem::rename(from.string() + ending, to.string() + ending, ignored);
    copy.Remove();
    return true;
}

bool Database::IsEmpty()
{
    return Store().IsEmpty();
}

} // namespace engine
