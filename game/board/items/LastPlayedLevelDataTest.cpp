/*
 * Checks that popping a combination updates the counts of its parts, and that Clear keeps the
 * level's name while it resets the bet multiplier and pending cascades.
 */
#include "board/items/LastPlayedLevelData.h"

#include "board/data/ItemId.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(LastPlayedLevelData, CombinationsCountAsTheirParts)
{
    LastPlayedLevelData data;
    for (const int id : {ItemId::TNT, ItemId::Rocket, ItemId::Rocket, ItemId::Red})
        data.ItemSpawned(id);

    // Two rockets and one TNT are on the board. The combination takes one of each, leaving 1 and
    // 0, though it counts as three popped rockets.
    data.ItemPopped(ItemId::TNTRocket);
    EXPECT_EQ(data.PoppedItemCount[ItemId::Rocket], 3);
    EXPECT_EQ(data.PoppedItemCount[ItemId::TNT], 1);
    EXPECT_EQ(data.TotalInBoardCounts[ItemId::Rocket], 1);
    EXPECT_EQ(data.TotalInBoardCounts[ItemId::TNT], 0);
    EXPECT_EQ(data.TotalSpawnedItemCount[ItemId::Rocket], 2);

    // More can pop than ever were on the board: a discoball makes its own.
    data.ItemPopped(ItemId::DiscoballDiscoball);
    EXPECT_EQ(data.TotalInBoardCounts[ItemId::Discoball], 0);
}

TEST(LastPlayedLevelData, ANewTryKeepsTheLevelsName)
{
    LastPlayedLevelData data;
    data.LevelName = "level_00007";
    data.CurrentBetMultiplier = 3;
    data.AutoMatched();
    data.Clear();
    // Without the reset in Clear, the cascade reported above would be entered here at depth 1.
    data.AutoMatchesEnded();
    EXPECT_EQ(data.LevelName, "level_00007");
    EXPECT_EQ(data.CurrentBetMultiplier, 1);
    EXPECT_TRUE(data.AutoMatchComboDepthCounts.empty());
}

} // namespace
} // namespace game
