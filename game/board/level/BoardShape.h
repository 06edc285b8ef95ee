#pragma once

#include "board/data/Grid.h"
#include "engine/container/Inject.h"
#include "engine/container/Listeners.h"

namespace game {

class LevelData;
class LevelPlacementData;
struct BoardRevealedSignal;

// Which cells are visible as board: all that can hold items, except those that an obstacle hides. The
// pictures along the board's edge follow it.
class BoardShape {
public:
    // Call it when the board is filled.
    void Initialize();

    // False outside the level.
    bool IsBoard(const GridIndex& cell) const;
    // Called when the board is filled, and whenever an obstacle that hid a part of it is gone.
    Listeners<> Changed;

private:
    void OnBoardRevealed(const BoardRevealedSignal& signal);

    LevelData& _levelData = inject;
    LevelPlacementData& _levelPlacementData = inject;
    SignalBus& _bus = inject;

    Grid<bool> _isHidden;
};

} // namespace game
