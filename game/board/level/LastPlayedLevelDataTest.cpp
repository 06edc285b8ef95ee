/*
 * Checks the bookkeeping of a try through its public methods: splitting combinations, counting
 * what is on the board, what survives Clear(), and the try counts and report names. The tests work
 * without a board; the one on tries also needs preferences from a container.
 */
#include "board/level/LastPlayedLevelData.h"

#include "app/persistence/Prefs.h"
#include "board/data/ItemId.h"
#include "engine/container/Container.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(LastPlayedLevelData, CombinationsCountAsTheirParts)
{
    LastPlayedLevelData data;
    data.ItemPopped(ItemId::TNTRocket);
    EXPECT_EQ(data.PoppedItemCount[ItemId::Rocket], 3);
    EXPECT_EQ(data.PoppedItemCount[ItemId::TNT], 1);
}

TEST(LastPlayedLevelData, KnowsHowManyAreOnTheBoard)
{
    LastPlayedLevelData data;
    for (const int id : {ItemId::TNT, ItemId::Rocket, ItemId::Rocket})
        data.ItemSpawned(id);
    // One of the two rockets leaves, so 1 remains on the board while the total stays at 2.
    data.ItemLeftBoard(ItemId::Rocket);
    EXPECT_EQ(data.TotalInBoardCounts[ItemId::Rocket], 1);
    EXPECT_EQ(data.TotalSpawnedItemCount[ItemId::Rocket], 2);

    // Items from before Clear() don't count.
    data.Clear();
    // The TNT was spawned before Clear() and has no entry any more. It must be ignored rather than
    // counted down to -1.
    data.ItemLeftBoard(ItemId::TNT);
    EXPECT_EQ(data.TotalInBoardCounts[ItemId::TNT], 0);
}

TEST(LastPlayedLevelData, ANewTryKeepsTheLevelsName)
{
    LastPlayedLevelData data;
    data.LevelName = "level_00007";
    data.CurrentBetMultiplier = 3;
    // A cascade that is still pending when the try ends must not slip into the next one, so
    // AutoMatchesEnded() finds nothing to file.
    data.AutoMatched();
    data.Clear();
    data.AutoMatchesEnded();
    EXPECT_EQ(data.LevelName, "level_00007");
    EXPECT_EQ(data.CurrentBetMultiplier, 1);
    EXPECT_TRUE(data.AutoMatchComboDepthCounts.empty());
}

TEST(LastPlayedLevelData, CountsTriesAndReports)
{
    Container container;
    auto& prefs = container.Add<UserPrefs>();
    container.Open();
    LastPlayedLevelData data;
    data.LevelStarted(7, prefs);
    data.Clear();
    // The second start reads the 1 that the first one stored and makes it 2.
    data.LevelStarted(7, prefs);
    EXPECT_EQ(data.LevelTryCount, 2);
    // Each level has its own key, so starting level 7 leaves level 8 at 0.
    EXPECT_EQ(LastPlayedLevelData::GetTryCount(8, prefs), 0);

    data.PreLevelBoosters = {ItemId::TNT};
    // Two uses add up to 2, whereas the booster chosen before the level counts as 1.
    data.InGameBoosterUsed(ItemId::Hammer);
    data.InGameBoosterUsed(ItemId::Hammer);
    EXPECT_EQ(data.GetUsedBoosters(), (LastPlayedLevelData::NamedCounts{
                                          {"tnt", 1},
                                          {"but", 2}
    }));
    data.Goals = {
        {.ItemGoalId = ItemId::Box1, .Amount = 12, .CollectedAmount = 5}
    };
    // 12 wanted less 5 collected leaves 7.
    EXPECT_EQ(data.GetGoalDataForAnalytics().Remaining, (LastPlayedLevelData::NamedCounts{
                                                            {"box_31", 7}
    }));
}

} // namespace
} // namespace game
