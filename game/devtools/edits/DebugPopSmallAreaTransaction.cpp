/*
 * Pops the item in the centre, waits 100 ms and pops the items around it, with a phantom wall over
 * the whole area.
 */
#include "devtools/edits/DebugPopSmallAreaTransaction.h"

#include "board/level/Level.h"
#include "board/transactions/LevelPhantomWallData.h"
#include "engine/Frame.h"

#include <algorithm>

namespace game {

DebugPopSmallAreaTransaction& DebugPopSmallAreaTransaction::SetData(const GridIndex& center)
{
    _center = center;
    return *this;
}

Task<> DebugPopSmallAreaTransaction::Start()
{
    // Without an item in the centre, the neighbours stay as well.
    if (!_levelData[_center].IsItem())
        co_return;
    // Cut off at the board's edges: the centre (0, 0) gives 0 to 1 in both directions.
    const PhantomWall area{.OwnerTransactionId = Id(),
                           .StartX = std::max(_center.X - 1, 0),
                           .StartY = std::max(_center.Y - 1, 0),
                           .EndX = std::min(_center.X + 1, _levelData.Width() - 1),
                           .EndY = std::min(_center.Y + 1, _levelData.Height() - 1)};
    // Has to stand before the first pop, or items could fall into the gap during the wait.
    _levelPhantomWallData.AddPhantomWall(area);
    Pop(_center);
    co_await Delay(100ms);
    for (int x = area.StartX; x <= area.EndX; ++x)
        for (int y = area.StartY; y <= area.EndY; ++y)
            if (GridIndex{x, y} != _center)
                Pop({x, y});
}

void DebugPopSmallAreaTransaction::Pop(const GridIndex& cell)
{
    // Looks at the cell only now, because it may have changed during the wait.
    if (_levelData[cell].IsItem() && !_levelData[cell].IsPopped())
        _level.PopFirstAvailable(cell, PopSource(*this));
}

} // namespace game
