/*
 * Tests the planner on boards drawn as text. LadleKitchen connects it to real level data in a
 * container, runs it in the order that it requires and writes the plan back to the board, so that
 * the new matches can be counted and the board drawn again. One test checks the rules of a plan,
 * and how often it reaches three matches, on many seeded random boards. The other uses boards so
 * small that chance has no say in the result.
 */
#include "boosters/LadlePlanner.h"

#include "board/data/AutoMatchDisableData.h"
#include "board/data/ItemId.h"
#include "board/data/LevelData.h"
#include "board/data/LevelPlacementData.h"
#include "board/data/LevelTargetData.h"
#include "engine/Random.h"
#include "engine/container/Container.h"
#include "mechanics/MatchController.h"
#include "testing/DrawnLevel.h"

#include <gtest/gtest.h>
#include <set>

namespace game {
namespace {

// A board of ItemData records without Item objects.
class LadleKitchen {
public:
    explicit LadleKitchen(const DrawnLevel& level)
    {
        _container.Add<AutoMatchDisableData>();
        _container.Add<GameplayAreaOffset>();
        _container.Add<LadlePlanner>();
        _container.Add<LevelData>();
        _container.Add<LevelMatchData>();
        _container.Add<LevelPlacementData>();
        _container.Add<LevelTargetData>();
        _container.Add<MatchController>();
        _container.Open();
        const LevelParseData data = level.Parse();
        _container.Get<LevelPlacementData>().Initialize(data);
        auto& levelData = _container.Get<LevelData>();
        levelData.Initialize(data);
        // Runs on through all layers, so each item has an index of its own, by which the tests
        // recognise it after it has moved.
        int index = 0;
        for (int layer = levelData.BottomLayer(); layer <= levelData.TopLayer(); ++layer)
            for (const GridIndex& cell : levelData.Cells()) {
                // Ids counts its layers from 0, whatever number the bottom layer has.
                const int id = data.Ids[static_cast<std::size_t>(layer - levelData.BottomLayer())][cell];
                if (!ItemId::IsWallEmptyOrSeparator(id))
                    levelData.SetItem(cell.OnLayer(layer), {.Index = index++,
                                                            .Id = id,
                                                            .Color = ItemId::GetItemColor(id),
                                                            .Features = FeaturesOf(id)});
            }
    }

    const LevelData& Board() { return _container.Get<LevelData>(); }
    bool CanStir() { return _container.Get<LadlePlanner>().CanStir(); }

    LadlePlanner::Plan Stir()
    {
        auto& planner = _container.Get<LadlePlanner>();
        planner.Begin();
        for (int i = 0; i < LadlePlanner::TryCount; ++i)
            planner.Try();
        const LadlePlanner::Plan plan = planner.Finish();
        // The plan holds its own copies of the items and names each free cell once, so the order
        // of writing doesn't matter and no item is overwritten before it has been moved.
        for (const auto& [itemData, to] : plan.Placements)
            _container.Get<LevelData>().SetItem(to, itemData);
        return plan;
    }

    // How many special items the matches on the board would make now.
    int CountMerges()
    {
        _container.Get<LevelMatchData>().Initialize();
        const auto& matches = _container.Get<MatchController>().FindAll(MatchController::Growing::Ignored);
        return static_cast<int>(
            std::ranges::count_if(matches, [](const MatchInfo& match) { return !match.IsPop(); }));
    }

    // One letter for each cell and a line break after each row. Covers don't show: the item
    // beneath is drawn.
    std::string Draw()
    {
        std::string drawing;
        for (int y = 0; y < Board().Height(); ++y) {
            for (int x = 0; x < Board().Width(); ++x)
                drawing += Board()[{x, y}].IsNull() ? '.' : ToLetter(Board()[{x, y}].Id);
            drawing += '\n';
        }
        return drawing;
    }

private:
    // Whatever is neither a piece, a special item nor a bush counts as a box.
    static ItemFeatures FeaturesOf(int id)
    {
        return ItemId::IsMatchItem(id)     ? ItemFeatures::MatchItem
               : ItemId::IsSpecialItem(id) ? ItemFeatures::SpecialItem
               : id == ItemId::Bush        ? ItemFeatures::Bush
                                           : ItemFeatures::Box;
    }

    Container _container;
};

// The size, the number of colours and the cells all come from Random, so the seed set beforehand
// decides the whole board.
struct RandomBoard {
    std::string Pieces, Covers;

    RandomBoard()
    {
        const int width = Random::Range(6, 10), height = Random::Range(6, 12), colors = Random::Range(3, 6);
        for (int y = 0; y < height; ++y) {
            for (int x = 0; x < width; ++x) {
                // One roll decides the cell, so the limits add up: 5% become '#', 5% 'X', 4% a
                // special item and the remaining 86% a piece. A roll of 0.12 gives a special item.
                // With 3 colours the pieces are R, Y and W.
                const float chance = Random::Value();
                Pieces += chance < 0.05f   ? '#'
                          : chance < 0.1f  ? 'X'
                          : chance < 0.14f ? "hrtd"[Random::Range(0, 4)]
                                           : "RYWBG"[Random::Range(0, colors)];
                // A '#' never gets a cover.
                Covers += Random::Chance(0.05f) && Pieces.back() != '#' ? 'U' : '.';
            }
            Pieces += '\n';
            Covers += '\n';
        }
    }
};

TEST(LadlePlanner, MakesSomethingOfEveryBoard)
{
    int planned = 0, merges = 0, full = 0;
    constexpr int boardCount = 200;
    for (int seed = 0; seed < boardCount; ++seed) {
        // Covers the board as well as the tries, so the seed in the trace is enough to repeat a
        // failure.
        Random::Seed(seed);
        const RandomBoard random;
        SCOPED_TRACE("seed " + std::to_string(seed) + "\n" + random.Pieces + random.Covers);
        LadleKitchen kitchen({.Board = random.Pieces, .Covers = {random.Covers}});
        std::set<int> free;
        // Finds the free items by their features instead of asking the planner, so that its own
        // choice is put to the test.
        for (const GridIndex& cell : kitchen.Board().Cells())
            if (const ItemData& itemData = kitchen.Board()[cell];
                itemData.Has(ItemFeatures::Swipeable) && !kitchen.Board().HasMatchBlocker(cell))
                free.insert(itemData.Index);
        ASSERT_TRUE(kitchen.CanStir());

        const LadlePlanner::Plan plan = kitchen.Stir();
        std::set<int> items, cells;
        int resting = 0;
        for (const auto& [itemData, to] : plan.Placements) {
            items.insert(itemData.Index);
            cells.insert(to.SortValue());
            resting += itemData.gridIndex == to;
        }
        // Exactly the free items have been given a cell; a covered one in the plan would show up
        // here. Two items in one cell would leave fewer cells than items.
        ASSERT_EQ(items, free);
        ASSERT_EQ(cells.size(), free.size());
        ASSERT_LE(resting, 2) << kitchen.Draw();
        planned += plan.MatchCount;
        full += plan.MatchCount == 3;
        merges += kitchen.CountMerges();
    }
    // 200 * 95 / 100 = 190, so at least 191 boards must get all three matches.
    EXPECT_GT(full, boardCount * 95 / 100);
    // Neighbours don't prevent the merges.
    EXPECT_GE(merges, planned);
}

TEST(LadlePlanner, MovesWhatLiesFree)
{
    // The boards that can be stirred have just two free items, which can only change places. This
    // makes the drawing certain without a seed.
    const struct {
        const char* name;
        const char* board;
        const char* cover;
        bool canStir;
        const char* stirred;
    } cases[] = {
        {"nothing but one kind",      "RXRR", "....", false, ""    },
        {"the other kind is covered", "RYRR", ".U..", false, ""    },
        {"a special item is a kind",  "RXr#", "....", true,  "rXR#"},
        {"what is covered stays",     "RYB.", ".U..", true,  "BYR."},
    };
    for (const auto& [name, board, cover, canStir, stirred] : cases) {
        SCOPED_TRACE(name);
        LadleKitchen kitchen({.Board = board, .Covers = {cover}});
        ASSERT_EQ(kitchen.CanStir(), canStir);
        if (!canStir)
            continue;
        // Two free items are too few for even the smallest figure, which has four cells.
        EXPECT_EQ(kitchen.Stir().MatchCount, 0);
        EXPECT_EQ(kitchen.Draw(), std::string(stirred) + "\n");
    }
}

} // namespace
} // namespace game
