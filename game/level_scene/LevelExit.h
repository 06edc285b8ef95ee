#pragma once

#include "engine/Forward.h"
#include "engine/Inject.h"

#include <string_view>

namespace game {

class LastPlayedLevelData;
class PlayerInventoryModel;
class PopupManager;
class SceneManager;
enum class LoseReason;
struct GameDemoModel;

// Where the player goes from a level that he hasn't won.
class LevelExit {
public:
    void Leave(LoseReason reason);

private:
    void AskToTryAgain(std::string_view reason);
    // Nearly all that the goals ask for was there.
    bool WasClose() const;

    GameDemoModel& _demoModel = inject;
    LastPlayedLevelData& _lastPlayedLevelData = inject;
    Localization& _localization = inject;
    PlayerInventoryModel& _inventory = inject;
    PopupManager& _popupManager = inject;
    SceneManager& _sceneManager = inject;
    SignalBus& _bus = inject;
};

} // namespace game
