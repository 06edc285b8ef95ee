/*
 * Answers questions about a level from its grids, groups, queues and limits, without changing
 * them. LevelParser already asks some of them while it fills the level, so an answer is worth as
 * much as what has been read by then: spawner cells need the main layer, and the choice of groups
 * needs all the groups. FindSpawnerCells tells where items enter the board, FindGroupsOf what may
 * enter there, and ForEachId brings the board's items to the two methods that count.
 */
#include "board/data/LevelParseData.h"

#include "board/data/ItemId.h"

#include <algorithm>
#include <functional>
#include <set>

namespace game {

namespace {

// For every level: the five colours, and the results of merges and combinations.
const std::map<int, int> alwaysRequired{
    {ItemId::Red,                        10},
    {ItemId::Yellow,                     10},
    {ItemId::White,                      10},
    {ItemId::Blue,                       10},
    {ItemId::Green,                      10},
    {ItemId::Helibomb,                   5 },
    {ItemId::Rocket,                     5 },
    {ItemId::TNT,                        5 },
    {ItemId::Discoball,                  5 },
    {ItemId::HelibombHelibomb,           1 },
    {ItemId::RocketHelibomb,             1 },
    {ItemId::TNTHelibomb,                1 },
    {ItemId::DiscoballDiscoball,         1 },
    {ItemId::RocketRocket,               1 },
    {ItemId::TNTRocket,                  1 },
    {ItemId::TNTTNT,                     1 },
    {ItemId::SingleAxisRocketVertical,   2 },
    {ItemId::SingleAxisRocketHorizontal, 2 },
    {ItemId::SmallTNT,                   2 },
    {ItemId::StaticProxyItem,            1 },
};

template <class Visit> void ForEachId(const LevelParseData& level, Visit visit)
{
    for (const Grid<int>& ids : level.Ids)
        for (int y = 0; y < level.Height; ++y)
            for (int x = 0; x < level.Width; ++x)
                visit(ids[{x, y}]);
}

} // namespace

int LevelParseData::IdAt(const GridIndex& cell) const
{
    // Layers count from BottomLayer: if that is -1, layer -1 is Ids[0] and layer 0 is Ids[1]. A
    // wall stands for columns and rows outside the board; for a layer that the level doesn't have,
    // at() throws.
    const bool isInside = cell.X >= 0 && cell.X < Width && cell.Y >= 0 && cell.Y < Height;
    return isInside ? Ids.at(static_cast<std::size_t>(cell.Layer - BottomLayer))[cell] : ItemId::Wall;
}

const SpawnGroup* LevelParseData::FindGroup(int groupId) const
{
    const auto found = std::ranges::find(SpawnGroups, groupId, &SpawnGroup::GroupId);
    return found != SpawnGroups.end() ? &*found : nullptr;
}

std::vector<GridIndex> LevelParseData::FindSpawnerCells() const
{
    // A column of wall, item, separator, item gives the cells in rows 1 and 3, counted from 0. A
    // column of walls gives none. The cell below a separator is added without a look at it, so a
    // separator must not stand in the last row; LevelParser::CheckSpawners refuses that.
    std::vector<GridIndex> cells;
    for (int x = 0; x < Width; ++x) {
        int y = 0;
        while (y < Height && MainId(x, y) == ItemId::Wall)
            ++y;
        if (y < Height)
            cells.push_back({x, y});
        for (; y < Height; ++y)
            if (MainId(x, y) == ItemId::SpawnSeparator)
                cells.push_back({x, y + 1});
    }
    return cells;
}

// The groups that name the cell, or else those that name none, or else the first group. A group without
// weight is never drawn if there is another.
std::vector<const SpawnGroup*> LevelParseData::FindGroupsOf(const GridIndex& spawnerCell) const
{
    // The pointers lead into SpawnGroups and are good until that vector changes.
    std::vector<const SpawnGroup*> found;
    const auto add = [&](auto isFeeding) {
        for (const SpawnGroup& group : SpawnGroups)
            if (isFeeding(group))
                found.push_back(&group);
    };
    add([&](const SpawnGroup& group) { return std::ranges::count(group.TargetCells, spawnerCell) > 0; });
    if (found.empty())
        add([](const SpawnGroup& group) { return group.TargetCells.empty(); });
    if (found.empty())
        add([](const SpawnGroup& group) { return group.GroupId == ItemId::Group1; });
    const auto hasWeight = [](const SpawnGroup* group) { return group->Weight > 0; };
    // Weights of 0.5 and 0 leave the first group. If all the weights are 0, the groups stay as
    // they are, so that the spawner isn't left without one.
    if (std::ranges::any_of(found, hasWeight))
        std::erase_if(found, std::not_fn(hasWeight));
    return found;
}

bool LevelParseData::HasMaxCountFor(int itemId) const
{
    return std::ranges::count(MaxLifetimeCounts, itemId, &MaxCount::ItemId) > 0 ||
           std::ranges::count(MaxBoardCounts, itemId, &MaxCount::ItemId) > 0;
}

int LevelParseData::GetUniqueMatchItemCount() const
{
    std::set<int> colors;
    const auto add = [&](int id) {
        if (ItemId::IsMatchItem(id))
            colors.insert(id);
    };
    ForEachId(*this, add);
    // A group's items count even if no cell and no spawner uses the group.
    for (const SpawnGroup& group : SpawnGroups)
        for (const SpawnItem& item : group.Items)
            add(item.ItemId);
    for (const auto& queue : SpawnQueues)
        for (const SpawnItem& item : queue)
            add(item.ItemId);
    return static_cast<int>(colors.size());
}

std::map<int, int> LevelParseData::FindRequiredItems() const
{
    std::map<int, int> counts = alwaysRequired;
    std::map<int, int> groupCells;
    // Cells of a group are counted apart, because their item isn't chosen yet. Multi-grid blocks
    // and popsicle proxies mark cells of another item, so they need none of their own.
    const auto add = [&](int id) {
        if (ItemId::IsGroup(id))
            ++groupCells[id];
        else if (!ItemId::IsWallEmptyOrSeparator(id) && !ItemId::IsMultiGridBlock(id) &&
                 !ItemId::IsPopsicleProxy(id))
            ++counts[id];
    };
    ForEachId(*this, add);
    for (const auto& queue : SpawnQueues)
        for (const SpawnItem& item : queue)
            add(item.ItemId);

    // Each kind of a group comes about as often as the others.
    for (const SpawnGroup& group : SpawnGroups) {
        // Ten cells and four kinds give each kind 1 + 10 / 4 = 3, twelve in all: the 1 makes up
        // for rounding down. An empty group skips the loop, so nothing is divided by zero.
        const int kinds = static_cast<int>(group.Items.size());
        for (const SpawnItem& item : group.Items)
            counts[item.ItemId] += 1 + groupCells[group.GroupId] / kinds;
    }

    // Jam spreads over the whole board.
    if (counts.contains(ItemId::Jam))
        counts[ItemId::Jam] = counts[ItemId::EmptySpreadingItem] = LevelConstants::MaxGridAmount;
    return counts;
}

} // namespace game
