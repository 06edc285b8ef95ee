/*
 * Puts a shuffle into effect in the level data: the planner names three items and the cells that
 * make a swipe possible, PlaceInRound deals out the remaining cells, and the results are written
 * back together. The visible part is left to a queued ShuffleTransaction. If the planner finds no
 * move, nothing has been changed yet.
 */
#include "mechanics/ShuffleController.h"

#include "board/data/LevelData.h"
#include "board/data/LevelPlacementData.h"
#include "board/level/Level.h"
#include "board/transactions/TransactionManager.h"
#include "mechanics/ShuffleTransaction.h"
#include "specials/BoardItemInfo.h"

#include <algorithm>

namespace game {

bool ShuffleController::Shuffle()
{
    std::vector<GridIndex> cells = _boardItemInfo.FindMatchItems();
    const std::optional<ShufflePlanner::Move> move = _planner.PlanMove(cells);
    if (!move)
        return false;

    // Read before ReplaceItem, because afterwards the cell holds the new id.
    const int oldItemId = _levelData[move->Recolored].Id;
    Item* const recolored =
        move->Recolored.IsNull()
            ? nullptr
            : _level.ReplaceItem(_levelData[move->Recolored], move->ItemId, SpawnSource::Shuffle).item;

    std::vector<ItemData> items;
    for (const GridIndex& cell : cells)
        if (std::ranges::count(move->From, cell) == 0)
            items.push_back(_levelData[cell]);
    // Placements hold copies of the item data, so that writing one cell below can't spoil an item
    // that still has to move.
    std::vector<ShufflePlanner::Placement> placements;
    for (std::size_t i = 0; i < 3; ++i) {
        placements.push_back({_levelData[move->From[i]], move->To[i]});
        std::erase(cells, move->To[i]);
    }
    // Three items and three cells have been taken out, so both lists are still of equal length.
    ShufflePlanner::PlaceInRound(std::move(items), std::move(cells), placements);

    for (auto& [itemData, to] : placements) {
        itemData.Pos = _levelPlacementData.GetGridIndexPosition(to);
        _levelData.SetItem(to, itemData);
    }
    _tm.AddPostGameLoopTransaction(_tm.CreateTransaction<ShuffleTransaction>().SetData(recolored, oldItemId));
    return true;
}

} // namespace game
