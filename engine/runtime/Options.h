#pragma once

#include "engine/data/Date.h"

#include <map>
#include <span>
#include <vector>

namespace engine {

struct Options;

// Something that a program can be told on its command line: {"--level", "N", "Begin in this level"}.
struct Option {
    std::string_view Name;
    // The value's name in the help. Empty if there is none.
    std::string_view Value;
    std::string_view Meaning;
    // If this is null, the value is kept as text in Options::Own.
    void (*Read)(Options& options, std::string_view value) = nullptr;
};

// The options on the command line. A service of the process container, where the game finds the values of its
// own options:
//     if (const std::optional<int> level = _options.FindNumber("--level"))
struct Options {
    // Every Step-th frame from First to Last, side by side in one file. First is 0 for the last frame of the
    // run.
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
    // How many frames to run. 0 for no limit.
    int Frames = 0;
    int Rate = 60;
    int Width = 540;
    int Height = 960;
    std::vector<Picture> Pictures;
    // What the device's clock shows when the run begins.
    std::optional<Date> Start;
    // The game's own options, by their names.
    std::map<std::string, std::string, std::less<>> Own;

    bool WantsHelp = false;

    // Whether something is tried out that the player's own progress must not suffer from.
    bool IsTrial() const { return IsHeadless || Start || !Own.empty(); }

    const std::string* Find(std::string_view name) const;
    // Throws std::invalid_argument where it isn't a whole number from 1 on.
    std::optional<int> FindNumber(std::string_view name) const;

    // Throws std::invalid_argument with a sentence for the player.
    static Options Parse(int count, const char* const* arguments, std::span<const Option> own = {});
    static std::string Help(const std::string& title, std::span<const Option> own = {});
};

} // namespace engine
