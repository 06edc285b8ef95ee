/*
 * Turns the level's parsed layers into decisions and tells placed items from drawn ones by
 * GroupId. Draw picks an item for each drawn cell, writes them all to LevelData so that the match
 * searches can read them, then redraws or swaps items until the searches find nothing to correct
 * or the attempts run out. At the end it clears those cells again, so the result lives only in
 * _decisions. _drawnAt points into that vector, which therefore mustn't be resized during a draw.
 */
#include "mechanics/InitialBoard.h"

#include "app/util/CollectionExtensions.h"
#include "board/data/ItemId.h"
#include "board/data/LevelData.h"
#include "board/data/LevelParseData.h"
#include "board/level/LastPlayedLevelData.h"
#include "engine/Log.h"
#include "engine/Random.h"
#include "mechanics/ItemPool.h"
#include "mechanics/LevelMatchData.h"
#include "mechanics/MatchController.h"
#include "mechanics/PossibleMatchController.h"
#include "mechanics/PossibleMatchData.h"
#include "mechanics/ShufflePlanner.h"
#include "mechanics/SpawnLottery.h"

#include <algorithm>

namespace game {

namespace {

// Bounds the redraws of one PreventMatches call, because each new item may complete another match
// and the search might never end.
constexpr int maxCorrections = 1025;

std::vector<InitialBoard::Decision> FindAll(const LevelParseData& level)
{
    std::vector<InitialBoard::Decision> all;
    for (int x = 0; x < level.Width; ++x)
        for (int y = 0; y < level.Height; ++y)
            for (std::size_t layer = 0; layer < level.Ids.size(); ++layer) {
                const GridIndex cell{x, y, level.BottomLayer + static_cast<int>(layer)};
                const int id = level.Ids[layer][cell];
                if (!ItemId::IsWallEmptyOrSeparator(id) && !ItemId::IsMultiGridBlock(id) &&
                    !ItemId::IsPopsicleProxy(id))
                    all.push_back({
                        cell, {id, level.Attributes[layer][cell]},
                         ItemId::IsGroup(id) ? id : 0
                    });
            }
    return all;
}

} // namespace

std::vector<InitialBoard::Decision> InitialBoard::FindPlaced(const LevelParseData& level)
{
    std::vector<Decision> placed = FindAll(level);
    std::erase_if(placed, [](const Decision& decision) { return decision.GroupId != 0; });
    return placed;
}

const std::vector<InitialBoard::Decision>& InitialBoard::Draw(const LevelParseData& level)
{
    _level = &level;
    _decisions = FindAll(level);
    std::erase_if(_decisions, [](const Decision& decision) { return decision.GroupId == 0; });
    // Pointers from an earlier draw would dangle, since _decisions has just been replaced.
    _drawnAt.Fill(nullptr);
    for (Decision& decision : _decisions)
        if (decision.Cell.Layer == GridIndex::MainLayer)
            _drawnAt[decision.Cell] = &decision;

    DrawItems();
    for (const Decision& decision : _decisions)
        Show(decision);
    _levelMatchData.Initialize();
    // Matches go first, because EnsureMove judges the board as it then stands and calls
    // PreventMatches again only if it has moved items.
    PreventMatches({});
    EnsureMove();
    for (const Decision& decision : _decisions)
        _levelData.Clear(decision.Cell);
    return _decisions;
}

void InitialBoard::DrawItems()
{
    // The items that the level places are on the board already and count for the limits.
    SpawnLottery::Counts counts = _lastPlayedLevelData.TotalSpawnedItemCount;
    std::vector<Decision*> drawn;
    for (Decision& decision : _decisions)
        drawn.push_back(&decision);
    // In random order, because items with a limit would otherwise all lie in the first columns.
    Shuffle(drawn);
    for (Decision* const decision : drawn) {
        // Each draw sees the counts of those before it: with a limit of 3 and 2 counted, one more
        // may come before the predicate rejects that id.
        decision->Item = _lottery.Draw(
            {&decision->GroupId, 1}, [&](int itemId) { return _lottery.IsAtLimit(itemId, counts, counts); });
        ++counts[decision->Item.ItemId];
    }
}

// The decision has to be an element of _decisions, because its offset there makes the index: with
// 81 items in the pool, the third decision gets 83.
void InitialBoard::Show(const Decision& decision)
{
    const int id = decision.Item.ItemId;
    // An index that no item of the pool has.
    const auto index = _itemPool.ItemCount() + static_cast<int>(&decision - _decisions.data());
    _levelData.SetItem(decision.Cell, {.Index = index,
                                       .Id = id,
                                       .Color = ItemId::GetItemColor(id),
                                       .Features = _itemPool.FindAny(id)->Features()});
}

void InitialBoard::PreventMatches(std::span<const GridIndex> keptCells)
{
    // Starts from the first cell each time, because a redrawn item may complete a match in cells
    // already passed. A match whose cells are all placed or kept is skipped.
    const auto findNext = [&]() -> Decision* {
        for (const GridIndex& cell : _levelData.Cells())
            if (_drawnAt[cell] != nullptr)
                if (const MatchInfo* const match = _matchController.FindSingleMatchAt(cell))
                    if (Decision* const changeable = FindChangeable(match->MatchedGrids(), keptCells))
                        return changeable;
        return nullptr;
    };
    for (int i = 0; i < maxCorrections; ++i) {
        Decision* const decision = findNext();
        if (decision == nullptr)
            return;
        // Items with a limit are left out, because there may be enough of them already.
        decision->Item = _lottery.Draw({&decision->GroupId, 1}, [&](int itemId) {
            return itemId == decision->Item.ItemId || !ItemId::IsMatchItem(itemId) ||
                   _level->HasMaxCountFor(itemId);
        });
        Show(*decision);
        _levelMatchData.Initialize();
    }
    Log::I("InitialBoard", "Auto-match prevention try reached the limit. Aborting...");
}

InitialBoard::Decision* InitialBoard::FindChangeable(std::span<const GridIndex> cells,
                                                     std::span<const GridIndex> keptCells)
{
    const std::size_t count = cells.size();
    const auto start = static_cast<std::size_t>(Random::Range(0, static_cast<int>(count)));
    for (std::size_t i = 0; i < count; ++i) {
        // Goes round from a random start, so that no end of the match is favoured: 3 cells and
        // start 2 give 2, 0, 1.
        const GridIndex& cell = cells[(start + i) % count];
        if (std::ranges::count(keptCells, cell) == 0)
            if (Decision* const decision = _drawnAt[cell])
                return decision;
    }
    return nullptr;
}

void InitialBoard::EnsureMove()
{
    _possibleMatchController.FindAll();
    if (_possibleMatchData.HasMoveWorthPlaying())
        return;

    // The steps below look the plan's cells up in _drawnAt, which is null for placed items and
    // knows only the main layer. Items with a limit stay out, since recolouring could add one too
    // many.
    std::vector<GridIndex> cells;
    for (const Decision& decision : _decisions)
        if (decision.Cell.Layer == GridIndex::MainLayer && ItemId::IsMatchItem(decision.Item.ItemId) &&
            !_level->HasMaxCountFor(decision.Item.ItemId) && !_levelData.HasMatchBlocker(decision.Cell))
            cells.push_back(decision.Cell);
    const std::optional<ShufflePlanner::Move> move = _shufflePlanner.PlanMove(cells);
    if (!move) {
        Log::D("PossibleMatchController", "Initial shuffle fail");
        return;
    }

    // Has to come before the swaps, which may take the item away from From[0].
    if (!move->Recolored.IsNull())
        _drawnAt[move->Recolored]->Item = _drawnAt[move->From[0]]->Item;
    // The item that lies where one of the three has to go changes places with it.
    for (const GridIndex& to : move->To) {
        // With From {A, B, C} and To {B, C, D}, B and C stay and D swaps with A. The id is
        // compared too, because a source that has given its item away mustn't be picked again.
        const auto from = std::ranges::find_if(move->From, [&](const GridIndex& cell) {
            return std::ranges::count(move->To, cell) == 0 && _drawnAt[cell]->Item.ItemId == move->ItemId;
        });
        if (std::ranges::count(move->From, to) == 0 && from != move->From.end())
            std::swap(_drawnAt[*from]->Item, _drawnAt[to]->Item);
    }
    for (const Decision& decision : _decisions)
        Show(decision);
    _levelMatchData.Initialize();
    // The swaps may have made matches elsewhere. Redrawing a cell of To could undo the move.
    PreventMatches(move->To);
}

} // namespace game
