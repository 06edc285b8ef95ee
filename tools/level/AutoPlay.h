#pragma once

#include <span>
#include <string>
#include <vector>

namespace tools {

// Plays levels many times by itself, on all cores, and writes what came of it as JSON.
struct AutoPlay {
    struct Level {
        int Number = 0;
        // Empty for a level of the game.
        std::string File;
    };

    std::vector<Level> Levels;
    int PlayCount = 100;
    // Empty for the standard output.
    std::string ExportPath;

    // Reads `-levels 1-30 42 new.tmj -playCount 100 -export results.json`. Throws what is wrong with it.
    static AutoPlay Parse(std::span<const char* const> arguments);

    // The exit code: 0 where each play came to an end.
    int Run() const;
};

} // namespace tools
