#pragma once

#include "board/transactions/GameLoopSystem.h"
#include "engine/Types.h"
#include "engine/container/Inject.h"

namespace game {

class DropEntrance;
class DropMover;
class DropPlanner;
class LevelData;
class LevelTargetData;
struct GridIndex;
struct LevelMoveData;

// Makes items fall, in steps of the same length whatever the frame rate. DropPlanner says where to, DropMover
// moves what is on the board and DropEntrance what is still above it.
class ItemMoveSystem : public GameLoopSystem {
public:
    Task<> Initialize(const LevelParseData& level) override;
    void OnLoop() override;

private:
    void Step(Seconds step);
    // Takes over what pops, swaps and spawns have changed in the cell since the last step.
    void SyncWithBoard(const GridIndex& cell);
    void WriteBack(const GridIndex& cell);
    // From the bottom row up, so that the lower item moves out of the way first.
    template <class Visit> void ForEachCell(Visit visit);

    DropEntrance& _entrance = inject;
    DropMover& _mover = inject;
    DropPlanner& _planner = inject;
    LevelData& _levelData = inject;
    LevelMoveData& _levelMoveData = inject;
    LevelTargetData& _levelTargetData = inject;

    Seconds _remainingTime{0};
};

} // namespace game
