#pragma once

#include "engine/Forward.h"
#include "engine/Inject.h"
#include "engine/Task.h"

namespace game {

class GameplayCameraManager;
class ILevelScreen;
class PopupManager;
class TransactionManager;
struct GameDemoModel;
struct LevelSettleData;

// What the player sees of a won level: the moves that are left turn into money, then comes the cheer, then
// what he has won.
class WinCelebration {
public:
    void Start();

private:
    Task<> Celebrate();
    // Nothing is left to be seen on the board, not even moves that turn into money.
    bool IsBoardQuiet() const;

    GameDemoModel& _demoModel = inject;
    GameplayCameraManager& _cameraManager = inject;
    ILevelScreen& _screen = inject;
    LevelSettleData& _levelSettleData = inject;
    PopupManager& _popupManager = inject;
    SignalBus& _bus = inject;
    TransactionManager& _tm = inject;
};

} // namespace game
