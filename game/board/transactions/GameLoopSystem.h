#pragma once

#include "engine/tasks/Task.h"

namespace game {

using namespace engine;

struct LevelParseData;

// A part of the board's rules that works once a frame, in the order that GameLoop gives.
class GameLoopSystem {
public:
    virtual ~GameLoopSystem() = default;

    virtual Task<> Initialize(const LevelParseData&) { return {}; }
    // Not called while the game is paused or deactivated.
    virtual void OnLoop() = 0;
};

} // namespace game
