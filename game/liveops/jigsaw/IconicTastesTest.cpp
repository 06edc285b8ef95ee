/*
 * Checks the jigsaws at three levels: the rules on plain records, the whole event with its
 * controller, and the parsing of the jigsaw data. Jigsaws builds the JSON that all three levels
 * share. IconicTastesTest runs the event on two small puzzles, where Build brings a tile's pieces
 * and Solve lays them. Its tests call Restart to read the record back, and ShipJigsaws before it
 * where the puzzles are to change between two runs.
 */
#include "engine/container/SignalBus.h"
#include "liveops/LiveopsManager.h"
#include "liveops/LiveopsSignals.h"
#include "liveops/jigsaw/IconicTastesTileLiveopsController.h"
#include "meta/map/episodes/EpisodeData.h"
#include "testing/TestLiveops.h"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

namespace game {
namespace {

// Steps holds the number of fitting pieces that each reward asks for.
struct Puzzle {
    std::string Name;
    int Width, Height;
    std::vector<int> Steps;
};

// Each step pays ten coins for each piece that it takes.
std::string Jigsaws(const std::vector<int>& tiles, const std::vector<Puzzle>& puzzles)
{
    // With puzzle steps {2, 6} this gives rewards of 20 and 60 coins, the sums that the claims
    // below are checked against.
    Json jigsaws = {
        {"tile_piece_counts", tiles        },
        {"puzzles",           Json::array()}
    };
    for (const Puzzle& puzzle : puzzles) {
        Json steps = Json::array();
        for (const int count : puzzle.Steps)
            steps.push_back({
                {"count",   count                                                           },
                {"rewards", Json::array({{{"reward_type", "coin"}, {"amount", 10 * count}}})}
            });
        jigsaws["puzzles"].push_back({
            {"name",    puzzle.Name  },
            {"w",       puzzle.Width },
            {"h",       puzzle.Height},
            {"rewards", steps        }
        });
    }
    return jigsaws.dump();
}

TEST(IconicTastesRulesTest, PiecesMakeRoomForEachOther)
{
    // Any number above zero would do, since each case lays at most one piece from the bag.
    constexpr int bag = 5;
    struct Case {
        const char* What;
        std::vector<int> Before;
        int Piece, Cell;
        std::vector<int> After;
        int Taken;
    };
    const Case cases[] = {
        {"into its place",
         {-1, -1, -1, -1, -1, -1, -1, -1, -1},
         4,                                                                           4,
         {-1, -1, -1, -1, 4, -1, -1, -1, -1},
         1                                                                                                                     },
        {"on itself",                         {-1, -1, -1, -1, 4, -1, -1, -1, -1}, 4, 4, {-1, -1, -1, -1, 4, -1, -1, -1, -1}, 0},
        {"from cell to cell",
         {-1, 7, -1, -1, -1, -1, -1, -1, -1},
         7,                                                                           7,
         {-1, -1, -1, -1, -1, -1, -1, 7, -1},
         0                                                                                                                     },
        // Takes the last of two equally near cells.
        {"beside one that fits",              {0, -1, 2, -1, 4, 5, 6, 7, 8},       1, 0, {0, -1, 2, 1, 4, 5, 6, 7, 8},        1},
        {"from the only free cell and back",
         {0, 3, 2, -1, 4, 5, 6, 7, 8},
         3,                                                                           0,
         {0, -1, 2, 3, 4, 5, 6, 7, 8},
         0                                                                                                                     },
        {"changing places",                   {-1, -1, 7, -1, -1, 8, -1, -1, -1},  7, 5, {-1, -1, 8, -1, -1, 7, -1, -1, -1},  0},
        {"out of the bag, pushing one aside",
         {-1, 5, -1, -1, -1, -1, -1, -1, -1},
         3,                                                                           1,
         {-1, 3, -1, -1, 5, -1, -1, -1, -1},
         1                                                                                                                     },
    };
    for (const Case& it : cases) {
        IconicTastesLiveopsData data;
        data.BagCount = bag;
        data.Placements = it.Before;
        // The result has to tell whether the board differs, so the expected value comes from
        // comparing both boards.
        EXPECT_EQ(PlacePiece(data, 3, it.Piece, it.Cell), it.Before != it.After) << it.What;
        EXPECT_EQ(data.Placements, it.After) << it.What;
        // Taken is 1 where the piece came out of the bag and 0 where it moved on the board or
        // stayed.
        EXPECT_EQ(data.BagCount, bag - it.Taken) << it.What;
    }
}

TEST(IconicTastesRulesTest, EachPlaceBelongsToTheNearestCell)
{
    const IconicTastesGrid grid{.Width = 3, .Height = 2, .Side = 100};
    // Half a side is 50, so an offset of 40 both ways must still lead back to the same cell.
    for (int cell = 0; cell < 6; ++cell)
        EXPECT_EQ(grid.FindCellAt(grid.CenterOf(cell) + Vec2(40, -40)), cell);
    EXPECT_EQ(grid.CenterOf(4), Vec2(0, 50));
    // The first two lie beyond the border and are pulled to the nearest column. The last two lie
    // on a line between cells: x = -50 gives exactly column 1, and y = 0 gives exactly row 1.
    const std::pair<Vec2, int> places[] = {
        {{-9000, 9000}, 3},
        {{9000, -10},   2},
        {{-50, 50},     4},
        {{-100, 0},     3},
    };
    for (const auto& [place, cell] : places)
        EXPECT_EQ(grid.FindCellAt(place), cell) << place.x << " " << place.y;
}

// Two small jigsaws, of which the first tile brings nearly all pieces.
struct IconicTastesTest : ::testing::Test, TestLiveops {
    // Puzzle "a" takes six of the first tile's seven pieces, which leaves one for the four cells
    // of "b". Only with the second tile's three can both be solved.
    IconicTastesTest()
        : TestLiveops(Jigsaws(
              {
                  7, 3
    },
              {{"a", 3, 2, {2, 6}}, {"b", 2, 2, {4}}}))
    {
    }

    // Looked up at each call, so no test holds on to a controller across Restart. The cast to a
    // reference throws if the event has another type.
    IconicTastesTileLiveopsController& Event()
    {
        return dynamic_cast<IconicTastesTileLiveopsController&>(*Manager().Find("iconic_tastes"));
    }
    // Needs a record, so the tests call Build before they use it.
    const IconicTastesLiveopsData& Record() { return *Event().Record(); }
    bool Build() { return Event().OnTileUnlocked({.Id = "iconic_tastes"}, 1); }
    // Puts each missing piece straight into its own cell. No piece may lie in a wrong one
    // beforehand: with all pieces on the board and some misplaced, the list of missing pieces
    // would be empty and [0] would read past it. The bag has to hold enough pieces as well.
    void Solve()
    {
        while (!AreAllPiecesInCorrectPlaces(Record().Placements)) {
            const int piece = FindPiecesInBag(Record().Placements)[0];
            Event().PlacePiece(piece, piece);
        }
    }
};

TEST_F(IconicTastesTest, AKillLosesNoPieceAndPaysNothingTwice)
{
    EXPECT_EQ(Event().State(), LiveopsState::Inactive);
    ASSERT_TRUE(Build());
    EXPECT_EQ(Record().BagCount, 7);
    // Taken before any claim, so the sums below show what the rewards alone have added.
    const int coins = Coins();

    // Here and there, until all lie where they belong.
    const std::pair<int, int> drops[] = {
        {0, 5},
        {3, 5},
        {5, 5},
        {1, 1},
        {2, 1},
        {4, 0},
        {0, 0},
        {4, 4},
        {2, 2},
        {3, 3}
    };
    // After the first six drops the board reads 4, 1, 3, 2, 0, 5 and the bag holds one piece.
    // Dropping 0 on cell 0 then swaps it with 4, and 2 on cell 2 swaps it with 3. The drops of 4
    // and 3 find them in place already.
    for (const auto& [piece, cell] : drops) {
        Event().PlacePiece(piece, cell);
        const std::string placed = ToJson(Record());
        const std::size_t onBoard = 6 - FindPiecesInBag(Record().Placements).size();
        // Wherever a piece was pushed, board and bag together must still hold the tile's seven.
        EXPECT_EQ(onBoard + static_cast<std::size_t>(Record().BagCount), 7);
        Restart();
        EXPECT_EQ(ToJson(Record()), placed);
    }
    ASSERT_TRUE(AreAllPiecesInCorrectPlaces(Record().Placements));
    EXPECT_TRUE(Event().GetNotification());

    // The later step is claimed first. The puzzle must stay until step 0 is claimed as well, which
    // is why the index is still 0 below.
    EXPECT_EQ(Event().ClaimRewards(1).size(), 1);
    EXPECT_TRUE(Event().ClaimRewards(1).empty());
    Restart();
    // Step 1 asks for six pieces and pays 60 coins, once, although it was claimed three times.
    EXPECT_EQ(Coins(), coins + 60);
    EXPECT_TRUE(Event().ClaimRewards(1).empty());
    EXPECT_EQ(Record().PuzzleIndex, 0);

    // The last one leads to the next puzzle, for which there is a piece.
    EXPECT_EQ(Event().ClaimRewards(0).size(), 1);
    Restart();
    // 60 and 20 coins for the two steps of "a".
    EXPECT_EQ(Coins(), coins + 80);
    EXPECT_EQ(Event().CurrentPuzzle()->Name, "b");
    EXPECT_EQ(Event().State(), LiveopsState::Started);
    EXPECT_EQ(Record().BagCount, 1);
    EXPECT_EQ(Record().Placements, std::vector<int>(4, -1));
    // No piece is laid and the popup hasn't been shown, so the new puzzle still counts as unseen.
    EXPECT_FALSE(Event().IsCurrentPuzzleShownBefore());
}

TEST_F(IconicTastesTest, PiecesThatAreLeftWaitForNewJigsaws)
{
    // Counts the ends of the event and gathers the progress of the finish reports, each closed by
    // a semicolon, so that a second report would show in the text.
    struct Ends {
        int Count = 0;
        void OnEnded(const LiveopsDeactivatedSignal&) { ++Count; }
        std::string Reported;
        void OnReport(const AnalyticsLiveopsFinishSignal& report) { Reported += report.Progress + ";"; }
    } ends;
    scene->Signals().Subscribe(&ends, &Ends::OnEnded);
    scene->Signals().Subscribe(&ends, &Ends::OnReport);
    // Two tiles bring 7 + 3 pieces, exactly the 6 + 4 that both puzzles take.
    ASSERT_TRUE(Build());
    ASSERT_TRUE(Build());
    Solve();
    Event().ClaimRewards(0);
    Event().ClaimRewards(1);
    // Four pieces are left for "b", so the event goes on without an end in between.
    EXPECT_EQ(ends.Count, 0);
    Solve();
    // The last claim gives rewards and ends the event, and all that may cause just one save.
    const int saves = server.Saves;
    Event().ClaimRewards(0);
    EXPECT_EQ(server.Saves, saves + 1);
    EXPECT_EQ(ends.Count, 1);
    // The progress of the solved puzzle, which shows that the report was made before the record
    // moved on.
    EXPECT_EQ(ends.Reported, "4/4;");
    EXPECT_EQ(Event().State(), LiveopsState::Inactive);

    // Pieces of further tiles wait for a jigsaw, and tiles after the list bring none.
    ASSERT_TRUE(Build());
    EXPECT_EQ(Event().State(), LiveopsState::Inactive);
    // The third tile finds no entry in the list of two, but it still counts as a tile.
    EXPECT_EQ(Record().BagCount, 0);
    // The next tile is the fourth, so it takes the entry 2 and not the 0 in third place.
    ShipJigsaws(Jigsaws(
        {
            7, 3, 0, 2
    },
        {{"a", 3, 2, {2, 6}}, {"b", 2, 2, {4}}}));
    Restart();
    ASSERT_TRUE(Build());
    EXPECT_EQ(Event().State(), LiveopsState::Inactive);
    EXPECT_EQ(Record().BagCount, 2);
    // The puzzle index already stands at 2, where "c" now appears. The two waiting pieces are
    // enough to start it without another tile.
    ShipJigsaws(Jigsaws(
        {
    },
        {{"a", 3, 2, {2, 6}}, {"b", 2, 2, {4}}, {"c", 3, 3, {9}}}));
    Restart();
    EXPECT_EQ(Event().State(), LiveopsState::Started);
    EXPECT_EQ(Record().Placements, std::vector<int>(9, -1));
    EXPECT_TRUE(Record().ClaimedSteps.empty());
}

TEST_F(IconicTastesTest, ABoardThatHasGrownGivesItsPiecesBack)
{
    ASSERT_TRUE(Build());
    // Two pieces fit, which is enough to claim step 0, and the third lies in a wrong cell. All
    // three have to come back.
    Event().PlacePiece(0, 0);
    Event().PlacePiece(1, 1);
    Event().PlacePiece(2, 5);
    Event().ClaimRewards(0);
    ShipJigsaws(Jigsaws(
        {
    },
        {{"a", 3, 3, {2, 9}}}));
    Restart();
    // Four in the bag and three from the board. The board had six cells and the puzzle now has
    // nine, so it is laid anew.
    EXPECT_EQ(Record().BagCount, 7);
    EXPECT_EQ(Record().Placements, std::vector<int>(9, -1));
    // Another jigsaw replaces it.
    ShipJigsaws(Jigsaws(
        {
    },
        {{"z", 1, 1, {1}}}));
    Restart();
    EXPECT_EQ(Event().State(), LiveopsState::Started);
    // Nothing was laid on the board of nine, so the count stays the same when the puzzle shrinks
    // to one cell.
    EXPECT_EQ(Record().BagCount, 7);
}

TEST_F(IconicTastesTest, ABoardWithOtherStepsCanStillBeSolved)
{
    const struct {
        std::vector<int> Steps;
        bool IsSolvedBefore;
    } cases[] = {
        {{6},       false},
        {{1, 6},    false},
        {{6},       true },
        {{1, 3, 6}, true },
    };
    // Claims 0 and 1 come out differently. With {6} both are dropped, solved or not. With {1, 6}
    // and a piece missing, claim 1 is dropped as it is the last step now. With {1, 3, 6} both
    // stay, since step 2 is still open.
    for (const auto& [steps, isSolvedBefore] : cases) {
        SCOPED_TRACE(fmt::format("{} steps, {}", steps.size(), isSolvedBefore));
        IconicTastesLiveopsData data{.State = LiveopsState::Started};
        data.Placements = {0, 1, 2, 3, 4, 5};
        if (!isSolvedBefore)
            data.Placements[5] = IconicTastesLiveopsData::NoPiece;
        // The puzzle had three steps, of which the first two were claimed.
        data.ClaimedSteps = {0, 1};
        const auto jigsaws = FromJson<IconicTastesReadonlyData>(Jigsaws(
            {
                7
        },
            {{"a", 3, 2, steps}}));
        ASSERT_TRUE(jigsaws);
        // The result isn't compared, because the case with three steps needs no change and gives
        // false.
        FitToJigsaws(data, *jigsaws);
        EXPECT_EQ(FindFault(data, *jigsaws), "");
        // Completes the unsolved boards, after which the last step must be open in each case:
        // without that claim the jigsaw could not end.
        data.Placements[5] = 5;
        EXPECT_TRUE(CanClaim(data, jigsaws->Puzzles[0], static_cast<int>(steps.size()) - 1));
    }
}

TEST_F(IconicTastesTest, OnlyRecordsThatCanBeRightAreTakenFromTheServer)
{
    ASSERT_TRUE(Build());
    Event().PlacePiece(0, 3);
    Json newer = Json::parse(ToJson(Record()));
    const int changes = newer["sync_count"];
    // A count above the current one, so that each damaged record below is refused for its damaged
    // column and not for being old. The last case puts the current count back to test just that.
    newer["sync_count"] = changes + 5;
    // The placements hold piece 0 twice, or piece 6 on a board whose pieces end at 5. The claims
    // name step 0 twice.
    const std::pair<const char*, Json> faults[] = {
        {"key",                    "other"               },
        {"state",                  2                     },
        {"puzzle_index",           -1                    },
        {"bag_count",              -1                    },
        {"next_piece_count_index", -1                    },
        {"placements",             {0, 0, -1, -1, -1, -1}},
        {"placements",             {6, -1, -1, -1, -1, 1}},
        {"claimed_steps",          {0, 0}                },
        {"sync_count",             changes               },
    };
    for (const auto& [column, value] : faults) {
        // Starts from the intact record each time, so no fault hides another.
        Json damaged = newer;
        damaged[column] = value;
        EXPECT_FALSE(Event().UpdateDataFromServer(damaged.dump())) << column << value;
    }
    player.log.Take();
    // Another version of the game has a larger jigsaw.
    Json larger = newer;
    // Nine cells and a claim of step 2 don't fit puzzle "a", which has six cells and two steps
    // here, yet the record is taken and fitted.
    larger["placements"] = {0, 1, 2, 3, 4, 5, 6, -1, -1};
    larger["claimed_steps"] = {0, 2};
    larger["sync_count"] = changes + 1;
    EXPECT_TRUE(Event().UpdateDataFromServer(larger.dump()));
    EXPECT_EQ(Record().Placements, std::vector<int>(6, -1));
    // Six were in the bag and seven lie on the larger board.
    EXPECT_EQ(Record().BagCount, 13);
    // Its count of five more is still ahead of the larger record's one more, so it is taken too.
    // The piece on cell 3 then shows that its board came along.
    newer["bag_count"] = 40;
    EXPECT_TRUE(Event().UpdateDataFromServer(newer.dump()));
    Restart();
    EXPECT_EQ(Record().BagCount, 40);
    EXPECT_EQ(Record().Placements[3], 0);
}

TEST(IconicTastesDataTest, RefusesJigsawsThatNobodyCouldSolve)
{
    // One sound puzzle first, to show that the refusals below come from what each case changes.
    EXPECT_TRUE(FromJson<IconicTastesReadonlyData>(Jigsaws(
        {
            3
    },
        {{"a", 2, 2, {1, 4}}})));
    // In order: no puzzles, a negative tile, no width, a million pieces, no steps, a last step
    // short of all four pieces, the same count twice, and a name that would lead out of its
    // folder.
    for (const std::string& jigsaws : {
             Jigsaws({3                     },
             {                    }
             ), Jigsaws({-3      },
             {{"a", 2, 2, {4}}                     }
             ), Jigsaws({3      },
             {{"a", 0, 2, {1}}                     }
             ),
             Jigsaws({3},
             {{"a", 1000, 1000, {1}}                     }
             ), Jigsaws({3       },
             {{"a", 2, 2, {}}                     }
             ),
             Jigsaws({3      },
             {{"a", 2, 2, {3}}                     }
             ), Jigsaws({3   },
             {{"a", 2, 2, {4, 4}}                     }
             ),
             Jigsaws({3   },
             {{"../a", 2, 2, {4}}}
             )
    })
        EXPECT_FALSE(FromJson<IconicTastesReadonlyData>(jigsaws)) << jigsaws;
}

} // namespace
} // namespace game
