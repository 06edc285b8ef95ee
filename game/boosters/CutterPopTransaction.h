#pragma once

#include "board/transactions/Transaction.h"
#include "engine/container/Inject.h"
#include "specials/Blast.h"
#include "specials/rocket/RocketHalfPopTransaction.h"

namespace game {

class GameplayCameraManager;
class LevelInputSystem;
class LevelPhantomWallData;
class LevelPlacementData;
class SpreadingItemController;
class TransactionManager;

// The halves of the cutter fly from the edges of the screen over the board, one along the row of a cell and
// one up its column, and meet there.
class CutterPopTransaction : public Transaction {
public:
    CutterPopTransaction& SetData(const GridIndex& cell);

    Task<> Start() override;

private:
    GridIndex FindOutside() const;
    // Sends off one half, and ends when it has left the board.
    Task<> Fly(RocketAxis* axis, RocketHalfData half, Seconds delay);

    LevelInputSystem& _levelInputSystem = inject;
    LevelPhantomWallData& _levelPhantomWallData = inject;
    LevelPlacementData& _levelPlacementData = inject;
    SignalBus& _bus = inject;
    SpreadingItemController& _spreadingItemController = inject;
    TransactionManager& _tm = inject;
    // Null on boards outside the game scene, as in tests.
    GameplayCameraManager* _cameraManager = inject;

    GridIndex _cell;
    Blast _blast;
    RocketAxis _row;
    RocketAxis _column;
};

} // namespace game
