/*
 * Reads and replaces whole files. A replacement is written under a second name beside the file and
 * synced, and only then takes the real name with rename(). Syncing first matters, as otherwise the
 * name could reach the disk before the content does.
 */
#include "engine/storage/Files.h"

#include "engine/Log.h"
#include "engine/storage/File.h"

#include <cerrno>
#include <cstring>
#include <fcntl.h>
#include <unistd.h>

namespace engine {

namespace {

using detail::File;

bool WriteNew(const std::filesystem::path& path, std::string_view content)
{
    const File file(path, O_WRONLY | O_CREAT | O_TRUNC);
    return file.IsOpen() && file.Write(content) && file.Sync();
}

bool Replace(const std::filesystem::path& path, std::string_view content)
{
    std::filesystem::path temporary = path;
    temporary += ".new";
    if (!WriteNew(temporary, content) || rename(temporary.c_str(), path.c_str()) != 0) {
        // A part of it would only fill the disk further.
        const int reason = errno;
        unlink(temporary.c_str());
        // unlink() can set errno itself, but WriteFile() logs the reason for the failure before
        // it.
        errno = reason;
        return false;
    }
    // The new name is safe once its folder is.
    const std::filesystem::path folder = path.parent_path();
    // A plain "notes.txt" has no parent path, so "." is synced. If this fails, the result is false
    // although the file already has its new content.
    return File(folder.empty() ? "." : folder, O_RDONLY | O_DIRECTORY).Sync();
}

} // namespace

std::optional<std::string> ReadFile(const std::filesystem::path& path)
{
    std::string content;
    if (const File file(path, O_RDONLY); file.IsOpen() && file.Read(content))
        return content;
    Log::E("Files", "Can't read {}: {}", path.string(), std::strerror(errno));
    return std::nullopt;
}

bool WriteFile(const std::filesystem::path& path, std::string_view content)
{
    if (Replace(path, content))
        return true;
    Log::E("Files", "Can't write {}: {}", path.string(), std::strerror(errno));
    return false;
}

} // namespace engine
