#pragma once

#include "board/data/GridIndex.h"
#include "board/transactions/Transaction.h"
#include "engine/Types.h"
#include "engine/container/Inject.h"

namespace game {

class AudioManager;
class BoosterManager;
class EffectsManager;
class GameplayCameraManager;
class HelibombClaims;
class HelibombTargetManager;
class ItemPool;
class LevelInputSystem;
class LevelPlacementData;
class SpreadingItemController;
class TransactionManager;

// A chili bomb bursts in its pan, and three small ones fall to where they hit most.
class ChilibombTransaction : public Transaction {
public:
    Task<> Start() override;
    PopShow ShowOfPoppedItems() const override { return PopShow::Burst; }

private:
    Task<> Jump();
    Task<> Drop(int order);
    // Null if there is nothing to hit, and never was.
    GridIndex ChooseCell(int bombId);
    Task<> Fall(Vec2 target) const;

    AudioManager& _audioManager = inject;
    EffectsManager& _effectsManager = inject;
    HelibombClaims& _claims = inject;
    HelibombTargetManager& _targetManager = inject;
    ItemPool& _itemPool = inject;
    LevelInputSystem& _levelInputSystem = inject;
    LevelPlacementData& _levelPlacementData = inject;
    SignalBus& _bus = inject;
    SpreadingItemController& _spreadingItemController = inject;
    TransactionManager& _tm = inject;
    // Null on boards outside the game scene, as in tests.
    BoosterManager* _boosterManager = inject;
    GameplayCameraManager* _cameraManager = inject;

    // Kept when the transaction is used again.
    GridIndex _lastCell = GridIndex::Null;
};

} // namespace game
