#pragma once

#include "board/transactions/Transaction.h"
#include "engine/container/Inject.h"

namespace game {

class AudioManager;
class GameplayTutorialManager;
class LevelInputSystem;
class PopupManager;
class TransactionManager;

// Presents the obstacle that the player meets in this level for the first time. Some need a lesson, too.
class NewObstacleUnlockTransaction : public Transaction {
public:
    Task<> Start() override;
    bool IsLevelSettleBreaker() const override { return false; }

private:
    Task<> Present(int obstacle);

    AudioManager& _audioManager = inject;
    GameplayTutorialManager& _tutorialManager = inject;
    LevelInputSystem& _levelInputSystem = inject;
    PopupManager& _popupManager = inject;
    TransactionManager& _tm = inject;
};

} // namespace game
