#pragma once

#include <string>

namespace engine {

class Container;

// What makes a game of the engine.
struct Game {
    // Also the name of the player's folder, in small letters.
    std::string Title;
    // Binds the services that live as long as the process. Their hooks begin the game. There are already a
    // Lifecycle, by which the game can also end itself, a Clock, a Device, the Folders and a FrameClock.
    void (*Fill)(Container& process);
};

// The whole life of the program, with a window or without one, as the arguments say
// (engine/runtime/Options.h). The answer is its exit code.
int Run(const Game& game, int argumentCount, char** arguments);

} // namespace engine
