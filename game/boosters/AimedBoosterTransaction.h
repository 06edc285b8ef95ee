#pragma once

#include "board/data/GridIndex.h"
#include "board/items/ItemData.h"
#include "board/transactions/Transaction.h"
#include "engine/container/Inject.h"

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

// A booster that the player has aimed at a cell. If it would have no effect there, it only answers with an
// unsuccessful BoosterUseResponseSignal.
class AimedBoosterTransaction : public Transaction {
public:
    AimedBoosterTransaction& SetData(const GridIndex& cell);

    Task<> Start() final;

protected:
    explicit AimedBoosterTransaction(int boosterId) : _boosterId(boosterId) {}

    // Whether the booster has an effect on a cell in which nothing can be hit.
    virtual bool IsOfUseInEmptyCell() const = 0;
    // Has to call Succeed exactly once: that uses up the booster and lets the game's screen return.
    virtual Task<> Use() = 0;
    void Succeed(Seconds boosterScreenDelay);

    const GridIndex& Cell() const { return _cell; }
    // The item that the booster hits; ItemData::Null if there is none.
    const ItemData& Target() const;

    AudioManager& _audioManager = inject;
    EffectsManager& _effectsManager = inject;
    Level& _level = inject;
    LevelData& _levelData = inject;
    LevelInputSystem& _levelInputSystem = inject;
    LevelPlacementData& _levelPlacementData = inject;
    SignalBus& _bus = inject;
    SpreadingItemController& _spreadingItemController = inject;
    TransactionManager& _tm = inject;
    // Null on boards outside the game scene, as in tests.
    GameplayCameraManager* _cameraManager = inject;

private:
    bool IsOfUse() const;

    int _boosterId;
    GridIndex _cell;
};

} // namespace game
