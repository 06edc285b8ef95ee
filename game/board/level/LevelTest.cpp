/*
 * Checks how hits, merges and pops change a small drawn board. Each test draws the board and its
 * covers with one letter for a cell, acts through Level or lets the board settle, and compares the
 * new drawings. Draw() shows the board itself, and Draw(1) and Draw(2) the covers above it. Where
 * the board settles, N fills the gaps, and as whole rows of N are left standing, it takes part in
 * no match.
 */
#include "board/level/Level.h"

#include "board/data/LevelStatusData.h"
#include "board/items/Item.h"
#include "engine/container/SignalBus.h"
#include "testing/TestBoard.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(Level, MatchesHitWhatStandsBesideThem)
{
    const struct {
        const char* name;
        const char* board;
        const char* cover;
        const char* after;
        const char* coverAfter;
    } cases[] = {
        {"boxes",
         "XNX\n"
         "RRR\n"
         "NXN\n", "...\n"
         "...\n"
         "...\n", "NNN\n"
         "NNN\n"
         "NNN\n", "...\n"
         "...\n"
         "...\n"},
        {"a bush, but not what is under it",
         "RRR\n"
         "XNX\n", "...\n"
         "U..\n", "NNN\n"
         "XNN\n", "...\n"
         "...\n"},
    };
    // In the second case the left X is under the bush U: the match takes the bush and leaves that
    // X, while the uncovered X on the right is popped and replaced by N.
    for (const auto& [name, drawing, cover, after, coverAfter] : cases) {
        SCOPED_TRACE(name);
        TestBoard board({.Board = drawing, .Covers = {cover}});
        board.Settle();
        EXPECT_EQ(board.Draw(), after);
        EXPECT_EQ(board.Draw(1), coverAfter);
    }
}

TEST(Level, MergesMakeSpecialItems)
{
    // Five R become one d at the left end of their row. The X is below the second R, not below the
    // d, so its loss shows that a merge hits the neighbours of all its cells.
    TestBoard board({.Board = "NNNNN\n"
                              "RRRRR\n"
                              "NXNNN\n"});
    board.Settle();
    EXPECT_EQ(board.Draw(), "NNNNN\n"
                            "dNNNN\n"
                            "NNNNN\n");
}

TEST(Level, HitsPopWhatIsLeftWithoutHealth)
{
    TestBoard board({.Board = "X\n"});
    Level& level = board.Get<Level>();
    board.At({0, 0}).item->ApplySpawnAttributes({.InitialHealth = 1});
    // No hit reports -1, so this value tells "not called" from "no health left".
    int health = -1;
    board.At({0, 0}).item->AddOnHitCallback(&health, [&](Item&, int left) { health = left; });

    // An item can't be hit during a swap.
    board.Get<LevelData>().GetRef({0, 0}).State = ItemState::Swapping;
    level.Pop({0, 0}, board.Cause());
    EXPECT_EQ(health, -1);

    board.Get<LevelData>().GetRef({0, 0}).State = ItemState::Idle;
    level.Pop({0, 0}, board.Cause());
    EXPECT_EQ(health, 0);
    EXPECT_EQ(board.Draw(), ".\n");
    // Popping an empty cell or none is no error.
    level.Pop({0, 0}, board.Cause());
    level.Pop(GridIndex::Null, board.Cause());
}

TEST(Level, SpecialItemsReachWhatIsUnderAnother)
{
    TestBoard board({.Board = "XX\n", .Covers = {"rN\n"}});
    int popped = 0;
    // The first cell counts two pops, the r and the X under it. The second counts one, because N
    // shields its X, which stays on the board.
    for (int x = 0; x < 2; ++x)
        board.Get<Level>().PopBySpecialItem({x, 0}, board.Cause(), [&](const ItemData&) { ++popped; });
    EXPECT_EQ(board.Draw(), ".X\n");
    EXPECT_EQ(popped, 3);
}

TEST(Level, PopsAllThatBlocksACell)
{
    // One call for each cell takes off both U on the right, but on the left only the upper one, as
    // M stays. The R below are no blockers and are left alone.
    TestBoard board({
        .Board = "RR\n", .Covers = {"MU\n", "UU\n"}
    });
    for (int x = 0; x < 2; ++x)
        board.Get<Level>().PopAllMatchBlockers({x, 0}, board.Cause());
    // A mushroom can't be broken.
    EXPECT_EQ(board.Draw(2), "..\n");
    EXPECT_EQ(board.Draw(1), "M.\n");
    EXPECT_EQ(board.Draw(0), "RR\n");
}

class Watcher {
public:
    void OnWon() { ++Wins; }
    void OnCollected(const ItemCollectedSignal& signal) { IsCompleted = signal.IsCompleted; }

    // Joins the letters in the order of the reports, so that one comparison checks both their
    // number and their items.
    void OnReport(const GameplayLiveopsEventSignal& report) { Reports += ToLetter(report.ItemId); }

    int Wins = 0;
    std::string Reports;
    bool IsCompleted = false;
};

TEST(Level, TheLastGoalItemWinsOnce)
{
    TestBoard board({.Board = "XXXX\n", .Goals = "box 3"});
    Watcher watcher;
    // OnWon has no parameter to deduce the signal from, so it is named here.
    board.Bus().Subscribe<LevelWonSignal>(&watcher, &Watcher::OnWon);
    board.Bus().Subscribe(&watcher, &Watcher::OnCollected);
    board.Bus().Subscribe(&watcher, &Watcher::OnReport);
    for (int x = 0; x < 4; ++x) {
        // Checked before the pop: at x = 3 three boxes are gone and the goal is met. The fourth
        // box is still reported, but doesn't win again.
        EXPECT_EQ(watcher.Wins, x >= 3);
        EXPECT_EQ(watcher.IsCompleted, x >= 3);
        board.Get<Level>().Pop({x, 0}, board.Cause());
    }
    EXPECT_EQ(watcher.Wins, 1);
    EXPECT_EQ(watcher.Reports, "XXXX");
    EXPECT_EQ(board.Get<LevelStatusData>().State(), LevelState::Won);
}

} // namespace
} // namespace game
