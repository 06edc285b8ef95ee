/*
 * Keeps a grid of hidden cells, which is filled once from the obstacles on the board and then
 * cleared cell by cell as reveal signals arrive. Listeners are told after the grid has changed, so
 * they can query it at once.
 */
#include "board/level/BoardShape.h"

#include "board/data/LevelData.h"
#include "board/data/LevelPlacementData.h"
#include "board/items/IBoardHiderItem.h"
#include "board/items/Item.h"
#include "board/level/LevelSignals.h"
#include "engine/container/SignalBus.h"

namespace game {

void BoardShape::Initialize()
{
    _bus.Subscribe(this, &BoardShape::OnBoardRevealed);
    for (int layer = _levelData.BottomLayer(); layer <= _levelData.TopLayer(); ++layer)
        for (const GridIndex& cell : _levelData.Cells())
            if (dynamic_cast<const IBoardHiderItem*>(_levelData[cell.OnLayer(layer)].item) != nullptr)
                _isHidden[cell] = true;
    Changed.Tell();
}

bool BoardShape::IsBoard(const GridIndex& cell) const
{
    // The order matters: a cell outside the level fails the first test and is not looked up in the
    // grid.
    return _levelPlacementData.IsPlayable(cell) && !_isHidden[cell];
}

void BoardShape::OnBoardRevealed(const BoardRevealedSignal& signal)
{
    _isHidden[signal.Cell] = false;
    Changed.Tell();
}

} // namespace game
