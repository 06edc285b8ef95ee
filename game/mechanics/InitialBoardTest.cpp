/*
 * Checks the first board and the lottery behind it on small boards written as letters. Since the
 * items are random, the tests repeat their draws, with different seeds or in a loop, and check
 * rules that hold for every outcome instead of exact boards.
 */
#include "mechanics/InitialBoard.h"
#include "board/data/ItemId.h"
#include "board/data/LevelData.h"
#include "board/level/LastPlayedLevelData.h"
#include "mechanics/MatchController.h"
#include "mechanics/PossibleMatchController.h"
#include "mechanics/PossibleMatchData.h"
#include "mechanics/SpawnLottery.h"
#include "testing/TestBoard.h"

#include <algorithm>
#include <array>
#include <gtest/gtest.h>

namespace game {
namespace {

TEST(InitialBoard, BeginsWithAMoveAndWithoutAMatch)
{
    const struct {
        const char* name;
        const char* board;
        const char* colors;
    } cases[] = {
        {"five colours",
         "????????\n"
         "????????\n"
         "????????\n"
         "????????\n", "RYWBG"},
        {"two colours",
         "???\n"
         "???\n"
         "???\n",      "RY"   },
        {"hardly room for a move",
         "##?##\n"
         "?XX??\n"
         "???##\n",    "RYWB" },
        {"beside what covers several cells",
         "I%I%?\n"
         "%%%%?\n"
         "???I%\n"
         "??#%%\n",    "RYWB" },
        {"the level places items that match",
         "RR?RR\n"
         "?????\n"
         "R?R??\n",    "RYW"  },
    };
    // The last case shows why placed items matter: in "RR?RR" a red item in the gap would make a
    // row of five, so the draw has to settle on another colour there.
    for (const auto& [name, drawing, colors] : cases)
        for (int seed = 0; seed < 10; ++seed) {
            SCOPED_TRACE(std::string(name) + ", seed " + std::to_string(seed));
            TestBoard board({.Board = drawing, .Groups = {colors}, .Seed = seed});
            SCOPED_TRACE(board.Draw());

            board.Get<LevelMatchData>().Initialize();
            EXPECT_TRUE(board.Get<MatchController>().FindAll(MatchController::Growing::Ignored).empty());
            board.Get<PossibleMatchController>().FindAll();
            EXPECT_TRUE(board.Get<PossibleMatchData>().HasMoveWorthPlaying());

            // Only '?' and '%' may come back as something else; whatever the level places has to
            // be unchanged.
            const std::string items = board.Draw();
            for (std::size_t i = 0; i < items.size(); ++i)
                EXPECT_TRUE(drawing[i] == items[i] || drawing[i] == '?' || drawing[i] == '%');
        }
}

TEST(InitialBoard, KeepsToTheLevelsLimits)
{
    // The goal lets three gnomes come in the whole level.
    TestBoard board({.Board = "?????\n"
                              "?????\n",
                     .Groups = {"RYWBN"},
                     .Goals = "gnome 3"});
    // Each round clears the lower row except for its gnomes, so new items keep coming while no
    // gnome is lost. The final count of exactly 3 shows that the limit is also reached, not just
    // kept.
    for (int i = 0; i < 30; ++i) {
        const std::string items = board.Draw();
        EXPECT_LE(std::ranges::count(items, 'N'), 3);
        for (int x = 0; x < 5; ++x)
            if (board.At({x, 1}).Id != FromLetter('N'))
                board.Remove({x, 1});
        board.Settle();
    }
    EXPECT_EQ(std::ranges::count(board.Draw(), 'N'), 3);
}

TEST(InitialBoard, KeepsToTheLimitsOfColors)
{
    TestBoard board({.Board = "??????\n"
                              "??????\n"
                              "??????\n",
                     .Groups = {"RYWR"}});
    // A copy, so the lottery has to be initialized again to learn of the limit. The 18 cells and
    // the group that lists red twice leave ample room for more than 4 reds.
    LevelParseData level = board.Data();
    level.MaxLifetimeCounts = {
        {ItemId::Red, 4}
    };
    board.Get<SpawnLottery>().Initialize(level);
    for (int i = 0; i < 20; ++i) {
        // Draw starts counting from the items spawned so far, so those of earlier boards would use
        // up the limit.
        board.Get<LastPlayedLevelData>().Clear();
        const auto& drawn = board.Get<InitialBoard>().Draw(level);
        EXPECT_LE(
            std::ranges::count(drawn, ItemId::Red, [](const auto& decision) { return decision.Item.ItemId; }),
            4);
    }
}

TEST(SpawnLottery, TakesUsualItemsWhereASpawnerHasNothingElseLeft)
{
    // The three gnomes on the board already meet the goal, so the second group, which has nothing
    // but gnomes, can't give one within the limit.
    TestBoard board({
        .Board = "NNN\n", .Groups = {"RYW", "N"},
             .Goals = "gnome 3"
    });
    constexpr std::array onlyGnomes{ItemId::Group1 + 1};
    for (int i = 0; i < 20; ++i)
        EXPECT_TRUE(ItemId::IsMatchItem(board.Get<SpawnLottery>().Draw(onlyGnomes).ItemId));

    // A group that only fills the first board may have boxes, which would never come to rest.
    LevelParseData level = board.Data();
    level.SpawnGroups[0].Items = {
        {ItemId::Box1, {}}
    };
    // Now the first group has no usual item to offer either, and the gnome comes in spite of its
    // limit.
    board.Get<SpawnLottery>().Initialize(level);
    EXPECT_EQ(board.Get<SpawnLottery>().Draw(onlyGnomes).ItemId, ItemId::Gnome);
}

} // namespace
} // namespace game
