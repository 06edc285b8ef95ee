/*
 * Works out where the program keeps its data and its cache, and creates both folders before it
 * returns them. A folder that can't be made is logged and its path is returned all the same, so
 * the program goes on and later writes there fail.
 */
#include "engine/device/Folders.h"

#include "engine/Log.h"

#include <cstdlib>
#include <pwd.h>
#include <unistd.h>

namespace engine {

namespace {

std::filesystem::path Home()
{
    // An empty HOME counts as unset. Then the user database is asked, and "/" is the last resort.
    if (const char* home = std::getenv("HOME"); home != nullptr && *home != 0)
        return home;
    const passwd* user = getpwuid(getuid());
    return user != nullptr ? user->pw_dir : "/";
}

std::filesystem::path Desktop(const char* variable, const char* usual)
{
    const char* folder = std::getenv(variable);
    // The desktop's rules say that a relative one doesn't count.
    return folder != nullptr && *folder == '/' ? folder : Home() / usual;
}

Folders Make(Folders folders)
{
    for (const std::filesystem::path& folder : {folders.Data, folders.Cache}) {
        // With an error code create_directories() reports a failure here instead of throwing.
        std::error_code error;
        std::filesystem::create_directories(folder, error);
        if (error)
            Log::E("Folders", "Can't make {}: {}", folder.string(), error.message());
    }
    return folders;
}

} // namespace

Folders Folders::OfPlayer(std::string_view program)
{
    return Make({.Data = Desktop("XDG_DATA_HOME", ".local/share") / program,
                 .Cache = Desktop("XDG_CACHE_HOME", ".cache") / program});
}

Folders Folders::Below(const std::filesystem::path& folder)
{
    return Make({.Data = folder / "data", .Cache = folder / "cache"});
}

} // namespace engine
