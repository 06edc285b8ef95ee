/*
 * Checks which moves are hinted and when, on small boards drawn as text. Each test lets TestBoard
 * find the moves and run for a number of frames, then reads the hint off the sorting layer of the
 * items. Delays of 60 and 180 frames stand for the 1 s and 3 s of HintSystem, and 300 for the 5 s
 * between hints.
 */
#include "mechanics/HintSystem.h"

#include "board/data/LevelStatusData.h"
#include "board/items/Item.h"
#include "board/items/VisualRoot.h"
#include "board/level/Level.h"
#include "board/level/LevelInputSystem.h"
#include "board/level/LevelSignals.h"
#include "board/sorting/VisualParent.h"
#include "engine/container/SignalBus.h"
#include "specials/enhanced/EnhancedManager.h"
#include "testing/TestBoard.h"

#include <gtest/gtest.h>

namespace game {
namespace {

// The board with only the items that the hint shows now.
std::string DrawHint(TestBoard& board)
{
    std::string drawing = board.Draw();
    // Includes the line break, so that an index splits into column and row: on a board of four
    // columns the width is 5, and index 7 is column 2 of row 1. The drawing needs at least one
    // line break, or the width would be 0.
    const std::size_t width = drawing.find('\n') + 1;
    for (std::size_t i = 0; i < drawing.size(); ++i) {
        if (drawing[i] == '\n')
            continue;
        const ItemData& itemData = board.At({static_cast<int>(i % width), static_cast<int>(i / width)});
        // HintAnimationTransaction moves its items to this layer and resets them at the end, so
        // the layer tells what is being hinted.
        if (!itemData.IsItem() || itemData.item->visualParent().Layer() != SortingLayer::GroundParticles)
            drawing[i] = '.';
    }
    return drawing;
}

TEST(HintSystem, ShowsTheBestMoveFirst)
{
    // The delay is in frames and ends at the first hint. In the third case the Y at (2, 3) can
    // move up and complete a row of four, so the plain matches drop out and the same hint comes
    // twice.
    const struct {
        const char* name;
        const char* board;
        int delay;
        const char* first;
        const char* second;
    } cases[] = {
        {"the only one comes soon",                                      "RNRR\n", 60,  "R.RR\n", "R.RR\n"},
        {"plain ones in turn, from below",
         "RNRR\n"
         "NNNN\n"
         "YYNY\n",                                                                 180,
         "....\n"
         "....\n"
         "YY.Y\n",                                                                                "R.RR\n"
         "....\n"
         "....\n"                                                                       },
        {"what makes something leaves out the rest",
         "RNRR\n"
         "NNNN\n"
         "YYNY\n"
         "NNYN\n",                                                                 180,
         "....\n"
         "....\n"
         "YY.Y\n"
         "..Y.\n",                                                                                "....\n"
         "....\n"
         "YY.Y\n"
         "..Y.\n"                                                                       },
        {"a combination before all else, and no special item by itself",
         "rtNN\n"
         "NNNN\n"
         "YYNY\n"
         "NNYN\n",                                                                 180,
         "rt..\n"
         "....\n"
         "....\n"
         "....\n",                                                                                "....\n"
         "....\n"
         "YY.Y\n"
         "..Y.\n"                                                                       },
    };
    for (const auto& [name, drawing, delay, first, second] : cases) {
        SCOPED_TRACE(name);
        TestBoard board({.Board = drawing});
        board.FindMoves();
        // Looks 10 frames before the hint is due and 10 frames after, so a start that is somewhat
        // early or late doesn't matter.
        board.Run(delay - 10);
        EXPECT_EQ(DrawHint(board).find_first_not_of(".\n"), std::string::npos);
        board.Run(20);
        EXPECT_EQ(DrawHint(board), first);
        // The second hint is due 300 frames after the first, so it has begun about 10 frames ago.
        board.Run(300);
        EXPECT_EQ(DrawHint(board), second);
    }
}

TEST(HintSystem, ChargedSpecialItemsAreOnlyCombined)
{
    for (const bool isCharged : {false, true}) {
        TestBoard board({.Board = "RNRR\n"
                                  "NNNN\n"
                                  "rNNN\n"});
        auto& enhanced = board.Get<EnhancedManager>();
        // Charged before the moves are found in one round, and during the hint in the other.
        if (isCharged)
            enhanced.Fill(enhanced.RequiredPoints());
        board.FindMoves();
        // The plain match is the only move that counts, so its hint starts at 60 and would be
        // repeated at 360; 240 lies between.
        board.Run(240);
        EXPECT_EQ(DrawHint(board).starts_with("R.RR"), !isCharged);
        // Also if a gift charges them while the player hesitates.
        if (!isCharged)
            enhanced.Fill(enhanced.RequiredPoints());
        // Longer than the 300 frames between two hints, so a repetition would show.
        board.Run(400);
        EXPECT_FALSE(DrawHint(board).starts_with("R.RR"));
    }
}

TEST(HintSystem, ShowsNothingToAPlayerWithoutMoves)
{
    TestBoard board({.Board = "RNRR\n", .Moves = 1});
    board.Get<LevelStatusData>().SpendMove();
    board.FindMoves();
    // The only move on the board would be hinted after 60 frames.
    board.Run(90);
    EXPECT_EQ(DrawHint(board), "....\n");
}

TEST(HintSystem, ATouchBeforeTheFirstHintDoesntPutItOff)
{
    TestBoard board({.Board = "RNRR\n"});
    board.FindMoves();
    board.Run(40);
    board.Get<HintSystem>().Cancel();
    // 70 frames in all, but just 30 since the touch: if the touch had restarted the wait, the hint
    // would come at 100.
    board.Run(30);
    EXPECT_EQ(DrawHint(board), "R.RR\n");
}

TEST(HintSystem, WaitsOnWhileAPopupCoversTheBoard)
{
    TestBoard board({.Board = "RNRR\n"});
    board.FindMoves();
    auto& hints = board.Get<HintSystem>();
    board.Run(40);
    // Any address serves as the owner, as long as Start() gets the same one.
    hints.Stop(&board);
    board.Run(60);
    EXPECT_EQ(DrawHint(board), "....\n");
    hints.Start(&board);
    // The wait has gone on under the stop and was over at 60, so the hint follows almost at once.
    board.Run(2);
    EXPECT_EQ(DrawHint(board), "R.RR\n");
}

TEST(HintSystem, EndsAlsoWhenTheBoardHasMovedSinceItBegan)
{
    TestBoard board({.Board = "RNRR\n"});
    board.FindMoves();
    board.Run(70);
    // While the game is inactive OnLoop() waits anew, and the next sort forgets which move was
    // shown last, though the hint from frame 60 still plays.
    board.Get<Level>().DeactivateGame();
    board.Run(2);
    board.Get<Level>().ActivateGame();
    board.Run(5);
    EXPECT_EQ(DrawHint(board), "R.RR\n");
    // Stopping must end that hint even though HintSystem no longer counts it as shown.
    board.Get<HintSystem>().Stop(&board);
    board.Run(2);
    EXPECT_EQ(DrawHint(board), "....\n");
}

TEST(HintSystem, EndsWhenThePlayerMoves)
{
    TestBoard board({.Board = "RNRR\n"
                              "YNNN\n"});
    board.FindMoves();
    board.Run(90);
    // The item at (0, 0) is the one to swipe, so it leans out of its place about 30 frames into
    // the hint.
    VisualRoot& visualRoot = board.At({0, 0}).item->visualRoot();
    EXPECT_NE(visualRoot.transform().LocalPosition(), Vec3(0));

    board.Get<LevelInputSystem>().Swipe({0, 1}, {1, 0});
    // No frame has run since the swipe: the hint has to put its items back within the call itself,
    // before the player's move animates them.
    EXPECT_EQ(visualRoot.transform().LocalPosition(), Vec3(0));
    EXPECT_EQ(DrawHint(board), "....\n....\n");

    // The hint returns when the player hesitates again and nobody keeps hints off any more.
    board.Run();
    board.FindMoves();
    // Only the addresses matter here; they tell the two owners apart.
    const int popups = 0, boosters = 0;
    board.Bus().Fire(SetHintStateSignal{.Owner = &boosters, .IsEnabled = false});
    board.Bus().Fire(SetHintStateSignal{.Owner = &popups, .IsEnabled = false});
    board.Bus().Fire(SetHintStateSignal{.Owner = &popups, .IsEnabled = true});
    // Twice the delay of an only move, but one of the two owners still keeps hints off.
    board.Run(120);
    EXPECT_EQ(DrawHint(board), "....\n....\n");
    board.Bus().Fire(SetHintStateSignal{.Owner = &boosters, .IsEnabled = true});
    board.Run(90);
    EXPECT_EQ(DrawHint(board), "R.RR\n....\n");
}

} // namespace
} // namespace game
