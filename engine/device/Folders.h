#pragma once

#include <filesystem>
#include <string_view>

namespace engine {

// Where things lie. Data and Cache exist, and the program may write there.
struct Folders {
    // For what nobody could bring back: saves, logs.
    std::filesystem::path Data;
    // For what can be fetched again. The system may empty it while the program doesn't run.
    std::filesystem::path Cache;
    // The bundles that came with the program.
    std::filesystem::path Content;

    // The player's, where the desktop wants them.
    static Folders OfPlayer(std::string_view program);
    // For runs that must leave the player's alone.
    static Folders Below(const std::filesystem::path& folder);
};

} // namespace engine
