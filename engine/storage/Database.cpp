#include "engine/storage/Database.h"

#include "engine/Log.h"

namespace engine {

bool Database::Delete(const std::filesystem::path& path)
{
    if (detail::Store::IsOpen(path)) {
        Log::E("Database", "{} can't be deleted while it is open.", path.string());
        return false;
    }
    // A log without its file is ignored, so an interruption between the two does no harm.
    std::error_code error;
    std::filesystem::remove(path, error);
    if (!error)
        std::filesystem::remove(path.string() + "-wal", error);
    if (error)
        Log::E("Database", "Can't delete {}: {}", path.string(), error.message());
    return !error;
}

} // namespace engine
