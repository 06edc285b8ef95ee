/*
 * Plays special items with their real explosions on small drawn boards, and checks when cells are
 * hit, what is counted and what remains. Kitchen holds the board, notes the first hit on each
 * watched cell and adds up the reported special items. Most tests pop or swipe an item, let the
 * board settle and compare. Those that look at a moment in between call Level themselves and run
 * the board frame by frame. Cells are given as column and row from the top left, and a swipe as a
 * cell and a direction.
 */
#include "app/persistence/Prefs.h"
#include "board/data/ItemId.h"
#include "board/data/LevelData.h"
#include "board/items/Item.h"
#include "board/level/LastPlayedLevelData.h"
#include "board/level/Level.h"
#include "board/level/LevelInputSystem.h"
#include "board/transactions/LevelPhantomWallData.h"
#include "board/transactions/TransactionManager.h"
#include "engine/Time.h"
#include "engine/container/SignalBus.h"
#include "specials/SpecialItem.h"
#include "testing/TestBoard.h"

#include <gtest/gtest.h>

namespace game {
namespace {

// A board on which special items explode, and when each of its cells was hit.
struct Kitchen {
    TestBoard board;
    // The time of the first hit by column and row. The key leaves out the layer.
    std::map<std::pair<int, int>, Seconds> hits;
    // The reported counts by item id, added up over the whole test.
    std::map<int, int> reports;

    explicit Kitchen(const DrawnLevel& level) : board(level, TestBoard::SpecialItems::Real)
    {
        board.Get<LastPlayedLevelData>().EnhancedActivated(0);
        board.Bus().Subscribe(this, &Kitchen::OnReport);
        Watch();
    }

    // Hooks the items that are on the board now, so hits on pieces that fall in later aren't
    // noted. The callback keeps the cell in which the item stood at this moment, even if the item
    // moves. Watching again does no harm, as try_emplace keeps the earliest time.
    void Watch()
    {
        // New ones can't be hit at once.
        board.Run(5);
        const LevelData& levelData = board.Get<LevelData>();
        for (const GridIndex& cell : levelData.Cells())
            if (const ItemData& itemData = levelData[cell]; itemData.IsItem())
                itemData.item->AddOnHitCallback(
                    this, [this, cell](Item&, int) { hits.try_emplace({cell.X, cell.Y}, Time::Now()); });
    }
    void OnReport(const GameplayLiveopsEventSignal& report)
    {
        // Other items that pop may be reported too, but the tests compare just the special ones.
        if (ItemId::IsSpecialItemOrCombo(report.ItemId))
            reports[report.ItemId] += report.Count;
    }

    // Returns when the board has come to rest, so hits, reports and refilled cells can be compared
    // right away.
    void Pop(const GridIndex& cell)
    {
        board.Get<Level>().Pop(cell, board.Cause());
        board.Settle();
    }
    // The cast throws where the cell holds another kind of item, which fails the test at that
    // place.
    SpecialItem& At(const GridIndex& cell) { return dynamic_cast<SpecialItem&>(*board.At(cell).item); }
    // The new item has no callback yet, so the board is watched again. The frames that Watch runs
    // also outlast the time in which a new rocket or TNT refuses hits.
    void Put(const GridIndex& cell, int itemId)
    {
        board.Get<Level>().ReplaceItem(board.At(cell), itemId, SpawnSource::Discoball);
        Watch();
    }

    // How many steps after the explosion each cell was hit; dots where it wasn't. The item itself was hit
    // when it was played, 0.2 s before.
    std::string Draw(const GridIndex& played, Seconds step)
    {
        // Throws if the played cell was never hit.
        const Seconds explosion = hits.at({played.X, played.Y}) + 200ms;
        std::string drawing;
        const LevelData& levelData = board.Get<LevelData>();
        for (int y = 0; y < levelData.Height(); ++y, drawing += '\n')
            for (int x = 0; x < levelData.Width(); ++x) {
                const auto hit = hits.find({x, y});
                // Rounds to the nearest step, so a hit needn't fall exactly on one: 140 ms at 50
                // ms a step gives 3. The played item comes out at -4 and is drawn as a star. Just
                // the steps 0 to 9 have a digit.
                const long steps = hit != hits.end() ? std::lround((hit->second - explosion) / step) : 0;
                drawing += hit == hits.end() ? '.' : steps < 0 ? '*' : static_cast<char>('0' + steps);
            }
        return drawing;
    }
};

// What falls in from above is N as well, so after an explosion the settled board looks like this
// again.
constexpr std::string_view OpenBoard = "NNNNNNN\n"
                                       "NNNNNNN\n"
                                       "NNNNNNN\n"
                                       "NNNNNNN\n"
                                       "NNNNNNN\n"
                                       "NNNNNNN\n"
                                       "NNNNNNN\n";

TEST(SpecialItems, HitTheirCellsInOrder)
{
    // A rocket passes one cell per step in each of its directions, while a TNT spreads in square
    // rings and ends after the second. A rocket with a TNT sweeps three rows and three columns,
    // and hits the four neighbours in the moment it explodes, hence the zeros. Two TNTs spread
    // faster and are drawn in steps of 15 ms; from column 2, the right edge is four rings away.
    const struct {
        const char* name;
        int itemId;
        GridIndex cell;
        Seconds step;
        const char* hits;
    } cases[] = {
        {"rocket",
         ItemId::Rocket,
         {3, 3},
         50ms, "...3...\n"
         "...2...\n"
         "...1...\n"
         "321*123\n"
         "...1...\n"
         "...2...\n"
         "...3...\n"},
        {"rocket of a row",
         ItemId::SingleAxisRocketHorizontal,
         {0, 6},
         50ms, ".......\n"
         ".......\n"
         ".......\n"
         ".......\n"
         ".......\n"
         ".......\n"
         "*123456\n"},
        {"two rockets",
         ItemId::RocketRocket,
         {3, 3},
         50ms, "3..3..3\n"
         ".2.2.2.\n"
         "..111..\n"
         "321*123\n"
         "..111..\n"
         ".2.2.2.\n"
         "3..3..3\n"},
        {"rocket and TNT",
         ItemId::TNTRocket,
         {3, 3},
         50ms, "..333..\n"
         "..222..\n"
         "3210123\n"
         "320*023\n"
         "3210123\n"
         "..222..\n"
         "..333..\n"},
        {"TNT",
         ItemId::TNT,
         {3, 3},
         50ms, ".......\n"
         ".22222.\n"
         ".21112.\n"
         ".21*12.\n"
         ".21112.\n"
         ".22222.\n"
         ".......\n"},
        {"small TNT",
         ItemId::SmallTNT,
         {6, 0},
         50ms, "....21*\n"
         ".....21\n"
         "......2\n"
         ".......\n"
         ".......\n"
         ".......\n"
         ".......\n"},
        {"two TNTs",
         ItemId::TNTTNT,
         {2, 3},
         15ms, "3333334\n"
         "2222234\n"
         "2111234\n"
         "21*1234\n"
         "2111234\n"
         "2222234\n"
         "3333334\n"},
    };
    for (const auto& [name, itemId, cell, step, hits] : cases) {
        SCOPED_TRACE(name);
        // A new board for each case, so that no hits of the last one remain.
        Kitchen it({.Board = OpenBoard});
        it.Put(cell, itemId);
        it.Pop(cell);
        EXPECT_EQ(it.Draw(cell, step), hits);
        // The special item is gone, and its cells have filled up again.
        EXPECT_EQ(it.board.Draw(), OpenBoard);
    }
}

TEST(SpecialItems, PopTwiceInTheEnhancedMode)
{
    // The numbers are twice those of an uncharged explosion: a rocket with a TNT counts as 3 and
    // 1, so 6 and 2 are expected. A rocket of one axis counts as a rocket, and a small TNT as a
    // TNT.
    const struct {
        int itemId;
        std::map<int, int> reports;
    } cases[] = {
        {ItemId::Rocket,                   {{ItemId::Rocket, 2}}                       },
        {ItemId::SingleAxisRocketVertical, {{ItemId::Rocket, 2}}                       },
        {ItemId::RocketRocket,             {{ItemId::Rocket, 4}}                       },
        {ItemId::TNTRocket,                {{ItemId::Rocket, 6}, {ItemId::TNT, 2}}     },
        {ItemId::TNT,                      {{ItemId::TNT, 2}}                          },
        {ItemId::SmallTNT,                 {{ItemId::TNT, 2}}                          },
        {ItemId::TNTTNT,                   {{ItemId::TNT, 4}}                          },
        {ItemId::Helibomb,                 {{ItemId::Helibomb, 2}}                     },
        {ItemId::HelibombHelibomb,         {{ItemId::Helibomb, 6}}                     },
        {ItemId::RocketHelibomb,           {{ItemId::Helibomb, 2}, {ItemId::Rocket, 2}}},
        {ItemId::TNTHelibomb,              {{ItemId::Helibomb, 2}, {ItemId::TNT, 2}}   },
        {ItemId::DiscoballDiscoball,       {{ItemId::Discoball, 4}}                    },
    };
    for (const auto& [itemId, reports] : cases) {
        SCOPED_TRACE(ItemId::GetName(itemId));
        Kitchen it({.Board = OpenBoard});
        it.Put({3, 3}, itemId);
        // Has to follow Put, which replaces the item and would lose the mark.
        it.At({3, 3}).ActivateEnhanced();
        it.Pop({3, 3});
        EXPECT_EQ(it.reports, reports);
        // The level's statistics, on which the rewards depend, have the same counts.
        for (const auto& [id, count] : reports)
            EXPECT_EQ(it.board.Get<LastPlayedLevelData>().PoppedItemCount[id], count);
        EXPECT_EQ(it.board.Draw(), OpenBoard);
    }
}

// The row has six gnomes beside the rocket. Twelve can pop only if the row has filled up again
// before the second explosion comes.
TEST(SpecialItems, PopARowAgainThatHasFilledMeanwhile)
{
    Kitchen it({.Board = OpenBoard});
    it.Put({3, 6}, ItemId::SingleAxisRocketHorizontal);
    it.At({3, 6}).ActivateEnhanced();
    it.Pop({3, 6});
    EXPECT_EQ(it.board.Get<LastPlayedLevelData>().PoppedItemCount[ItemId::Gnome], 2 * 6);
}

TEST(SpecialItems, ChargedRocketsOpenTheirCellWithTheirLines)
{
    // Only with a TNT that happens before the second explosion, too.
    for (const auto& [itemId, isBetween] : {
             std::pair(ItemId::Rocket, false), {ItemId::TNTRocket, true}
    }) {
        SCOPED_TRACE(ItemId::GetName(itemId));
        Kitchen it({.Board = OpenBoard});
        it.Put({3, 3}, itemId);
        it.At({3, 3}).ActivateEnhanced();
        // Kitchen's Pop would let the board settle and miss the moment at which the walls go.
        it.board.Get<Level>().Pop({3, 3}, it.board.Cause());
        const auto& walls = it.board.Get<LevelPhantomWallData>();
        // {5, 3} lies in the row of the explosion. Its wall has to appear first, or the next loop
        // would end before anything had happened.
        while (!walls.IsInAnyPhantomWall({5, 3}))
            it.board.Run();
        // {3, 1} stands for the column. When both lines have opened, the cell in the middle must
        // be open as well.
        while (walls.IsInAnyPhantomWall({5, 3}) || walls.IsInAnyPhantomWall({3, 1}))
            it.board.Run();
        EXPECT_FALSE(walls.IsInAnyPhantomWall({3, 3}));
        // The first of two explosions reports nothing, so empty reports mean that the second is
        // still to come. With the TNT the walls open in between; the plain rocket has already
        // reported both by now.
        EXPECT_EQ(it.reports.empty(), isBetween);
    }
}

TEST(SpecialItems, DiscoballsLetPiecesFallBetweenTheirTwoExplosions)
{
    Kitchen it({.Board = "NRN\n"
                         "NdN\n"
                         "NNR\n"});
    it.At({1, 1}).ActivateEnhanced();
    it.board.Get<Level>().Pop({1, 1}, it.board.Cause());
    // Stops in the frame in which the red at {2, 2} is hit, well before the board settles.
    while (!it.hits.contains({2, 2}))
        it.board.Run();
    const auto& walls = it.board.Get<LevelPhantomWallData>();
    // Both reds' cells are open for falling pieces, while the discoball's own cell stays closed.
    EXPECT_FALSE(walls.IsInAnyPhantomWall({1, 0}) || walls.IsInAnyPhantomWall({2, 2}));
    EXPECT_TRUE(walls.IsInAnyPhantomWall({1, 1}));
}

TEST(SpecialItems, MayKeepTheirColumnClosedForLonger)
{
    // Measures from the pop until the board rests. The wait is set before the rocket is placed, so
    // it applies to the whole explosion.
    const auto timeToRest = [](float wait) {
        Kitchen it({.Board = OpenBoard});
        it.board.Get<GlobalPrefs>().SetFloat("RocketAfterCrossedScreenWaitVertical", wait);
        it.Put({3, 6}, ItemId::SingleAxisRocketVertical);
        const Seconds begin = Time::Now();
        it.Pop({3, 6});
        return Time::Now() - begin;
    };
    // The waits differ by 1.936 s. Asking for 1.5 s leaves room for what the rest of the fall adds
    // or hides.
    EXPECT_GT(timeToRest(2), timeToRest(0.064f) + 1.5s);
}

TEST(SpecialItems, CombineWhenTheyAreSwipedTogether)
{
    // The middle two items are swiped together, the left one onto the right one. The order makes
    // no difference to the counts, as the two cases with a rocket and a TNT show.
    const struct {
        const char* board;
        std::map<int, int> reports;
    } cases[] = {
        {"NNrrNN\n", {{ItemId::Rocket, 2}}                       },
        {"NNrtNN\n", {{ItemId::Rocket, 3}, {ItemId::TNT, 1}}     },
        {"NNtrNN\n", {{ItemId::Rocket, 3}, {ItemId::TNT, 1}}     },
        {"NNttNN\n", {{ItemId::TNT, 2}}                          },
        {"NNhhNN\n", {{ItemId::Helibomb, 3}}                     },
        {"NNrhNN\n", {{ItemId::Helibomb, 1}, {ItemId::Rocket, 1}}},
        {"NNhtNN\n", {{ItemId::Helibomb, 1}, {ItemId::TNT, 1}}   },
        {"NNddNN\n", {{ItemId::Discoball, 2}}                    },
        // Without a colour to strike, a discoball makes one special item.
        {"NNdhNN\n", {{ItemId::Helibomb, 1}}                     },
        {"NNrdNN\n", {{ItemId::Rocket, 1}}                       },
        {"NNdtNN\n", {{ItemId::TNT, 1}}                          },
    };
    for (const auto& [board, reports] : cases) {
        SCOPED_TRACE(board);
        // Given moves to spend, since a swipe by the player costs one.
        Kitchen it({.Board = board, .Moves = 5});
        it.board.Get<LevelInputSystem>().Swipe({2, 0}, {1, 0});
        it.board.Settle();
        EXPECT_EQ(it.reports, reports);
        EXPECT_EQ(it.board.Draw(), "NNNNNN\n");
        // The combination costs one move of the five, however many items it counts.
        EXPECT_EQ(it.board.Get<LevelStatusData>().MoveCount(), 4);
    }
}

TEST(SpecialItems, CountBeforeTheyWin)
{
    struct Winner {
        LastPlayedLevelData& played;
        int helibombs = 0;
        // Copies the count at the moment of the signal. Read after the board has settled, a count
        // that came too late would look right.
        void OnWon() { helibombs = played.PoppedItemCount[ItemId::Helibomb]; }
    };
    Kitchen it({.Board = "1\n", .Covers = {"h\n"}});
    Winner winner{it.board.Get<LastPlayedLevelData>()};
    it.board.Bus().Subscribe<LevelWonSignal>(&winner, &Winner::OnWon);
    // The third number is the layer: the helibomb lies as a cover on the item whose pop wins the
    // level.
    it.Pop({0, 0, 1});
    EXPECT_EQ(winner.helibombs, 1);
}

TEST(SpecialItems, HelibombsPopWhatLiesAroundThemAndFlyToAGoal)
{
    Kitchen it({.Board = "NNNNNNN\n"
                         "NNNNNNX\n"
                         "NNhNNNN\n"
                         "NNNNNNN\n",
                .Goals = "gnome 0"});
    it.Pop({2, 2});
    // The helibomb itself, its four neighbours and the box at {6, 1}, to which it flies.
    EXPECT_EQ(it.hits.size(), 6);
    // The neighbours are hit about 0.1 s after the helibomb. The tolerance of 0.02 s allows for
    // the length of a frame.
    for (const auto& [x, y] : {
             std::pair(2, 1), {1, 2},
               {3, 2},
               {2, 3}
    })
        EXPECT_NEAR((it.hits.at({x, y}) - it.hits.at({2, 2})).count(), 0.1f, 0.02f);
    EXPECT_TRUE(it.hits.contains({6, 1}));
}

TEST(SpecialItems, DiscoballsPopTheColorWithWhichTheyAreSwapped)
{
    Kitchen it({.Board = "BNRNB\n"
                         "NdRNN\n"
                         "BNBNR\n"
                         "NRNXN\n"
                         "NNNRN\n"});
    // Swaps the discoball with the red item to its right, which makes red the colour to pop.
    it.board.Get<LevelInputSystem>().Swipe({1, 1}, {1, 0});
    // All five reds go, and so does the box at {3, 3}, which stands above the red at {3, 4}. The
    // blue in the last column falls from {4, 0} to {4, 1}, because the red at {4, 2} below it has
    // left.
    it.board.Settle();
    // And what stands beside them, if a match would hit it.
    EXPECT_EQ(it.board.Draw(), "BNNNN\n"
                               "NNNNB\n"
                               "BNBNN\n"
                               "NNNNN\n"
                               "NNNNN\n");
    // The reds that it strikes pop as match items, so the discoball is the one special item
    // reported.
    EXPECT_EQ(it.reports, (std::map<int, int>{
                              {ItemId::Discoball, 1}
    }));
    // The input must be free again once everything has come to rest.
    EXPECT_FALSE(it.board.Get<LevelInputSystem>().IsLocked());
}

TEST(SpecialItems, DiscoballsTurnAColorIntoSpecialItems)
{
    // Five of the partner's kind: the partner itself and one for each of the four reds in the
    // corners. The discoball counts once.
    const struct {
        const char* partner;
        std::map<int, int> reports;
    } cases[] = {
        {"h", {{ItemId::Helibomb, 5}, {ItemId::Discoball, 1}}},
        {"r", {{ItemId::Rocket, 5}, {ItemId::Discoball, 1}}  },
        {"t", {{ItemId::TNT, 5}, {ItemId::Discoball, 1}}     },
    };
    for (const auto& [partner, reports] : cases) {
        SCOPED_TRACE(partner);
        Kitchen it({.Board = std::string("RNNNR\nNNd") + partner + "N\nNNNNN\nRNNNR\n"});
        it.board.Get<LevelInputSystem>().Swipe({2, 1}, {1, 0});
        it.board.Settle();
        EXPECT_EQ(it.reports, reports);
        EXPECT_EQ(it.board.Draw(), "NNNNN\nNNNNN\nNNNNN\nNNNNN\n");
    }
}

// The five reds and the partner make six rockets, which start with a column and then alternate.
TEST(SpecialItems, DiscoballsMakeRocketsOfBothKindsByTurns)
{
    struct Spawns {
        std::vector<int> rockets;
        void OnSpawned(const ItemSpawnedSignal& signal)
        {
            // Pieces that fall in are spawned too, but from another source.
            if (signal.spawnSource == SpawnSource::Discoball)
                rockets.push_back(signal.SpawnedItem.Id());
        }
    } spawns;
    Kitchen it({.Board = "RNRNR\nNNdrN\nRNRNN\n"});
    it.board.Bus().Subscribe(&spawns, &Spawns::OnSpawned);
    it.board.Get<LevelInputSystem>().Swipe({2, 1}, {1, 0});
    it.board.Settle();
    constexpr int column = ItemId::SingleAxisRocketVertical, row = ItemId::SingleAxisRocketHorizontal;
    EXPECT_EQ(spawns.rockets, (std::vector{column, row, column, row, column, row}));
}

// Compares the statistics' running count of items on the board with a fresh count from its
// drawing, after items have popped, combined, turned into others and fallen in.
TEST(SpecialItems, AreCountedAsLongAsTheyAreOnTheBoard)
{
    const struct {
        const char* name;
        const char* board;
        bool isCharged;
    } cases[] = {
        {"one that pops",             "rNtNN\n", false},
        {"one that pops twice",       "rNtNN\n", true },
        {"two that combine",          "rtNNN\n", false},
        {"with a discoball",          "drNtN\n", false},
        {"what it turns into others", "drRNN\n", false},
    };
    for (const auto& [name, drawing, isCharged] : cases) {
        // Each drawing is widened to nine cells, for instance to rNtNN####, so that it fits the
        // rows below. The last row keeps one special item of each kind, so their expected counts
        // aren't simply zero.
        SCOPED_TRACE(name);
        // No explosion reaches the last row.
        Kitchen it({.Board = std::string(drawing).insert(5, "####") + "#########\n#########\n#####rtdh\n",
                    .Groups = {"N"}});
        if (isCharged)
            it.At({0, 0}).ActivateEnhanced();
        // The item to play stands in the first cell in each case, and is swiped to the right.
        it.board.Get<LevelInputSystem>().Swipe({0, 0}, {1, 0});
        it.board.Settle();

        // The fresh count, taken from the letters of the settled board.
        std::map<int, int> counts;
        for (const char letter : it.board.Draw())
            if (letter != '#' && letter != '\n')
                ++counts[FromLetter(letter)];
        // An id that was never counted has no entry, which means the same as zero.
        const auto& counted = it.board.Get<LastPlayedLevelData>().TotalInBoardCounts;
        for (const int id :
             {ItemId::Rocket, ItemId::TNT, ItemId::Discoball, ItemId::Helibomb, ItemId::Red, ItemId::Gnome})
            EXPECT_EQ(counted.contains(id) ? counted.at(id) : 0, counts[id]) << it.board.Draw() << id;
    }
}

TEST(SpecialItems, HitWhatLiesUnderThemOnce)
{
    const struct {
        int itemId;
        int hits;
    } cases[] = {
        {ItemId::Rocket,                     1},
        {ItemId::SingleAxisRocketVertical,   1},
        {ItemId::SingleAxisRocketHorizontal, 1},
        {ItemId::RocketRocket,               1},
        // Once by its rows and once by its columns.
        {ItemId::TNTRocket,                  2},
        {ItemId::TNT,                        1},
        {ItemId::TNTTNT,                     1},
        {ItemId::DiscoballDiscoball,         1},
    };
    for (const auto& [itemId, hits] : cases) {
        SCOPED_TRACE(ItemId::GetName(itemId));
        // In the highest row, the half that flies up passes its own cell once more.
        Kitchen it({.Board = "NNN3NNN\nNNNNNNN\n", .Covers = {"...r...\n.......\n"}});
        // Layer 1, directly above the item whose health is measured.
        const GridIndex cell{3, 0, 1};
        it.board.Get<Level>().ReplaceItem(it.board.At(cell), itemId, SpawnSource::Combo);
        // Read again after the explosion, so the item must outlast the hits, of which two are the
        // most expected.
        const Item& under = *it.board.At({3, 0}).item;
        // A rocket or a TNT refuses hits in its first frames, so the pop has to wait.
        it.board.Run(5);
        it.Pop(cell);
        // The health lost is the number of hits, also where several come in the same frame.
        EXPECT_EQ(under.MaxHealth() - under.CurrentHealth(), hits);
    }
}

TEST(SpecialItems, DigOneLayerDeepButThroughEachOther)
{
    // Boxes protect what lies under them. Under the second TNT, the first one hits the next item at once.
    Kitchen it({.Board = "NNtNNNNNN\n", .Covers = {"XX..t....\n"}});
    it.Pop({2, 0});
    // The first TNT hits its neighbour at step 1 and the second TNT at step 2, together with the
    // item below that one. The second explodes 0.2 s later, at step 6, and reaches the next two
    // cells at 7 and 8. The items under the boxes stay unhit and are drawn as dots.
    EXPECT_EQ(it.Draw({2, 0}, 50ms), "..*1278..\n");
    // The boxes and the second TNT are gone from the upper layer.
    EXPECT_EQ(it.board.Draw(1), ".........\n");
}

TEST(SpecialItems, CarryJamAlong)
{
    // Jam is J, and e is a cell of that layer without it. A rocket that meets jam at {3, 0}
    // carries it on to the right, while the half that flies left stays free of it. A TNT brings
    // jam from its own cell to the two cells on either side, but doesn't spread what it merely
    // hits.
    const struct {
        const char* name;
        const char* board;
        const char* jam;
        const char* after;
    } cases[] = {
        {"from where they explode",   "NNrNNN\n", "..J...\n", "JJJJJJ\n"},
        {"from what a rocket passes", "NNrNNN\n", "...J..\n", "eeeJJJ\n"},
        {"not from what a TNT hits",  "NNtNNN\n", "...J..\n", "eeeJee\n"},
        {"into a TNT's cells",        "NNtNNN\n", "..J...\n", "JJJJJe\n"},
        {"into its own cell",         "NNrtNN\n", "..J...\n", "JJJJJJ\n"},
    };
    for (const auto& [name, board, jam, after] : cases) {
        SCOPED_TRACE(name);
        Kitchen it({.Board = board, .Covers = {jam}});
        it.Pop({2, 0});
        // Draws layer 1, in which the jam lies.
        EXPECT_EQ(it.board.Draw(1), after);
    }
}

// A TNT tries each of its cells several times, but jam doesn't come to what the TNT itself has uncovered.
TEST(SpecialItems, CarryNoJamToWhatTheyOpen)
{
    // The box at {1, 0} is the one cell that stays without jam: the blast tries to bring it in
    // just once, while the box still stands.
    Kitchen it({.Board = "RXtYW\n", .Underlays = {"..J..\n"}});
    it.Pop({2, 0});
    // The jam lies below the items here, so the layer under them is drawn.
    EXPECT_EQ(it.board.Draw(-1), "JeJJJ\n");
}

TEST(SpecialItems, CarryJamToWhereADiscoballMakesThem)
{
    // The jam starts on the rocket that is swiped together with the discoball. The red at {0, 0}
    // is turned into a rocket and has jam in its cell at the end, though the cells beside it in
    // the upper row have none.
    Kitchen it({.Board = "RNNN\nNNdr\n", .Covers = {"....\n...J\n"}});
    it.board.Get<LevelInputSystem>().Swipe({2, 1}, {1, 0});
    it.board.Settle();
    EXPECT_EQ(it.board.Draw(1), "Jeee\nJJJJ\n");
}

TEST(SpecialItems, CantBeHitWhileTheyAreMade)
{
    Kitchen it({.Board = "NNNN\n"});
    // Put isn't used, as it would run the board until the item can be hit.
    const ItemData rocket =
        it.board.Get<Level>().ReplaceItem(it.board.At({1, 0}), ItemId::Rocket, SpawnSource::Merge);
    // Refused in the frame of the spawn and the three after it, and accepted in the fifth. The
    // cell and the source play no part in the answer, so an empty source will do.
    for (int frame = 0; frame < 4; ++frame, it.board.Run())
        EXPECT_FALSE(rocket.item->CanBeHit({1, 0}, {})) << frame;
    EXPECT_TRUE(rocket.item->CanBeHit({1, 0}, {}));
}

TEST(SpecialItems, GiveTheirChargeOnce)
{
    // Declared before the board, so it is still there while the board is taken down.
    struct Meter {
        int charges = 0;
        void OnCharge(const EnhancedChargeGivenSignal&) { ++charges; }
    } meter;
    Kitchen it({.Board = "NrNtN\n"});
    it.board.Bus().Subscribe(&meter, &Meter::OnCharge);
    it.At({1, 0}).OweEnhancedCharge();
    it.At({3, 0}).OweEnhancedCharge();

    // Combinations remove items without a pop.
    it.board.Remove({1, 0});
    EXPECT_EQ(meter.charges, 1);
    // The clip, the pop and the despawn may all try to pay, but the count rises by one.
    it.Pop({3, 0});
    EXPECT_EQ(meter.charges, 2);
}

} // namespace
} // namespace game
