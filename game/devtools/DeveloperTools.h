#pragma once

#include "engine/Hooks.h"
#include "engine/Inject.h"
#include "engine/Task.h"

namespace engine {
class Container;
}

namespace game {

using namespace engine;

class AutoLevelPlayer;
class FPSDestabilizer;
class Level;
class LevelGoalManager;
class MonkeyTester;

// Keys for those who look for faults while a level runs: F7 wins it, F8 lets it be played by somebody who
// sees every move, F9 by chance. F10 makes frames come irregularly, and again to end it.
class DeveloperKeys : public Tickable {
public:
    void Tick() override;

private:
    void Win();
    Task<> PlayWell();

    AutoLevelPlayer& _autoLevelPlayer = inject;
    FPSDestabilizer& _fpsDestabilizer = inject;
    Level& _level = inject;
    LevelGoalManager& _goals = inject;
    MonkeyTester& _monkeyTester = inject;

    bool _isPlayedWell = false;
};

// For the container of a level, in builds for developers.
void AddDeveloperTools(Container& level);

} // namespace game
