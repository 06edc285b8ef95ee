/*
 * Tests the growth of jam on boards drawn as text: first through real swipes, then through direct
 * calls with a transaction that stands for an explosion. The expected text shows layer 1, where J
 * is jam and e a cell without it.
 */
#include "mechanics/SpreadingItemController.h"

#include "board/level/LevelInputSystem.h"
#include "testing/TestBoard.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(SpreadingItemController, GrowsWithMoves)
{
    // In the first case the swipe turns RNRRN into NRRRN, and the match in cells 1 to 3 includes
    // the jam in cell 3. In the third case the match doesn't touch the jam in cell 0, but the
    // swiped item comes from there, so cell 1 gets jam and passes it to the whole match.
    const struct {
        const char* name;
        const char* board;
        const char* jam;
        GridIndex swipe;
        const char* after;
    } cases[] = {
        {"into all cells of a match that touches it", "RNRRN\n", "...J.\n", {0, 0}, "eJJJe\n"},
        {"not with other matches",                    "RNRRN\n", "....J\n", {0, 0}, "eeeeJ\n"},
        {"with what comes out of it",                 "RNRRN\n", "J....\n", {0, 0}, "JJJJe\n"},
        {"not where nothing comes of the move",       "RNNRN\n", "J....\n", {0, 0}, "Jeeee\n"},
        {"with special items",                        "rNNNN\n", "J....\n", {0, 0}, "JJeee\n"},
    };
    for (const auto& [name, drawing, jam, swipe, after] : cases) {
        // Names the case in the message of a failed check, as all cases share the same lines.
        SCOPED_TRACE(name);
        TestBoard board({.Board = drawing, .Covers = {jam}});
        board.Run();
        board.Get<LevelInputSystem>().Swipe(swipe, {1, 0});
        board.Run();
        board.Settle();
        EXPECT_EQ(board.Draw(1), after);
    }
}

TEST(SpreadingItemController, ExplosionsCarryItAlong)
{
    TestBoard board({.Board = "NRXN\n", .Covers = {"J...\n"}});
    auto& controller = board.Get<SpreadingItemController>();
    const Transaction& explosion = *board.Cause().transaction;
    // Cell 1 has no jam yet, so this must leave the explosion uninfected.
    controller.TryInfect(explosion, {1, 0});
    EXPECT_FALSE(controller.TrySpreadFromTransaction(explosion, {1, 0}));
    controller.TryInfect(explosion, {0, 0});
    EXPECT_TRUE(controller.TrySpreadFromTransaction(explosion, {1, 0}));
    // The first cell has jam already, and the second lies outside the board.
    EXPECT_FALSE(controller.TrySpreadFromTransaction(explosion, {1, 0}));
    // The board has four columns, 0 to 3, so x = 4 is just beyond its edge.
    EXPECT_FALSE(controller.TrySpreadFromTransaction(explosion, {4, 0}));
    EXPECT_EQ(board.Draw(1), "JJee\n");
}

} // namespace
} // namespace game
