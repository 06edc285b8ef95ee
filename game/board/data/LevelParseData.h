#pragma once

#include "board/data/Goal.h"
#include "board/data/Grid.h"
#include "board/data/SpawnAttributes.h"
#include "engine/assets/AssetType.h"

#include <map>
#include <string>
#include <vector>

namespace game {

using namespace engine;

// Kinds of items that spawners and the first board draw from, each as likely as the others.
struct SpawnGroup {
    // Group1 to Group5 of ItemId.
    int GroupId;
    std::vector<SpawnItem> Items;
    // How often this group is drawn, relative to the other groups of the same spawner.
    float Weight = 0;
    // The control cells of the spawners that draw from this group. A group without any serves all spawners
    // that no other group names; if all groups name some, group1 serves the others.
    std::vector<GridIndex> TargetCells;
};

// A limit for how many items of a kind may come.
struct MaxCount {
    int ItemId;
    int Amount;
};

// How many copies of an effect a level wants ready when it starts.
struct EffectPrewarmCount {
    std::string EffectName;
    int Count;
};

// A level as its file describes it; content/bundles/levels/README.md explains the file.
struct LevelParseData {
    // Throws an exception that says what is wrong with the file, and where.
    explicit LevelParseData(const AssetFile& file);

    // The level's name in reports: its property "levelName", or else its file, like "level_00012.json".
    std::string LevelName;
    int MoveCount = 0;
    // The charge points that fill the meter of the enhanced mode; 0 leaves it to EnhancedManager.
    int RequiredPointsForEnhanced = 0;

    int Width = 0;
    int Height = 0;
    // By layer, from the back to the front.
    std::vector<Grid<int>> Ids;
    std::vector<Grid<SpawnAttributes>> Attributes;
    // The GridIndex::Layer of Ids[0]; the main layer is Ids[-BottomLayer].
    int BottomLayer = GridIndex::MainLayer;

    std::vector<Goal> Goals;
    std::vector<SpawnGroup> SpawnGroups;
    // For each column, the items that its spawners bring before they draw from the groups.
    std::vector<std::vector<SpawnItem>> SpawnQueues;
    // How many items of a kind may come in the whole level, and how many may be on the board at once.
    std::vector<MaxCount> MaxLifetimeCounts;
    std::vector<MaxCount> MaxBoardCounts;
    // Effects that aren't listed have as many copies as their templates say.
    std::vector<EffectPrewarmCount> Effects;

    int MainId(int x, int y) const { return Ids[static_cast<std::size_t>(-BottomLayer)][{x, y}]; }
    // A wall outside the board.
    int IdAt(const GridIndex& cell) const;
    const SpawnGroup* FindGroup(int groupId) const;
    // For each spawner the first cell that it fills: the top of a column, or the cell below a separator.
    // Column by column, from top to bottom.
    std::vector<GridIndex> FindSpawnerCells() const;
    // The groups from which the spawner of this cell draws.
    std::vector<const SpawnGroup*> FindGroupsOf(const GridIndex& spawnerCell) const;
    bool HasMaxCountFor(int itemId) const;
    // How many of the five colours can appear.
    int GetUniqueMatchItemCount() const;
    // For each item id, how many items the pool makes before the level starts.
    std::map<int, int> FindRequiredItems() const;

private:
    // Makes goals of the obstacles on the board and in the queues. Throws if a goal asks for more items than
    // the level has.
    void CompleteGoals();
};

} // namespace game
