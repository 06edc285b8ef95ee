#pragma once

#include "engine/Forward.h"
#include "engine/container/Inject.h"

namespace game {

class PopupManager;
class PreLevelInvitation;
class SceneManager;
enum class LoseReason;
struct GameDemoModel;

// Lets the player retry a level that he hasn't won, or return to the map.
class LevelExit {
public:
    void Leave(LoseReason reason);

private:
    void AskToTryAgain(LoseReason reason);
    void ExplainEnd();

    GameDemoModel& _demoModel = inject;
    PopupManager& _popupManager = inject;
    PreLevelInvitation& _invitation = inject;
    SceneManager& _sceneManager = inject;
    SignalBus& _bus = inject;
};

} // namespace game
