#pragma once

#include <optional>
#include <string>
#include <vector>

namespace engine {

// What the program was told on its command line.
struct Options {
    // A picture of some frames, side by side. None means the last one of the run.
    struct Picture {
        std::string File;
        int First = 0;
        int Last = 0;
        int Step = 1;
    };

    bool IsHeadless = false;
    bool IsMuted = false;
    std::optional<int> Seed;
    std::string TouchFile;
    std::string DataFolder;
    // 0 is no end.
    int Frames = 0;
    int Rate = 60;
    int Width = 540;
    int Height = 960;
    float Scale = 1;
    std::vector<Picture> Pictures;

    bool WantsHelp = false;

    // Throws std::invalid_argument with a sentence for the player.
    static Options Parse(int count, const char* const* arguments);
    static std::string Help(const std::string& title);
};

} // namespace engine
