/*
 * Plays whole boards with random moves and checks that the rules leave them sound. One test draws
 * random levels and, before each move, looks for leftover locks, gaps, duplicates and misplaced
 * items. The other plays a fixed level twice with one seed and once with another, and compares the
 * journals. Everything random comes from a seed, so a failure can be played again.
 */
#include "app/util/CollectionExtensions.h"
#include "board/data/LevelData.h"
#include "board/data/LevelPlacementData.h"
#include "board/data/LevelStatusData.h"
#include "board/data/LevelTargetData.h"
#include "board/items/Item.h"
#include "board/level/Level.h"
#include "board/level/LevelInputSystem.h"
#include "board/transactions/LevelHardLockData.h"
#include "engine/Random.h"
#include "engine/scene/Transform.h"
#include "mechanics/LevelMoveData.h"
#include "mechanics/PossibleMatchData.h"
#include "testing/TestBoard.h"

#include <array>
#include <fmt/format.h>
#include <gtest/gtest.h>
#include <set>

namespace game {
namespace {

// Rectangles, holes, necks, sections, and columns that only get items from the side.
std::string DrawRandomLevel()
{
    const int width = Random::Range(4, 10), height = Random::Range(4, 12);
    std::string drawing;
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            // Drawn for each cell, even below a separator. Of the other cells about 8% become '#',
            // 8% 'X' and 2% '-', and the rest '?'. A chance of 0.17 gives '-', but '?' in the last
            // row, where nothing could follow below.
            const float chance = Random::Value();
            // Looks at the cell above. Each row takes width + 1 characters because of its line
            // break: with a width of 5, the cell at x = 2, y = 1 is about to become character 8,
            // and 8 - 5 - 1 = 2 is the one above it.
            const bool isBelowSeparator =
                y > 0 && drawing[drawing.size() - static_cast<std::size_t>(width) - 1] == '-';
            drawing += isBelowSeparator                   ? '?'
                       : chance < 0.08f                   ? '#'
                       : chance < 0.16f                   ? 'X'
                       : chance < 0.18f && y < height - 1 ? '-'
                                                          : '?';
        }
        drawing += '\n';
    }
    return drawing;
}

// Whether a static item above keeps the cell empty.
bool IsSheltered(const LevelData& levelData, GridIndex cell)
{
    // Goes up from the cell above to the nearest item, and only that one decides. A separator or
    // the top edge ends the search, and then the cell isn't sheltered.
    while (--cell.Y >= 0 && !levelData[cell].IsSpawnSeparator())
        if (levelData[cell].IsItem())
            return levelData[cell].Has(ItemFeatures::Static);
    return false;
}

// Expects a board at rest: while items still fall, locks, targets and empty cells are normal and
// would be reported here.
void ExpectSoundBoard(TestBoard& board)
{
    const LevelData& levelData = board.Get<LevelData>();
    std::set<int> items;
    for (const GridIndex& cell : levelData.Cells()) {
        const ItemData& itemData = levelData[cell];
        EXPECT_FALSE(board.Get<LevelHardLockData>().IsLocked(cell)) << cell.ToString();
        EXPECT_FALSE(board.Get<LevelMoveData>().PathLocks.IsLocked(cell)) << cell.ToString();
        EXPECT_TRUE(board.Get<LevelTargetData>().GetItemTargetingAt(cell).IsNull()) << cell.ToString();
        if (itemData.IsNull())
            EXPECT_TRUE(IsSheltered(levelData, cell)) << "left empty: " << cell.ToString();
        if (!itemData.IsItem())
            continue;
        // insert returns false for an index that is already in the set, which means that two cells
        // hold the same item.
        EXPECT_TRUE(items.insert(itemData.Index).second) << "twice on the board: " << itemData.ToString();
        EXPECT_EQ(itemData.gridIndex, cell);
        EXPECT_FALSE(board.Get<LevelPlacementData>().HasWallAt(cell)) << cell.ToString();
        // Compares exactly, so an item has to be put in the middle of its cell at the end of its
        // fall, not just close to it.
        EXPECT_EQ(Vec2(itemData.item->transform().Position()),
                  board.Get<LevelPlacementData>().GetGridIndexPosition(cell));
    }
}

void PopAnything(TestBoard& board)
{
    for (int i = 0; i < 5; ++i)
        board.Get<Level>().PopFirstAvailable(board.Get<LevelPlacementData>().GetRandomPlayableGridIndex(),
                                             board.Cause());
}

void PlayRandomMove(TestBoard& board)
{
    const auto& moves = board.Get<PossibleMatchData>().PossibleMatches;
    if (moves.empty())
        return;
    // A copy, so the move stays valid even if the input changes the list.
    const PossibleMatch move = PickRandom(moves);
    // A move without a target cell is a tap on its first cell.
    if (move.To.IsNull())
        board.Get<LevelInputSystem>().Tap(move.From);
    else
        board.Get<LevelInputSystem>().Swipe(move.From, move.GetDirection());
}

// --gtest_random_seed=7 plays other levels.
TEST(BoardPlay, RandomLevels)
{
    // A random_seed() of 7 gives the seeds 7000 to 7024, so different values never share a level.
    const int first = ::testing::UnitTest::GetInstance()->random_seed() * 1000;
    for (int seed = first; seed < first + 25 && !HasFailure(); ++seed) {
        // Has to come before the drawing, or the seed in the trace wouldn't bring back the same
        // level.
        Random::Seed(seed);
        const std::string drawing = DrawRandomLevel();
        SCOPED_TRACE("seed " + std::to_string(seed) + "\n" + drawing);
        TestBoard board({.Board = drawing, .Groups = {"RYWBG"}, .Seed = seed}, TestBoard::SpecialItems::Real);
        // A longer frame moves items further at once, so the rules are tried with coarse and fine
        // steps.
        board.FrameTime = Seconds(PickRandom(std::array{1 / 30.0f, 1 / 60.0f, 1 / 144.0f}));
        for (int move = 0; move < 20 && !HasFailure(); ++move) {
            board.FindMoves();
            SCOPED_TRACE(board.Draw());
            ExpectSoundBoard(board);
            PlayRandomMove(board);
            // A short run of random length, so that the pops can hit a board that is still moving.
            board.Run(Random::Range(0, 10));
            PopAnything(board);
        }
    }
}

// A journal of a whole game: the board before each move and at the end.
std::string PlayToTheEnd(int seed)
{
    TestBoard board({.Board = "???????\n"
                              "???????\n"
                              "??#.???\n"
                              "???X???\n"
                              "???????\n",
                     .Groups = {"RYWB"},
                     .Moves = 12,
                     .Seed = seed,
                     .Goals = "match_red 200"},
                    TestBoard::SpecialItems::Real);
    std::string journal;
    const LevelStatusData& status = board.Get<LevelStatusData>();
    // Ends at the last move or as soon as the level is no longer being played, whichever comes
    // first.
    while (status.State() == LevelState::Playing && !status.LastMove()) {
        board.FindMoves();
        journal += fmt::format("{} moves\n{}", status.MoveCount(), board.Draw());
        PlayRandomMove(board);
        board.Run();
    }
    board.Settle();
    return journal + board.Draw();
}

TEST(BoardPlay, EqualSeedsGiveEqualGames)
{
    const std::string game = PlayToTheEnd(3);
    // Makes sure that the game got down to its last move, as two games that end early could be
    // equal, too. The line break in front keeps "11 moves" from passing for it.
    EXPECT_NE(game.find("\n1 moves\n"), std::string::npos);
    EXPECT_EQ(PlayToTheEnd(3), game);
    // Without this, a journal that didn't depend on the seed at all would pass as well.
    EXPECT_NE(PlayToTheEnd(4), game);
}

} // namespace
} // namespace game
