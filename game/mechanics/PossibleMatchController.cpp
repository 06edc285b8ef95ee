/*
 * Lists moves by trying them out. Each pair of neighbours is swapped in LevelMatchData only,
 * MatchController looks for a match at both cells, and the pair is swapped back. Moves with
 * special items are known from the ids alone and need no trial, and taps are added cell by cell
 * along with the swaps.
 */
#include "mechanics/PossibleMatchController.h"

#include "board/data/ItemId.h"
#include "board/data/LevelData.h"
#include "mechanics/LevelMatchData.h"
#include "mechanics/MatchController.h"
#include "mechanics/PossibleMatchData.h"

#include <utility>

namespace game {

void PossibleMatchController::FindAll()
{
    _possibleMatchData.PossibleMatches.clear();
    for (int y = 0; y < _levelData.Height(); ++y)
        FindInRow(y);
}

void PossibleMatchController::FindInRow(int y)
{
    for (int x = 0; x < _levelData.Width(); ++x) {
        const GridIndex cell{x, y};
        // Right and below are enough to meet each pair once, as CheckSwipe looks at both
        // directions.
        CheckSwipe(cell, cell.Right());
        CheckSwipe(cell, cell.Bottom());
        CheckTap(cell);
    }
}

// Items can also be swiped into empty cells.
bool PossibleMatchController::IsSwipeable(const GridIndex& cell) const
{
    const ItemData& itemData = _levelData[cell];
    return (itemData.IsNull() || (itemData.IsItem() && itemData.Has(ItemFeatures::Swipeable))) &&
           !_levelData.HasMatchBlocker(cell);
}

void PossibleMatchController::CheckSwipe(const GridIndex& from, const GridIndex& to)
{
    if (!IsSwipeable(from) || !IsSwipeable(to))
        return;

    const int fromId = _levelData[from].Id, toId = _levelData[to].Id;
    const bool isFromSpecial = ItemId::IsSpecialItem(fromId), isToSpecial = ItemId::IsSpecialItem(toId);
    auto& moves = _possibleMatchData.PossibleMatches;
    // Two special items are listed once, as a combo, and no match is looked for.
    if (isFromSpecial && isToSpecial) {
        moves.push_back({from, fromId, to, toId, SwapResult::Combo, {}});
        return;
    }
    // Doesn't return, because the plain item may also make a match where the special one was.
    if (isFromSpecial)
        moves.push_back({from, fromId, to, toId, SwapResult::SpecialItemPop, {}});
    else if (isToSpecial)
        moves.push_back({to, toId, from, fromId, SwapResult::SpecialItemPop, {}});

    // LevelData keeps its order during the trial, so CheckMatch still reads the ids from before
    // the swap. In "RNRR" the first swap puts an R at column 1, which gives "R00>10 match".
    std::swap(_levelMatchData[from], _levelMatchData[to]);
    CheckMatch(to, from);
    CheckMatch(from, to);
    std::swap(_levelMatchData[from], _levelMatchData[to]);
}

void PossibleMatchController::CheckMatch(const GridIndex& from, const GridIndex& to)
{
    // The match is copied into the move, since the next search makes the pointer invalid.
    if (const MatchInfo* const match = _matchController.FindSingleMatchAt(to, SearchDepth::TypeOnly))
        _possibleMatchData.PossibleMatches.push_back(
            {from, _levelData[from].Id, to, _levelData[to].Id,
             match->IsPop() ? SwapResult::DefaultMatch : SwapResult::Merge, *match});
}

void PossibleMatchController::CheckTap(const GridIndex& cell)
{
    const ItemData& itemData = _levelData[cell];
    if (itemData.Has(ItemFeatures::Tappable) && ItemId::IsSpecialItem(itemData.Id) &&
        !_levelData.HasMatchBlocker(cell))
        _possibleMatchData.PossibleMatches.push_back(
            {cell, itemData.Id, GridIndex::Null, ItemId::Null, SwapResult::SpecialItemPop, {}});
}

} // namespace game
