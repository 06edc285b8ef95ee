#pragma once

#include "engine/Forward.h"
#include "engine/container/Inject.h"

namespace game {

class PreLevelInvitation;
class SceneManager;
enum class LoseReason;
struct GameDemoModel;

// Lets the player retry a level that he hasn't won, or return to the map.
class LevelExit {
public:
    void Leave(LoseReason reason);

private:
    GameDemoModel& _demoModel = inject;
    PreLevelInvitation& _invitation = inject;
    SceneManager& _sceneManager = inject;
    SignalBus& _bus = inject;
};

} // namespace game
