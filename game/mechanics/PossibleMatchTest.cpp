/*
 * Checks the list of possible moves and what happens when it holds none worth playing. The first
 * test calls PossibleMatchController directly and compares the moves as text, in the order in
 * which they were found. The others go through FindMoves and look at the board, the shuffle count
 * or the signal afterwards.
 */
#include "board/data/ItemId.h"
#include "board/data/LevelData.h"
#include "board/level/LastPlayedLevelData.h"
#include "board/level/LevelSignals.h"
#include "engine/container/SignalBus.h"
#include "mechanics/PossibleMatchController.h"
#include "mechanics/PossibleMatchData.h"
#include "testing/TestBoard.h"

#include <algorithm>
#include <fmt/format.h>
#include <gtest/gtest.h>

namespace game {
namespace {

// "R10>00 merge": the red one at column 1, row 0 goes to column 0, row 0.
std::string DrawMoves(TestBoard& board)
{
    // Indexed by SwapResult, so the order must be that of the enum.
    constexpr const char* results[] = {"match", "merge", "pop", "combo"};
    std::string moves;
    for (const PossibleMatch& move : board.Get<PossibleMatchData>().PossibleMatches) {
        moves += fmt::format("{}{}{}", ToLetter(move.FromId), move.From.X, move.From.Y);
        // A tap has no target and is written without an arrow, as in "r00 pop".
        if (!move.To.IsNull())
            moves += fmt::format(">{}{}", move.To.X, move.To.Y);
        moves += fmt::format(" {}; ", results[static_cast<int>(move.Result)]);
    }
    return moves;
}

TEST(PossibleMatch, FindsWhatThePlayerCanDo)
{
    // In the drawings X is a box, a dot an empty cell and U a cover. The order of the moves
    // matters: each cell gives its swap to the right, then the one below, then its tap.
    const struct {
        const char* name;
        const char* board;
        const char* cover;
        const char* moves;
    } cases[] = {
        {"a line of three",                   "RNRR\n", "....\n", "R00>10 match; "                  },
        {"four in a line",
         "RRNR\n"
         "NNRN\n",                                      "....\n"
         "....\n",                              "R30>20 match; R21>20 merge; "    },
        {"a special item beside a plain one", "rN\n",   "..\n",   "r00>10 pop; r00 pop; "           },
        {"two special items only combine",    "rt\n",   "..\n",   "r00>10 combo; r00 pop; t10 pop; "},
        {"what is covered doesn't move",      "RNRR\n", "U...\n", ""                                },
        {"boxes neither",                     "RXRR\n", "....\n", ""                                },
        {"into an empty cell",
         "XRX\n"
         "R.R\n",                                       "...\n"
         "...\n",                                "R10>11 match; "                  },
    };
    for (const auto& [name, drawing, cover, moves] : cases) {
        SCOPED_TRACE(name);
        TestBoard board({.Board = drawing, .Covers = {cover}});
        board.Get<PossibleMatchController>().FindAll();
        EXPECT_EQ(DrawMoves(board), moves);
    }
}

TEST(PossibleMatch, ABoardWithoutAMoveIsShuffled)
{
    // The d can be tapped or swapped with the N beside it, but such moves don't count as worth
    // playing, so the board is shuffled all the same.
    TestBoard board({.Board = "RYWXR\n"
                              "YWRXY\n"
                              "WRYXW\n"
                              "NNNNd\n"});
    board.FindMoves();
    EXPECT_EQ(board.Get<LastPlayedLevelData>().VisualShuffleCount, 1);
    EXPECT_TRUE(board.Get<PossibleMatchData>().HasMoveWorthPlaying());
    // Only match items have moved.
    const std::string items = board.Draw();
    // The board starts with four each of R, Y and W, and a shuffle may not add or lose any.
    EXPECT_EQ(
        std::ranges::count(items, 'R') + std::ranges::count(items, 'Y') + std::ranges::count(items, 'W'), 12);
    EXPECT_EQ(items.substr(items.rfind("NNNN")), "NNNNd\n");
}

TEST(PossibleMatch, OneOfTwoColorsIsChangedWhereNoneHasThree)
{
    // R, Y and W come twice each, so no order of them gives three alike; a move can only appear if
    // an item changes its colour.
    TestBoard board({.Board = "RYX\n"
                              "WRX\n"
                              "YWX\n"});
    board.FindMoves();
    EXPECT_TRUE(board.Get<PossibleMatchData>().HasMoveWorthPlaying());
}

// Keeps the answer of the last signal.
class LossWatcher {
public:
    void OnMovesFound(const PossibleMovesFoundSignal& signal) { HasMove = signal.HasPossibleMove; }

    // Starts as true, so the test also fails if no signal comes.
    bool HasMove = true;
};

TEST(PossibleMatch, TellsWhenNothingHelps)
{
    // The boxes split the board into two columns of two cells, where no line of three or square
    // has room. Shuffling can't help, and the items must stay where they were.
    TestBoard board({.Board = "RXY\n"
                              "YXR\n"});
    LossWatcher watcher;
    // Has to come before FindMoves, during which the signal is fired.
    board.Bus().Subscribe(&watcher, &LossWatcher::OnMovesFound);
    board.FindMoves();
    EXPECT_FALSE(watcher.HasMove);
    EXPECT_EQ(board.Draw(), "RXY\nYXR\n");
}

} // namespace
} // namespace game
