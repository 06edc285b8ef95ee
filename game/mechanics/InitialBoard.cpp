#include "mechanics/InitialBoard.h"

#include "app/util/CollectionExtensions.h"
#include "board/data/ItemId.h"
#include "board/data/LevelData.h"
#include "board/data/LevelParseData.h"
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

constexpr int maxCorrections = 1024;

} // namespace

const std::vector<InitialBoard::Decision>& InitialBoard::Decide(const LevelParseData& level)
{
    ReadLevel(level);
    DrawItems();
    for (const Decision& decision : _decisions)
        Show(decision);
    _levelMatchData.Initialize();
    PreventMatches({});
    EnsureMove();
    for (const Decision& decision : _decisions)
        _levelData.Clear(decision.Cell);
    return _decisions;
}

void InitialBoard::ReadLevel(const LevelParseData& level)
{
    for (int x = 0; x < level.Width; ++x)
        for (int y = 0; y < level.Height; ++y)
            for (std::size_t layer = 0; layer < level.Ids.size(); ++layer) {
                const GridIndex cell{x, y, static_cast<int>(layer)};
                const int id = level.Ids[layer][cell];
                if (!ItemId::IsWallEmptyOrSeparator(id) && !ItemId::IsMultiGridBlock(id) &&
                    !ItemId::IsPopsicleProxy(id))
                    _decisions.push_back({
                        cell, {id, level.Attributes[layer][cell]},
                         ItemId::IsGroup(id) ? id : 0
                    });
            }
}

void InitialBoard::DrawItems()
{
    SpawnLottery::Counts counts;
    std::vector<Decision*> drawn;
    for (Decision& decision : _decisions) {
        ++counts[decision.Item.ItemId];
        if (decision.GroupId != 0)
            drawn.push_back(&decision);
    }
    // Items of which there are only a few come anywhere, not just first.
    Shuffle(drawn);
    for (Decision* const decision : drawn) {
        decision->Item = _lottery.Draw(
            {&decision->GroupId, 1}, [&](int itemId) { return _lottery.IsAtLimit(itemId, counts, counts); });
        ++counts[decision->Item.ItemId];
    }
}

void InitialBoard::Show(const Decision& decision)
{
    const int id = decision.Item.ItemId;
    _levelData.SetItem(decision.Cell, {.Index = static_cast<int>(&decision - _decisions.data()),
                                       .Id = id,
                                       .Color = ItemId::GetItemColor(id),
                                       .Features = _itemPool.FindAny(id)->Features()});
}

InitialBoard::Decision* InitialBoard::FindDrawn(const GridIndex& cell)
{
    const ItemData& shown = _levelData[cell];
    if (!shown.IsItem())
        return nullptr;
    Decision& decision = _decisions[static_cast<std::size_t>(shown.Index)];
    return decision.GroupId != 0 ? &decision : nullptr;
}

void InitialBoard::PreventMatches(std::span<const GridIndex> keptCells)
{
    const auto findNext = [&]() -> Decision* {
        for (int x = 0; x < _levelData.Width(); ++x)
            for (int y = 0; y < _levelData.Height(); ++y)
                if (FindDrawn({x, y}) != nullptr)
                    if (const MatchInfo* const match = _matchController.FindSingleMatchAt({x, y}))
                        if (Decision* const changeable = FindChangeable(match->MatchedGrids(), keptCells))
                            return changeable;
        return nullptr;
    };
    for (int i = 0; i < maxCorrections; ++i) {
        Decision* const decision = findNext();
        if (decision == nullptr)
            return;
        decision->Item = _lottery.Draw({&decision->GroupId, 1}, [&](int itemId) {
            return itemId == decision->Item.ItemId || !ItemId::IsMatchItem(itemId);
        });
        Show(*decision);
        _levelMatchData.Initialize();
    }
    Log::I("InitialBoard", "Some items match from the start. Cascades will take them.");
}

InitialBoard::Decision* InitialBoard::FindChangeable(std::span<const GridIndex> cells,
                                                     std::span<const GridIndex> keptCells)
{
    const std::size_t count = cells.size();
    const auto start = static_cast<std::size_t>(Random::Range(0, static_cast<int>(count)));
    for (std::size_t i = 0; i < count; ++i) {
        const GridIndex& cell = cells[(start + i) % count];
        if (std::ranges::count(keptCells, cell) == 0)
            if (Decision* const decision = FindDrawn(cell))
                return decision;
    }
    return nullptr;
}

void InitialBoard::EnsureMove()
{
    _possibleMatchController.FindAll();
    if (_possibleMatchData.HasMoveWorthPlaying())
        return;

    std::vector<GridIndex> cells;
    for (const Decision& decision : _decisions)
        if (decision.Cell.Layer == GridIndex::MainLayer && decision.GroupId != 0 &&
            ItemId::IsMatchItem(decision.Item.ItemId) && !_levelData.HasMatchBlocker(decision.Cell))
            cells.push_back(decision.Cell);
    const std::optional<ShufflePlanner::Move> move = _shufflePlanner.PlanMove(cells);
    if (!move) {
        Log::D("InitialBoard", "There is no room for a move.");
        return;
    }

    if (!move->Recolored.IsNull())
        FindDrawn(move->Recolored)->Item = FindDrawn(move->From[0])->Item;
    // Who stands in their way goes where they were.
    for (const GridIndex& to : move->To) {
        const auto from = std::ranges::find_if(move->From, [&](const GridIndex& cell) {
            return std::ranges::count(move->To, cell) == 0 && FindDrawn(cell)->Item.ItemId == move->ItemId;
        });
        if (std::ranges::count(move->From, to) == 0 && from != move->From.end())
            std::swap(FindDrawn(*from)->Item, FindDrawn(to)->Item);
    }
    for (const Decision& decision : _decisions)
        Show(decision);
    _levelMatchData.Initialize();
    PreventMatches(move->To);
}

} // namespace game
