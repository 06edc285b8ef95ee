#pragma once

#include "engine/Forward.h"
#include "engine/container/Inject.h"
#include "engine/tasks/Task.h"

namespace game {

class GameplayCameraManager;
class ILevelScreen;
class PopupManager;
class TransactionManager;
struct GameDemoModel;
struct LevelSettleData;

// Celebrates a won level: the cheer comes while the remaining moves turn into money, then the rewards.
class WinCelebration {
public:
    void Start();

private:
    Task<> Celebrate();
    // Whether all animations have ended, also those of moves that turn into money.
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
