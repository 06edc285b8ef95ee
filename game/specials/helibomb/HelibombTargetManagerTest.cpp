/*
 * Checks on small drawn boards which items helibombs choose, one after another. Nothing pops in
 * these tests: a request only leaves a claim, and it is the claims that make the next helibomb
 * choose something else. Tests that need a fresh start therefore release the claims by number. The
 * last test fires the signal for gained value and looks in HelibombClaims, because a redirected
 * flight shows only there.
 */
#include "specials/helibomb/HelibombTargetManager.h"

#include "board/data/ItemId.h"
#include "board/data/LevelPlacementData.h"
#include "board/items/Item.h"
#include "engine/container/SignalBus.h"
#include "engine/scene/Transform.h"
#include "specials/helibomb/HelibombClaims.h"
#include "testing/TestBoard.h"
#include "testing/TestItem.h"

#include <gtest/gtest.h>

namespace game {
namespace {

// Targets of helibombs that take off one after another.
std::string FindTargets(TestBoard& board, int count)
{
    std::string targets;
    // Each helibomb needs a number of its own, since claims are kept by number.
    for (int id = 1000; id < 1000 + count; ++id) {
        const Item* const target = board.Get<HelibombTargetManager>().RequestTarget({.HelibombId = id});
        targets += target != nullptr ? ToLetter(target->Id()) : '-';
    }
    return targets;
}

TEST(HelibombTargetManager, SendsHelibombsWhereTheyDoMost)
{
    const struct {
        const char* name;
        const char* board;
        const char* cover;
        const char* goals;
        // One letter for each helibomb in the order of the requests, with '-' where nothing is
        // left to hit. "RRXB-" sends five helibombs to a board of four items.
        const char* targets;
    } cases[] = {
        {"obstacles before pieces, each once", "RXX",  "...",      "gnome 1, box 0",     "XXR-" },
        {"goals before all else",              "RXRB", "....",     "match_red 2, box 0", "RRXB-"},
        {"special items last",                 "rRX",  "...",      "gnome 1, box 0",     "XRr-" },
        {"what lies on top comes first",       "RB",   "X.",       "match_red 1, box 0", "XRB-" },
        {"a mushroom's way to the ground",
         "MB\n"
         "RB\n",                                       "..\n..\n", "mushroom 1",         "RBBM" },
    };
    for (const auto& [name, drawing, cover, goals, targets] : cases) {
        SCOPED_TRACE(name);
        TestBoard board({.Board = drawing, .Covers = {cover}, .Goals = goals});
        // The length of the expected text decides how many helibombs take off.
        EXPECT_EQ(FindTargets(board, static_cast<int>(std::string_view(targets).size())), targets);
    }
}

TEST(HelibombTargetManager, LeavesAloneWhatHasNoOpenSideAndWhatLiesUnderIt)
{
    TestBoard board({.Board = "RRY", .Covers = {"CC."}, .Goals = "match_red 2, candy_stick 0"});
    // Index 1 in the third place is the layer of the covers, above the pieces.
    dynamic_cast<TestHiderItem&>(*board.At({0, 0, 1}).item).HasOpenSide = false;
    auto& manager = board.Get<HelibombTargetManager>();
    // The first cover is closed, and the red piece under it is out of reach although it is a goal,
    // so only the second cover is left to go before the piece without a cover.
    EXPECT_EQ(manager.RequestTarget({.HelibombId = 1000}), board.At({1, 0, 1}).item);
    // With both covers closed, the uncovered piece is the only choice, even though it serves no
    // goal.
    dynamic_cast<TestHiderItem&>(*board.At({1, 0, 1}).item).HasOpenSide = false;
    EXPECT_EQ(manager.RequestTarget({.HelibombId = 1001}), board.At({2, 0}).item);
}

TEST(HelibombTargetManager, PrefersWhatIsFarAway)
{
    TestBoard board({.Board = "XRBRBRBRX"});
    const auto& placement = board.Get<LevelPlacementData>();
    // Starts at one end and then at the other. The boxes at both ends are alike, so only the
    // distance can decide, and 8 - start is the opposite end.
    for (const int start : {0, 8}) {
        const Item* const target = board.Get<HelibombTargetManager>().RequestTarget(
            {.HelibombId = 1000, .Position = placement.GetGridIndexPosition({start, 0})});
        EXPECT_EQ(target, board.At({8 - start, 0}).item);
        // Gives the claim back, so that the second round begins with no claims.
        board.Get<HelibombClaims>().RemoveAll(1000);
    }
}

TEST(HelibombTargetManager, FindsTheBestPlaceForABlast)
{
    TestBoard board({.Board = "XBRBRBRBR\n"
                              "BRBRBRBXB\n"
                              "RBRBRBXBX\n"
                              "BRBRBRBXB\n"
                              "RXRBRBRBR\n"
                              "BXBRBRBRB\n"
                              "RXRBRBRBX\n",
                     .Goals = "match_red 1, box 0"});
    auto& manager = board.Get<HelibombTargetManager>();
    const auto request = [&](HelibombType type, int id) {
        return manager.RequestLanding({.Type = type, .HelibombId = id}).Cell;
    };
    // Several squares of five by five contain the same boxes, and which of them is chosen is open,
    // so a cell up to two steps away in both directions passes.
    const auto isInReachOf = [](const GridIndex& a, const GridIndex& b) {
        return std::abs(a.X - b.X) <= 2 && std::abs(a.Y - b.Y) <= 2;
    };
    // The cross is the middle of the boxes at (7, 1), (6, 2), (8, 2) and (7, 3), the column that
    // of the boxes at (1, 4), (1, 5) and (1, 6). The first group has four boxes and the second
    // three, which sets the order.
    const GridIndex cross{7, 2}, column{1, 5};
    EXPECT_TRUE(isInReachOf(request(HelibombType::TNTCombo, 1000), cross));
    // The second helibomb leaves the cross to the first one, which still gets it when it asks again.
    EXPECT_TRUE(isInReachOf(request(HelibombType::TNTCombo, 1001), column));
    EXPECT_TRUE(isInReachOf(request(HelibombType::TNTCombo, 1000), cross));

    // All boxes have to be unclaimed again before the rocket is tried.
    board.Get<HelibombClaims>().RemoveAll(1000);
    board.Get<HelibombClaims>().RemoveAll(1001);
    // Row 2 holds two boxes and column 1 three, so a rocket at their crossing hits five at once.
    EXPECT_EQ(request(HelibombType::RocketCombo, 1002), (GridIndex{1, 2}));
}

TEST(HelibombTargetManager, FlightsTurnToWhatHasBecomeWorthMore)
{
    TestBoard board({.Board = "RRX", .Goals = "match_red 2, box 0"});
    auto& manager = board.Get<HelibombTargetManager>();
    Item* const box = board.At({2, 0}).item;
    const auto gain = [&] { board.Bus().Fire(ItemGainedHelibombValueSignal{.GainingItem = *box}); };
    // No helibomb is flying yet, so there is no claim that could move to the box.
    gain();
    EXPECT_EQ(board.Get<HelibombClaims>().Count(*box), 0);

    // Both choose a red piece, because goals come first. The redirection compares values alone,
    // which is how the box can win a flight afterwards.
    manager.RequestTarget({.HelibombId = 1000});
    manager.RequestTarget({.HelibombId = 1001});
    gain();
    // One helibomb is enough for the box.
    gain();
    // The second signal finds the box with as many claims as it has health and leaves the other
    // flight where it is.
    EXPECT_EQ(board.Get<HelibombClaims>().Count(*box), 1);
    EXPECT_EQ(board.Get<HelibombClaims>().GetTarget(1000), box);
}

} // namespace
} // namespace game
