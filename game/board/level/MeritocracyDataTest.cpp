/*
 * Checks the meter with a small money table of its own: first a level where only goals pay, then a
 * chain that is long enough to hold money back.
 */
#include "board/level/MeritocracyData.h"

#include "board/data/ItemId.h"
#include "board/level/LevelTry.h"
#include "board/level/RemainingMoveMeritocracyData.h"
#include "mechanics/MatchInfo.h"
#include "testing/TestBoard.h"

#include <gtest/gtest.h>

namespace game {
namespace {

struct Player {
    // Must stand before the meter, which is fetched from it.
    TestBoard board;
    MeritocracyData& meter = board.Get<MeritocracyData>();

    explicit Player(int levelNo, std::string_view colors = "RYWB")
        : board({.Board = "??\n", .Groups = {colors}})
    {
        board.Get<RemainingMoveMeritocracyData>() = {
            .Goals = 240, .FirstGoals = {1030, 1010},
                 .Values = {0,    12  }
        };
        // Comes after the table is filled, because Initialize reads the goals from it.
        meter.Initialize(board.Data(), {.LevelNo = levelNo});
    }
};

TEST(MeritocracyData, OnlyGoalsPayInTheFirstLevels)
{
    Player player(2);
    EXPECT_EQ(player.meter.CurrentTotalGoalPoints(), 1010);
    player.meter.GiveMatchDepthPoint(ItemId::Discoball);
    player.meter.GiveEnhancedActivationPoint();
    EXPECT_EQ(player.meter.Value(), 0);
    player.meter.GiveGoalPoint(50);
    EXPECT_EQ(player.meter.Value(), 50);
    // In a later level, five moves would pay 12, the last entry of the table.
    EXPECT_EQ(player.meter.CalculateRemainingMovePoint(5), 0);
}

TEST(MeritocracyData, LongChainsAreBankedWhenTheyEnd)
{
    Player player(5, "RYW");
    player.meter.GiveMatchDepthPoint(ItemId::Rocket);
    EXPECT_EQ(player.meter.Value(), 0.75f * 3);
    for (int i = 0; i < 5; ++i)
        player.meter.GiveMatchDepthPoint(MatchInfo::Pop);
    // One rocket for 3 and five pops for 1 make 8 in six steps, all banked at once.
    EXPECT_EQ(player.meter.Value(), 0.75f * 8);
    // The seventh step brings a bonus.
    player.meter.GiveMatchDepthPoint(MatchInfo::Pop);
    EXPECT_EQ(player.meter.Value(), 0.75f * 8);
    player.meter.EndMatchDepth();
    // The seventh step has added 1 + 30 to the 8. Multiples of 0.25 are exact in a float, so the
    // sums can be compared directly.
    EXPECT_EQ(player.meter.Value(), 0.75f * 39);
}

} // namespace
} // namespace game
