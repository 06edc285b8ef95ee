#pragma once

#include "board/data/Grid.h"
#include "engine/Inject.h"
#include "engine/Listeners.h"

namespace game {

class LevelData;
class LevelPlacementData;
struct BoardRevealedSignal;

// Where the board is seen: in the cells that can hold items, except those that an obstacle hides. What is
// drawn along the edge of the board follows it.
class BoardShape {
public:
    // As soon as the board is filled.
    void Initialize();

    // False outside the level.
    bool IsBoard(const GridIndex& cell) const;
    // The board is filled, or an obstacle that hid a part of it is gone.
    Listeners<> Changed;

private:
    void OnBoardRevealed(const BoardRevealedSignal& signal);

    LevelData& _levelData = inject;
    LevelPlacementData& _levelPlacementData = inject;
    SignalBus& _bus = inject;

    Grid<bool> _isHidden;
};

} // namespace game
