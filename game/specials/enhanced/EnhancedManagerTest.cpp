/*
 * Plays small drawn boards through the enhanced mode, from filling the meter to spending the
 * charge. A test draws a board, fills the meter directly or by making special items, then runs the
 * board until the manager reaches the expected phase. It checks what follows for the items, their
 * covers, the input lock and the points still required.
 */
#include "specials/enhanced/EnhancedManager.h"

#include "board/data/ItemId.h"
#include "board/level/Level.h"
#include "board/level/LevelInputSystem.h"
#include "board/level/LevelSignals.h"
#include "engine/container/SignalBus.h"
#include "specials/SpecialItem.h"
#include "testing/TestBoard.h"

#include <gtest/gtest.h>

namespace game {
namespace {

// A board with real special items and its manager. The board has to be declared before the
// manager, because members are initialized in that order and the manager is fetched from the
// board.
struct ChargedBoard {
    TestBoard board;
    EnhancedManager& manager = board.Get<EnhancedManager>();

    explicit ChargedBoard(const DrawnLevel& level) : board(level, TestBoard::SpecialItems::Real)
    {
        board.FindMoves();
    }

    // The cast is to a reference, so a cell whose item is not a special one throws std::bad_cast
    // instead of giving null.
    SpecialItem& At(const GridIndex& cell) { return dynamic_cast<SpecialItem&>(*board.At(cell).item); }
    void Make(const GridIndex& cell, int itemId)
    {
        board.Get<Level>().ReplaceItem(board.At(cell), itemId, SpawnSource::Merge);
    }
    void RunUntil(EnhancedPhase phase)
    {
        // The limit of 300 runs turns a phase that never comes into a failure rather than an
        // endless loop.
        for (int i = 0; i < 300 && manager.Phase() != phase; ++i)
            board.Run();
        // A failed ASSERT only leaves this method; the test that called it goes on with its next
        // line.
        ASSERT_EQ(manager.Phase(), phase);
    }
};

TEST(EnhancedManager, ChargesSpecialItemsForOneMove)
{
    ChargedBoard it({.Board = "NNrNtNN\n", .Groups = {"N"}});
    it.manager.Fill(it.manager.RequiredPoints());
    EXPECT_TRUE(it.manager.IsReady());
    EXPECT_TRUE(it.board.Get<LevelInputSystem>().IsLocked());
    it.RunUntil(EnhancedPhase::Zapped);
    EXPECT_FALSE(it.board.Get<LevelInputSystem>().IsLocked());
    EXPECT_TRUE(it.At({2, 0}).IsEnhanced());
    EXPECT_TRUE(it.At({4, 0}).HasEnhancedZappedEffect());
    // New items are enhanced, too.
    it.Make({6, 0}, ItemId::TNT);
    EXPECT_TRUE(it.At({6, 0}).IsEnhanced());

    it.board.Run(5);
    it.board.Get<LevelInputSystem>().Tap({6, 0});
    it.board.Run();
    EXPECT_TRUE(it.manager.IsActive());
    // The tap has already emptied the meter while the mode is still active; it stays active until
    // the board has settled.
    EXPECT_EQ(it.manager.FillRatio(), 0);
    it.board.Settle();
    EXPECT_FALSE(it.manager.IsActive());
}

TEST(EnhancedManager, IsFilledByWhatMatchesMake)
{
    ChargedBoard it({.Board = "NNNNNNN\n"});
    const int all = it.manager.RequiredPoints();
    it.Make({0, 0}, ItemId::Discoball);
    it.Make({2, 0}, ItemId::Helibomb);
    // The two items made by merging bring 25 points together.
    EXPECT_EQ(it.manager.RequiredPoints(), all - 25);
    // A TNT that comes from a discoball adds nothing, so the required points stay where they were.
    it.board.Get<Level>().ReplaceItem(it.board.At({4, 0}), ItemId::TNT, SpawnSource::Discoball);
    EXPECT_EQ(it.manager.RequiredPoints(), all - 25);
}

TEST(EnhancedManager, WaitsForNoClipThatForgetsTheCharge)
{
    // The clips of the test items have no "charge" event.
    ChargedBoard it({.Board = "NNNNN\n"});
    it.Make({2, 0}, ItemId::Rocket);
    it.manager.Fill(it.manager.RequiredPoints());
    it.RunUntil(EnhancedPhase::Zapped);
    EXPECT_FALSE(it.board.Get<LevelInputSystem>().IsLocked());
}

TEST(EnhancedManager, UncoversTheSpecialItemThatHasFilledTheMeter)
{
    ChargedBoard it({.Board = "NrNNN\n", .Covers = {".U.U.\n"}});
    // One point short, so that the rocket made next is what fills the meter.
    it.manager.Fill(it.manager.RequiredPoints() - 1);
    it.Make({3, 0}, ItemId::Rocket);
    it.board.Bus().Fire(BoardSettledSignal{});
    it.RunUntil(EnhancedPhase::Zapped);
    it.board.Settle();
    // Both special items were covered, in columns 1 and 3. Only the cover over the new rocket in
    // column 3 is gone.
    EXPECT_EQ(it.board.Draw(1), ".U...\n");
}

TEST(EnhancedManager, WaitsForASpecialItemAndUncoversIt)
{
    ChargedBoard it({.Board = "NNNrN\n", .Covers = {"...U.\n"}});
    it.manager.Fill(it.manager.RequiredPoints());
    it.RunUntil(EnhancedPhase::Zapped);
    it.board.Settle();
    EXPECT_EQ(it.board.Draw(1), ".....\n");
    EXPECT_TRUE(it.At({3, 0}).HasEnhancedZappedEffect());

    // Without any special item the full meter stays in its phase, and the player isn't locked out
    // meanwhile.
    ChargedBoard empty({.Board = "NNNNN\n"});
    empty.manager.Fill(empty.manager.RequiredPoints());
    empty.board.Run(60);
    EXPECT_EQ(empty.manager.Phase(), EnhancedPhase::Full);
    EXPECT_FALSE(empty.board.Get<LevelInputSystem>().IsLocked());
}

} // namespace
} // namespace game
