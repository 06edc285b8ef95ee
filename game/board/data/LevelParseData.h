#pragma once

#include "board/data/Goal.h"
#include "board/data/Grid.h"
#include "board/data/SpawnAttributes.h"
#include "engine/assets/AssetType.h"

#include <map>
#include <optional>
#include <string>
#include <vector>

namespace game {

using namespace engine;

// Kinds of items that spawners and the first board draw from, each as likely as the others.
struct SpawnGroup {
    // Group1 to Group5 of ItemId.
    int GroupId;
    std::vector<SpawnItem> Items;
    // Among the groups of one spawner.
    float Weight = 0;
    // The first cells of the spawners that it feeds. Without any it feeds those that no group names.
    std::vector<GridIndex> TargetCells;
};

struct MaxCount {
    int ItemId;
    int Amount;
};

// How many copies of an effect a level wants ready when it starts.
struct EffectPrewarmCount {
    std::string EffectName;
    int Count;
};

// A level as its file describes it. content/levels.md tells how such a file is made.
struct LevelParseData {
    // Throws what is wrong with the file, with the place.
    explicit LevelParseData(const AssetFile& file);

    // That of the file, unless the level says otherwise.
    std::string LevelName;
    int MoveCount = 0;
    // Charge points that fill the enhanced mode's meter.
    int RequiredPointsForEnhanced = 0;

    int Width = 0;
    int Height = 0;
    // By layer, from the back to the front.
    std::vector<Grid<int>> Ids;
    std::vector<Grid<SpawnAttributes>> Attributes;
    // The number that the first of them has in a GridIndex. The main layer has the board's shape.
    int BottomLayer = GridIndex::MainLayer;

    std::vector<Goal> Goals;
    std::vector<SpawnGroup> SpawnGroups;
    // By column, what its spawners bring before anything is drawn.
    std::vector<std::vector<SpawnItem>> SpawnQueues;
    // At most so many come in the whole level, or stand on the board at once.
    std::vector<MaxCount> MaxLifetimeCounts;
    std::vector<MaxCount> MaxBoardCounts;
    // None where the file leaves it to the items.
    std::optional<std::vector<EffectPrewarmCount>> Effects;

    int MainId(int x, int y) const { return Ids[static_cast<std::size_t>(-BottomLayer)][{x, y}]; }
    // A wall outside the board.
    int IdAt(const GridIndex& cell) const;
    const SpawnGroup* FindGroup(int groupId) const;
    bool HasMaxCountFor(int itemId) const;
    // How many of the five colours can appear.
    int GetUniqueMatchItemCount() const;
    // By kind, how many items the level should have at hand.
    std::map<int, int> FindRequiredItems() const;

private:
    void CompleteGoals();
};

} // namespace game
