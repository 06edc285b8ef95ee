/*
 * Puts each obstacle on a small board, hits it in different ways and checks that the level goal
 * agrees with what is left. The loops combine the rows of two tables, one of obstacles and one of
 * ways to hit. ObstacleKitchen builds the board for one obstacle, Play carries out one way, and
 * Count sums up the board before and after. Other tests hit one cell in quick succession, watch
 * obstacles land, and compare a reused item with its first look. An obstacle worth more than one
 * to its goal needs a case in Count besides its row.
 */
#include "board/data/ItemId.h"
#include "board/items/IMultiGrid.h"
#include "board/items/Item.h"
#include "board/level/Level.h"
#include "board/level/LevelGoalManager.h"
#include "board/level/LevelInputSystem.h"
#include "board/transactions/PopTransaction.h"
#include "board/transactions/TransactionManager.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/scene/Object.h"
#include "engine/scene/Transform.h"
#include "mechanics/ItemPool.h"
#include "specials/enhanced/EnhancedManager.h"
#include "testing/TestBoard.h"

#include <algorithm>
#include <fmt/format.h>
#include <gtest/gtest.h>
#include <set>

namespace game {
namespace {

enum class Layer { Under, Board, Over };
// Says which hits must weaken the obstacle. The goal is checked after the others, too.
enum class ReachedBy { Everything, SpecialItems, Nothing };

struct Kind {
    const char* name;
    // Compared with Item::GoalId, so items with different ids can belong to one obstacle.
    int goalId;
    // Three rows in the middle of the board. Dots are pieces.
    std::string_view drawing;
    Layer layer = Layer::Board;
    ReachedBy reachedBy = ReachedBy::Everything;
    // Letters for the cells {2, 3}, {3, 3}, {2, 4} and {3, 4}, in this order.
    std::string_view cans = "";
};

// A drawing needs nine characters, as the constructor reads them unchecked. The blender's
// ".E.E%.%.." stands for the rows ".E.", "E%." and "%..", which are two blenders, each with a % in
// the cell below.
constexpr Kind obstacles[] = {
    {"box", ItemId::Box1, "XXXxxxXXX"},
    {"chocolate", ItemId::Chocolate1, "KkKkkkKkK"},
    {"cookie jar", ItemId::CookieJar, "O..O..O.."},
    {"blender", ItemId::Blender, ".E.E%.%.."},
    {"donuts", ItemId::Donuts, "...D%.%%."},
    {"ice box", ItemId::IceBox, "...I%.%%.", Layer::Board, ReachedBy::Everything, "RYWB"},
    {"popsicle", ItemId::Popsicle, "S>>S>>..."},
    {"gnome", ItemId::Gnome, "NNNN.NNNN", Layer::Board, ReachedBy::SpecialItems},
    {"mushroom", ItemId::Mushroom, "M..M..M..", Layer::Board, ReachedBy::Nothing},
    {"biscuit", ItemId::Biscuit1, "123321123", Layer::Under},
    {"jam", ItemId::Jam, "J..J.....", Layer::Under},
    {"bush", ItemId::Bush, "UUUUUUUUU", Layer::Over},
    {"candy stick", ItemId::CandyStick, "CCCCCCCCC", Layer::Over},
};

// A board with the obstacle beside the cell {1, 3}, or, if it lies below the pieces, with that cell on it.
// The piece to the left of the cell makes a match there.
class ObstacleKitchen {
public:
    explicit ObstacleKitchen(const Kind& obstacle) : _obstacle(obstacle)
    {
        // Row 0 of the drawing goes to row 2 of the board, so its middle row is level with the
        // cell {1, 3}.
        for (int y = 0; y < 3; ++y)
            for (int x = 0; x < 3; ++x)
                if (const char letter = obstacle.drawing[static_cast<std::size_t>(3 * y + x)]; letter != '.')
                    Set(x + (obstacle.layer == Layer::Under ? 1 : 2), y + 2, letter);
        DrawnLevel level{.Board = _board, .Groups = {"RYWB"}};
        if (obstacle.layer == Layer::Under)
            level.Underlays = {_other};
        if (obstacle.layer == Layer::Over)
            level.Covers = {_other};
        if (!obstacle.cans.empty()) {
            _cans = _empty;
            for (int i = 0; i < 4; ++i)
                _cans[At(2 + i % 2, 3 + i / 2)] = obstacle.cans[static_cast<std::size_t>(i)];
            level.Cans = _cans;
        }
        board = std::make_unique<TestBoard>(level, TestBoard::Content::Shipped);
    }

    std::unique_ptr<TestBoard> board;

    void Put(const GridIndex& cell, int itemId)
    {
        board->Get<Level>().ReplaceItem(board->At(cell), itemId, SpawnSource::Combo);
    }

    ItemData FindFirst() const
    {
        const LevelData& levelData = board->Get<LevelData>();
        // The layers have no upper bound, so the obstacle must still be on the board. Cells whose
        // id differs from that of their item are passed over, as a large item also fills cells
        // beside its main one. Of the two blenders this finds the one at {2, 3}, because columns
        // are searched from the left.
        for (int layer = levelData.BottomLayer();; ++layer)
            for (int x = 1; x < levelData.Width(); ++x)
                for (int y = 2; y < levelData.Height(); ++y)
                    if (const ItemData& itemData = levelData[{x, y, layer}];
                        itemData.IsItem() && itemData.item->Id() == itemData.Id &&
                        itemData.item->GoalId() == _obstacle.goalId)
                        return itemData;
    }

    // The tests unpack this as [amount, strength]. Both are int, so a changed order of the fields
    // would still compile.
    struct Rest {
        // The amount that the goal still needs.
        int Amount = 0;
        // Counts layers, too.
        int Strength = 0;
    };
    Rest Count() const
    {
        const LevelData& levelData = board->Get<LevelData>();
        Rest rest;
        // A large item turns up in several cells but must count once.
        std::set<const Item*> counted;
        for (int layer = levelData.BottomLayer(); layer <= levelData.TopLayer(); ++layer)
            for (const GridIndex& cell : levelData.Cells()) {
                const Item* const item = levelData[cell.OnLayer(layer)].item;
                // Items whose own id is Jam are left out, so for that goal only items with another
                // id count.
                if (item == nullptr || item->GoalId() != _obstacle.goalId || item->Id() == ItemId::Jam ||
                    !counted.insert(item).second)
                    continue;
                const int health = item->CurrentHealth();
                // The 1 stands for the item itself: one with no health left still counts until it
                // is gone.
                rest.Strength += 1 + health;
                // An ice box with health 6 adds min(6, 4) = 4, donuts with health 3 add 3, and a
                // box adds 1 however many layers it has.
                rest.Amount += _obstacle.goalId == ItemId::IceBox ? std::min(health, 4)
                               : _obstacle.goalId == ItemId::Donuts || _obstacle.goalId == ItemId::Popsicle
                                   ? health
                                   : 1;
            }
        return rest;
    }

private:
    // Seven letters and a line break make 8 characters a row, so {1, 3} is character 25.
    static std::size_t At(int x, int y) { return static_cast<std::size_t>(8 * y + x); }
    void Set(int x, int y, char letter)
    {
        (_obstacle.layer == Layer::Board ? _board : _other)[At(x, y)] = letter;
    }

    // Only a reference, so the row has to outlive the kitchen. Those of the table do.
    const Kind& _obstacle;
    // Column 1 is yellow in rows 2 and 4 and blue in row 3. The yellow piece at {0, 3} completes
    // three in a column when it is swiped to the right.
    std::string _board = "RYWBRYW\n"
                         "WBRYWBR\n"
                         "RYWBRYW\n"
                         "YBRYWBR\n"
                         "RYWBRYW\n"
                         "WBRYWBR\n"
                         "RYWBRYW\n";
    // Has to stand before _other, which copies it: members are initialized in the order of their
    // declaration.
    const std::string _empty = ".......\n.......\n.......\n.......\n.......\n.......\n.......\n";
    std::string _other = _empty, _cans;
};

// Discoball marks the ways that need not reach the obstacle. Two discoballs together count as
// SpecialItem.
enum class Hit { Match, SpecialItem, Discoball };

struct Way {
    const char* name;
    Hit hit;
    // The item to tap or two to swap.
    int first = 0, second = 0;
    bool isEnhanced = false;
};

// With two ids, the second item is swiped from {0, 3} onto the first at {1, 3}. With one, the item
// at {1, 3} is tapped.
constexpr Way ways[] = {
    {"match", Hit::Match},
    {"rocket", Hit::SpecialItem, ItemId::Rocket},
    {"TNT", Hit::SpecialItem, ItemId::TNT},
    {"helibomb", Hit::SpecialItem, ItemId::Helibomb},
    {"discoball", Hit::Discoball, ItemId::Discoball, ItemId::Red},
    {"rockets", Hit::SpecialItem, ItemId::Rocket, ItemId::Rocket},
    {"TNT and rocket", Hit::SpecialItem, ItemId::TNT, ItemId::Rocket},
    {"two TNT", Hit::SpecialItem, ItemId::TNT, ItemId::TNT},
    {"helibombs", Hit::SpecialItem, ItemId::Helibomb, ItemId::Helibomb},
    {"helibomb with TNT", Hit::SpecialItem, ItemId::Helibomb, ItemId::TNT},
    {"discoball, rockets", Hit::Discoball, ItemId::Discoball, ItemId::Rocket},
    {"discoballs", Hit::SpecialItem, ItemId::Discoball, ItemId::Discoball},
    {"enhanced rocket", Hit::SpecialItem, ItemId::Rocket, 0, true},
    {"enhanced TNTs", Hit::SpecialItem, ItemId::TNT, ItemId::TNT, true},
    {"enhanced discoball", Hit::Discoball, ItemId::Discoball, ItemId::Yellow, true},
};

// Returns void because ASSERT_EQ needs that. A failure there leaves only this function, and the
// calling test goes on.
void Play(const Way& way, ObstacleKitchen& it)
{
    if (way.hit != Hit::Match) {
        it.Put({1, 3}, way.first);
        if (way.second != 0)
            it.Put({0, 3}, way.second);
    }
    if (way.isEnhanced) {
        auto& enhanced = it.board->Get<EnhancedManager>();
        enhanced.Fill(enhanced.RequiredPoints());
        // The phase is reached some time after the points are in, so it gets up to 600 frames.
        for (int i = 0; i < 600 && enhanced.Phase() != EnhancedPhase::Zapped; ++i)
            it.board->Run();
        ASSERT_EQ(enhanced.Phase(), EnhancedPhase::Zapped);
    }
    it.board->Run(20);
    auto& input = it.board->Get<LevelInputSystem>();
    if (way.hit == Hit::Match || way.second != 0)
        input.Swipe({0, 3}, {1, 0});
    else
        input.Tap({1, 3});
    it.board->Run();
}

TEST(Obstacles, CountWhateverHitsThem)
{
    for (const Kind& obstacle : obstacles)
        for (const Way& way : ways) {
            SCOPED_TRACE(std::string(obstacle.name) + ", " + way.name);
            ObstacleKitchen it(obstacle);
            const int before = it.Count().Strength;
            Play(way, it);
            it.board->FindMoves();
            const auto [amount, strength] = it.Count();
            // A goal that has received more than it asked for counts as done, hence the lower
            // limit of 0.
            EXPECT_EQ(std::max(it.board->Get<LevelGoalManager>().RemainingAmount(obstacle.goalId), 0), amount)
                << it.board->Draw();
            // A discoball need not weaken the obstacle, nor a match the gnome, nor anything the
            // mushroom.
            if (way.hit != Hit::Discoball &&
                (obstacle.reachedBy == ReachedBy::Everything ||
                 (obstacle.reachedBy == ReachedBy::SpecialItems && way.hit == Hit::SpecialItem)))
                EXPECT_LT(strength, before) << it.board->Draw();
        }
}

TEST(Obstacles, TakeHitsThatComeTogether)
{
    for (const Kind& obstacle : obstacles)
        // In one frame, and while it still moves from the last hit.
        for (const int frames : {0, 3}) {
            SCOPED_TRACE(obstacle.name);
            ObstacleKitchen it(obstacle);
            const int before = it.Count().Strength;
            auto& transactions = it.board->Get<TransactionManager>();
            // Two groups of four hits. With 0 frames between them, a group falls into one frame;
            // with 3, it spreads over nine, and 30 frames follow each group.
            for (int i = 0; i < 8; ++i) {
                // Each hit gets its own transaction, as the blender, for one, rejects a second hit
                // from the same one. The cell {2, 3} is part of each drawing but that of the jam.
                it.board->Get<Level>().PopFirstAvailable(
                    {2, 3}, PopSource(transactions.CreateTransaction<PopTransaction>()));
                if (i % 4 == 3)
                    it.board->Run(30);
                else
                    it.board->Run(frames);
            }
            it.board->FindMoves();
            const auto [amount, strength] = it.Count();
            EXPECT_EQ(std::max(it.board->Get<LevelGoalManager>().RemainingAmount(obstacle.goalId), 0), amount)
                << it.board->Draw();
            // Jam only goes where an explosion carries it.
            if (obstacle.reachedBy != ReachedBy::Nothing && obstacle.goalId != ItemId::Jam)
                EXPECT_LT(strength, before) << it.board->Draw();
        }
}

TEST(Obstacles, StirWhenTheyLand)
{
    for (const char* const falling : {"N\nR\n", "O\nR\n"}) {
        SCOPED_TRACE(falling);
        TestBoard board({.Board = falling}, TestBoard::Content::Shipped);
        // Follows the item itself, since it leaves this cell when it falls.
        const Item& item = *board.At({0, 0}).item;
        // Its hat or its lid.
        const auto stirs = [&item] {
            // Compares with exactly 0, so the motion has to end in the upright pose and not just
            // near it.
            return std::ranges::any_of(item.object().AllBelow<SpriteRenderer>(), [](SpriteRenderer* part) {
                return part->transform().LocalAngles().z != 0;
            });
        };
        board.Remove({0, 1});
        int framesInMotion = 0;
        for (int i = 0; i < 120; ++i) {
            board.Run();
            framesInMotion += stirs() ? 1 : 0;
        }
        EXPECT_GT(framesInMotion, 5) << board.Draw();
        EXPECT_FALSE(stirs());
    }
}

// All that is seen of an item.
std::string Describe(const Item& item)
{
    // Sprites are written as addresses, so two looks can be compared only within one run.
    // Positions and angles are left out.
    std::string look;
    for (const SpriteRenderer* const part : item.object().AllBelow<SpriteRenderer>())
        if (part->object().IsActiveInTree() && part->Tint().A > 0)
            look += fmt::format("{} {} {:.2f}\n", part->object().Name(), fmt::ptr(part->sprite()),
                                part->Tint().A);
    return look;
}

TEST(Obstacles, ComeBackFromThePoolAsNew)
{
    for (const Kind& obstacle : obstacles) {
        SCOPED_TRACE(obstacle.name);
        ObstacleKitchen it(obstacle);
        auto& pool = it.board->Get<ItemPool>();
        const ItemData placed = it.FindFirst();
        const auto spawn = [&]() -> Item& {
            // Both uses go through the same steps. A large item gets its cells and its visual
            // before OnSpawn.
            Item& item = pool.Spawn(placed.Id);
            item.ApplySpawnAttributes({});
            if (auto* const large = dynamic_cast<IMultiGrid*>(&item)) {
                large->SetProxyGrids(placed.gridIndex, it.board->Data());
                large->SetVisual();
            }
            item.OnSpawn(SpawnSource::BoardInitialization);
            return item;
        };
        Item& item = spawn();
        const std::string look = Describe(item);
        const int health = item.CurrentHealth();
        // The hit and five frames of its aftermath leave traces in the item, which the next spawn
        // has to remove.
        item.OnHit(placed.gridIndex, it.board->Cause());
        it.board->Run(5);
        pool.Despawn(item);
        // Items are reused after a pause.
        it.board->Run(80);
        const Item* again = &spawn();
        // Other items may come first. They are not given back, so the pool has to move on to the
        // one that was hit; the loop ends only with that one.
        while (again != &item)
            again = &spawn();
        EXPECT_EQ(Describe(*again), look);
        EXPECT_EQ(again->CurrentHealth(), health);
    }
}

} // namespace
} // namespace game
