#pragma once

#include <filesystem>
#include <string_view>

namespace engine {

// The folders of the program. It may write to Data and Cache, which exist.
struct Folders {
    // For data that can't be restored: saves, logs.
    std::filesystem::path Data;
    // For data that can be fetched again. The system may delete it between runs.
    std::filesystem::path Cache;
    // The bundles that came with the program.
    std::filesystem::path Content;

    // Folders in the player's home, as the desktop's rules place them (XDG_DATA_HOME, XDG_CACHE_HOME).
    static Folders OfPlayer(std::string_view program);
    // For runs that must not touch the player's own data.
    static Folders Below(const std::filesystem::path& folder);
};

} // namespace engine
