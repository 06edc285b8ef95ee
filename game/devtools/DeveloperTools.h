#pragma once

#include "engine/Hooks.h"
#include "engine/Inject.h"

namespace engine {
class Container;
}

namespace game {

using namespace engine;

class FPSDestabilizer;
class MonkeyTester;

// Keys for those who look for faults while a level runs: F9 lets it be played by chance, F10 makes frames
// come irregularly, and again to end it.
class DeveloperKeys : public Tickable {
public:
    void Tick() override;

private:
    FPSDestabilizer* _fpsDestabilizer = inject;
    MonkeyTester& _monkeyTester = inject;
};

// For the container of a level, in builds for developers.
void AddDeveloperTools(Container& level);

} // namespace game
