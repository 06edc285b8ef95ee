#pragma once

#include "engine/runtime/Options.h"

#include <functional>

namespace engine {

class Container;

// Describes the game to Run().
struct Game {
    // In lower case also the name of the player's folder.
    std::string Title;
    // Binds the services that live as long as the process. Their hooks begin the game. There are already a
    // Lifecycle, by which the game can also end itself, a Clock, a Device, the Folders, a FrameClock,
    // Notifications and the Options.
    std::function<void(Container& process)> Fill;
    // The game's own command-line options. A run with one of them has a progress of its own that isn't kept,
    // unless --data names a folder for it.
    std::vector<Option> Options = {};
};

// The whole life of the program, with a window or without one, as the arguments say. The answer is its exit
// code: 0 where all went well, which for a run without a window also means that no error was logged.
int Run(const Game& game, int argumentCount, char** arguments);

} // namespace engine
