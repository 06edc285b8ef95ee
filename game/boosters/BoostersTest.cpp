/*
 * Runs whole boosters on small drawn boards and checks their answers, the board afterwards and,
 * for the cutter, the timing. Kitchen collects the answer signals as words in one string, so a
 * test compares both which signals came and in what order. Its Use() starts a transaction and lets
 * the board settle before it returns; a test that looks at a moment in between has to step the
 * board itself.
 */
#include "board/items/Item.h"
#include "board/level/LevelInputSystem.h"
#include "board/level/LevelSignals.h"
#include "board/transactions/LevelPhantomWallData.h"
#include "board/transactions/TransactionManager.h"
#include "boosters/BoosterSignals.h"
#include "boosters/ChilibombTransaction.h"
#include "boosters/CutterTransaction.h"
#include "boosters/HammerTransaction.h"
#include "boosters/LadleTransaction.h"
#include "engine/Time.h"
#include "engine/container/SignalBus.h"
#include "testing/TestBoard.h"

#include <gtest/gtest.h>
#include <map>

namespace game {
namespace {

// Runs boosters on a board with the game's own items and notes their answers.
struct Kitchen {
    TestBoard board;
    std::string answers;

    // The subscriptions come before the board first runs, and the board has passed its first
    // moments when a test gets it.
    explicit Kitchen(const DrawnLevel& level) : board(level, TestBoard::Content::Shipped)
    {
        board.Bus().Subscribe(this, &Kitchen::OnResponse);
        board.Bus().Subscribe<BoosterSelectionCancelledSignal>(this, &Kitchen::OnCancelled);
        // Special items can't be hit in their first moments.
        board.Run(5);
        board.FindMoves();
    }

    void OnResponse(const BoosterUseResponseSignal& response)
    {
        answers += response.IsSuccessful ? "used " : "refused ";
    }
    // Takes no signal, since the word alone is noted; a use off the board thus reads "cancelled
    // refused ".
    void OnCancelled() { answers += "cancelled "; }

    template <class T> std::string Use(const GridIndex& cell)
    {
        return Run(board.Get<TransactionManager>().CreateTransaction<T>().SetData(cell));
    }
    // For boosters that choose their own places and so need no cell.
    template <class T> std::string Use()
    {
        return Run(board.Get<TransactionManager>().CreateTransaction<T>());
    }

private:
    // Runs the booster until the board rests, and returns its answers. No input lock may be left then.
    std::string Run(Transaction& booster)
    {
        // Drops the words of earlier uses, so that a test can use several boosters on one kitchen
        // and compare each answer alone.
        answers.clear();
        board.Get<TransactionManager>().AddAndStart(booster);
        board.Settle();
        EXPECT_FALSE(board.Get<LevelInputSystem>().IsLocked());
        return answers;
    }
};

TEST(Boosters, TheHammerHitsWhatCanBeHit)
{
    // Each case hits the cell {1, 1}. The column shows the outcome: a box goes from x to X because
    // it survives one hit, while a hit cover leaves the R beneath it in place.
    const struct {
        const char* name;
        DrawnLevel level;
        const char* answer;
        // The hit column afterwards.
        const char* column;
    } cases[] = {
        {"a piece",              {.Board = "NNN\nNRN\nNNN\n"},                                  "used ",              "NNN"},
        {"a special item",       {.Board = "NNN\nNtN\nNNN\n"},                                  "used ",              "NNN"},
        {"a box",                {.Board = "NNN\nNxN\nNNN\n"},                                  "used ",              "NXN"},
        {"a jar",                {.Board = "NNN\nNON\nNNN\n"},                                  "used ",              "NNN"},
        {"ice",                  {.Board = "NNNN\nNI%N\nN%%N\n", .Cans = "....\n.RY.\n.WB.\n"}, "used ",              "NI%"},
        {"a blender",            {.Board = "NNN\nNEN\nN%N\n"},                                  "used ",              "NE%"},
        {"a popsicle",           {.Board = "NNNN\nNS>N\nNNNN\n"},                               "used ",              "NNN"},
        {"what lies on a piece", {.Board = "NNN\nNRN\nNNN\n", .Covers = {"...\n.U.\n...\n"}},   "used ",              "NRN"},
        {"a mushroom",           {.Board = "NNN\nNMN\nNNN\n"},                                  "refused ",           "NMN"},
        {"an empty cell",        {.Board = "XXX\nN.N\nNNN\n"},                                  "refused ",           "X.N"},
        {"a separator",          {.Board = "NNN\nN-N\nNNN\n"},                                  "refused ",           "N-N"},
        {"a wall",               {.Board = "NNN\nN#N\nNNN\n"},                                  "cancelled refused ", "N#N"},
    };
    for (const auto& [name, level, answer, column] : cases) {
        SCOPED_TRACE(name);
        Kitchen kitchen(level);
        EXPECT_EQ(kitchen.Use<HammerTransaction>({1, 1}), answer);
        const std::string drawn = kitchen.board.Draw();
        // Rows are found by the length of the first line with its line break. On a board three
        // cells wide that is 4, so the column x = 1 is read at 1, 5 and 9.
        const std::size_t width = drawn.find('\n') + 1;
        EXPECT_EQ((std::string{drawn[1], drawn[width + 1], drawn[2 * width + 1]}), column);
        // This cell lies off every board in the table and gets the same answer as a wall.
        EXPECT_EQ(kitchen.Use<HammerTransaction>({9, -3}), "cancelled refused ");
    }
}

TEST(Boosters, TheHammerOpensWhatIsHiddenAndSpreadsJam)
{
    // The stick in the corner hides a cell and has no open side.
    Kitchen hidden({.Board = "RYWB\nYWBR\nWBRY\n", .Covers = {"..CC\n..CC\n....\n"}});
    // The cover fills x = 2 to 3 and y = 0 to 1, which makes {3, 0} its corner at the board's
    // edge. {2, 1} has uncovered neighbours to the left and below.
    EXPECT_EQ(hidden.Use<HammerTransaction>({3, 0}), "refused ");
    EXPECT_EQ(hidden.Use<HammerTransaction>({2, 1}), "used ");
    EXPECT_TRUE(hidden.board.At({2, 1, 1}).IsNull());
    // A hit on a piece also opens what is hidden beside it.
    EXPECT_EQ(hidden.Use<HammerTransaction>({1, 0}), "used ");
    EXPECT_TRUE(hidden.board.At({2, 0, 1}).IsNull());

    // Jam lies only under {0, 0} at first. The hammer brings it to the hit cell, even to an empty
    // one such as {1, 1}, which would refuse the hit on a board without jam.
    Kitchen jam({.Board = "XXX\nN.N\nNNR\n", .Underlays = {"J..\n...\n...\n"}});
    EXPECT_EQ(jam.Use<HammerTransaction>({2, 2}), "used ");
    EXPECT_EQ(jam.board.Draw(-1), "Jee\neee\neeJ\n");
    EXPECT_EQ(jam.Use<HammerTransaction>({1, 1}), "used ");
    EXPECT_EQ(jam.board.Draw(-1), "Jee\neJe\neeJ\n");
    // The cell already has jam.
    EXPECT_EQ(jam.Use<HammerTransaction>({1, 1}), "refused ");
}

TEST(Boosters, TheCutterClearsARowAndAColumn)
{
    // An inner cell and two opposite corners, where a half meets the cell at the very start or end
    // of its way across the board.
    for (const GridIndex& cell : {
             GridIndex{1, 1},
             GridIndex{6, 4},
             GridIndex{0, 0}
    }) {
        SCOPED_TRACE(cell.ToString());
        Kitchen kitchen({.Board = "XXXXXXX\nXXXXXXX\nXXXXXXX\nXXXXXXX\nXXXXXXX\n", .Goals = "box 35"});
        // Keeps the first hit of each cell: try_emplace ignores the second one where the blades
        // cross. The size is therefore 7 + 5 - 1 = 11, not 12.
        std::map<std::pair<int, int>, Seconds> hits;
        for (int x = 0; x < 7; ++x)
            for (int y = 0; y < 5; ++y)
                kitchen.board.At({x, y}).item->AddOnHitCallback(
                    &kitchen, [&hits, x, y](Item&, int) { hits.try_emplace({x, y}, Time::Now()); });
        EXPECT_EQ(kitchen.Use<CutterTransaction>(cell), "used ");
        EXPECT_EQ(hits.size(), 7u + 5u - 1u);
        for (const auto& [place, time] : hits)
            EXPECT_TRUE(place.first == cell.X || place.second == cell.Y);
        // Both halves come to the cell at the same time, one from the right and one from below.
        if (cell == GridIndex{1, 1}) {
            // {2, 1} and {1, 2} are the last cells before the crossing at {1, 1}, so their times
            // show whether the halves arrive together.
            const auto at = [&hits](int x, int y) { return hits.at({x, y}).count(); };
            EXPECT_NEAR(at(2, 1), at(1, 2), 0.02);
            EXPECT_LT(at(6, 1), at(0, 1));
            EXPECT_LT(at(1, 4), at(1, 0));
        }
        // Columns end at 6, so this cell is just outside the board.
        EXPECT_EQ(kitchen.Use<CutterTransaction>({7, 1}), "cancelled refused ");
    }
}

TEST(Boosters, TheBoardFillsWhenOneHalfOfTheCutterHasCrossedIt)
{
    Kitchen kitchen({.Board = "NNNNNNN\nNNNNNNN\nNNNNNNN\nNNNNNNN\nNNNNNNN\n"});
    auto& transactions = kitchen.board.Get<TransactionManager>();
    // Started by hand, since Use() would only return when both halves are gone.
    transactions.AddAndStart(transactions.CreateTransaction<CutterTransaction>().SetData({3, 0}));
    const auto& walls = kitchen.board.Get<LevelPhantomWallData>();
    // First waits for the phantom wall to reach the column's lower end, then for it to go. The
    // halves meet at {3, 0}, the top of the column: there one has crossed the board, while the
    // other has three cells left to {0, 0}.
    while (!walls.IsInAnyPhantomWall({3, 4}))
        kitchen.board.Run();
    while (walls.IsInAnyPhantomWall({3, 4}))
        kitchen.board.Run();
    // The other half is still on its way along the row.
    EXPECT_FALSE(kitchen.board.At({0, 0}).IsPopped());
    // The wall behind the row's half is gone too, though that half still flies.
    EXPECT_FALSE(walls.IsInAnyPhantomWall({6, 0}));
    kitchen.board.Settle();
}

// Some obstacles take only one hit from each action.
TEST(Boosters, TheCutterHitsTwiceWhereItsBladesCross)
{
    // One blade passes along the row and one along the column, and both reach the box at {1, 1}.
    Kitchen kitchen({.Board = "NNN\nNxN\nNNN\n"});
    const Item& box = *kitchen.board.At({1, 1}).item;
    const int health = box.CurrentHealth();
    EXPECT_EQ(kitchen.Use<CutterTransaction>({1, 1}), "used ");
    EXPECT_EQ(box.CurrentHealth(), health - 2);
}

TEST(Boosters, AreUsedBeforeTheyWin)
{
    // Copies the answers at the moment of the win. Had LevelWonSignal come before the booster's
    // answer, the copy would be empty.
    struct Winner {
        Kitchen& kitchen;
        std::string answers;
        void OnWon() { answers = kitchen.answers; }
    };
    Kitchen kitchen({.Board = "RXY\n"});
    Winner winner{kitchen, ""};
    kitchen.board.Bus().Subscribe<LevelWonSignal>(&winner, &Winner::OnWon);
    kitchen.Use<HammerTransaction>({1, 0});
    EXPECT_EQ(winner.answers, "used ");
}

TEST(Boosters, TheChilibombFindsThreePlaces)
{
    // The boxes stand at x = 0, 4 and 8 with walls between them. An N in all three places shows
    // that the bombs spread out.
    Kitchen kitchen({.Board = "X###X###X\n"});
    EXPECT_EQ(kitchen.Use<ChilibombTransaction>(), "used ");
    EXPECT_EQ(kitchen.board.Draw(), "N###N###N\n");
    // Without a target the booster ends, too.
    Kitchen empty({.Board = "M\n"});
    // Still a success, because the transaction answers before its bombs look for a target.
    EXPECT_EQ(empty.Use<ChilibombTransaction>(), "used ");
}

TEST(Boosters, TheLadleMakesSpecialItemsAndTheBoardGoesOn)
{
    Kitchen kitchen({.Board = "RYWBRYW\n"
                              "YWBRYWB\n"
                              "RYWBRYW\n"
                              "WBRYWBR\n"
                              "BRYWBRY\n"
                              "WBRYWBR\n"});
    // Counts items spawned by merges. Later merges on the refilled board may add to the ladle's
    // own, hence a lower bound of 3 below.
    int merges = 0;
    struct Counter {
        int& merges;
        void OnSpawned(const ItemSpawnedSignal& signal)
        {
            merges += signal.spawnSource == SpawnSource::Merge;
        }
    } counter{merges};
    kitchen.board.Bus().Subscribe(&counter, &Counter::OnSpawned);
    const Seconds start = Time::Now();
    EXPECT_EQ(kitchen.Use<LadleTransaction>(), "used ");
    EXPECT_GE(merges, 3);
    // Measures game time from the start of the ladle until the board rests.
    EXPECT_LT(Time::Now() - start, 8s);

    Kitchen plain({.Board = "RX\nXR\n"});
    // With just two pieces of the same kind the ladle refuses and must leave the board as it was.
    EXPECT_EQ(plain.Use<LadleTransaction>(), "refused ");
    EXPECT_EQ(plain.board.Draw(), "RX\nXR\n");
}

} // namespace
} // namespace game
