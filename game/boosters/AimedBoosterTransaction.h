#pragma once

#include "board/data/GridIndex.h"
#include "board/items/ItemData.h"
#include "board/transactions/Transaction.h"
#include "engine/Inject.h"

namespace game {

class AudioManager;
class EffectsManager;
class GameplayCameraManager;
class Level;
class LevelData;
class LevelInputSystem;
class LevelPlacementData;
class SpreadingItemController;
class TransactionManager;

// A booster that the player has aimed at a cell. Where it would be wasted, it answers so and does nothing.
class AimedBoosterTransaction : public Transaction {
public:
    AimedBoosterTransaction& SetData(const GridIndex& cell);

    Task<> Start() final;
    PopShow ShowOfPoppedItems() const override { return PopShow::Burst; }

protected:
    explicit AimedBoosterTransaction(int boosterId) : _boosterId(boosterId) {}

    // In a cell of the board where nothing can be hit.
    virtual bool IsOfUseInEmptyCell() const = 0;
    // Calls Succeed when it can't be taken back any more.
    virtual Task<> Use() = 0;
    void Succeed(Seconds boosterScreenDelay);

    const GridIndex& Cell() const { return _cell; }
    // What it would hit there. Its index is null where that is nothing.
    const ItemData& Target() const;
    static bool IsBreakable(const ItemData& itemData);

    AudioManager& _audioManager = inject;
    EffectsManager& _effectsManager = inject;
    Level& _level = inject;
    LevelData& _levelData = inject;
    LevelInputSystem& _levelInputSystem = inject;
    LevelPlacementData& _levelPlacementData = inject;
    SignalBus& _bus = inject;
    SpreadingItemController& _spreadingItemController = inject;
    TransactionManager& _tm = inject;
    // Null on boards that nobody looks at.
    GameplayCameraManager* _cameraManager = inject;

private:
    bool IsOfUse() const;

    int _boosterId;
    GridIndex _cell;
};

} // namespace game
