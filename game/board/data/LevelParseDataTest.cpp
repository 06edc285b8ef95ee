/*
 * Feeds maps to the constructor of LevelParseData and checks the level that comes out, or that an
 * exception is thrown. Several tests start from mapText, a valid map, and change single values by
 * their place in the JSON, so that a refusal can be put down to that change. The others draw a
 * small board with DrawnLevel, some of them changing the drawn map before it is parsed. Each test
 * parses its own level, so they share nothing but constant text.
 */
#include "board/data/LevelParseData.h"

#include "board/data/ItemId.h"
#include "testing/DrawnLevel.h"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

namespace game {
namespace {

using Json = nlohmann::ordered_json;

LevelParseData Parse(const Json& map)
{
    // The map goes through text, so that reading the JSON is tested too. Without a property
    // "levelName" the level is called "level_00001.json" after this key.
    return LevelParseData({.Key = "level_00001", .Content = map.dump()});
}

// Two rows of spawn queue, the row that ends them, and a board of two rows.
const char* const mapText = R"json({
    "width": 3, "height": 5, "tilewidth": 64, "orientation": "orthogonal",
    "layers": [
        {"name": "under", "type": "tilelayer", "data": [0, 0, 0,  0, 0, 0,  0, 0, 0,  0, 0, 0,  0, 53, 0]},
        {"name": "main", "type": "tilelayer", "data": [1, 25, 42,  2, 25, 0,  16, 16, 16,  0, 27, 28,  11, 28, 28],
         "properties": [{"name": "move", "type": "int", "value": 25}, {"name": "goals", "value": "match_red 10, ice_box 2"},
                        {"name": "enhanced_points", "value": 40}, {"name": "max_board_gnome", "value": 2}]},
        {"name": "ice_box", "type": "tilelayer", "data": [0, 0, 0,  0, 0, 0,  0, 0, 0,  0, 1, 0,  0, 4, 0],
         "properties": [{"name": "data", "value": true}]},
        {"name": "group1", "type": "objectgroup", "objects": [{"gid": 1, "x": 0}, {"gid": 41}],
         "properties": [{"name": "weight", "value": 0.5}]},
        {"name": "group2", "type": "objectgroup", "objects": [{"gid": 42}],
         "properties": [{"name": "target_columns", "value": "1, 3:1"}]}
    ]
})json";

TEST(LevelParseData, ReadsAMap)
{
    const LevelParseData level = Parse(Json::parse(mapText));

    EXPECT_EQ(level.Width, 3);
    // The first tile 16 of "main" has index 6, and 6 / 3 = 2 rows of queue lie above it. The board
    // begins after the marked row, so 5 - 3 = 2 rows are left.
    EXPECT_EQ(level.Height, 2);
    EXPECT_EQ(level.MoveCount, 25);
    EXPECT_EQ(level.RequiredPointsForEnhanced, 40);
    // "under" comes before "main", so Ids[0] is layer -1 and Ids[1] is the main layer. The data
    // layer "ice_box" and the groups get no grid.
    EXPECT_EQ(level.BottomLayer, -1);
    EXPECT_EQ(level.MainId(0, 0), ItemId::Wall);
    EXPECT_EQ(level.MainId(1, 0), ItemId::IceBox);

    // The layers of a biscuit are its health, and the ice box gets the colours of the data layer.
    EXPECT_EQ(level.Ids[0][GridIndex(1, 1)], ItemId::Biscuit1);
    // Tile 53 is the third in the biscuit's row of ids, which makes its health 3.
    EXPECT_EQ(level.Attributes[0][GridIndex(1, 1)].InitialHealth, 3);
    // The data layer has the tiles 1, 0 and 4, 0 in these four cells, and a 0 repeats the colour
    // before it.
    EXPECT_EQ(level.Attributes[1][GridIndex(1, 0)].Contents,
              (std::array{ItemColor::Red, ItemColor::Red, ItemColor::Blue, ItemColor::Blue}));

    // The row next to the board comes first.
    ASSERT_EQ(level.SpawnQueues.size(), 3u);
    ASSERT_EQ(level.SpawnQueues[0].size(), 2u);
    // Column 1 has tile 1 in the map's first row and tile 2 in its second, so the 2 leads.
    EXPECT_EQ(level.SpawnQueues[0][0].ItemId, ItemId::Yellow);
    EXPECT_EQ(level.SpawnQueues[0][1].ItemId, ItemId::Red);
    // Tile 25, which fills this column of the queue, is skipped and leaves no gap to wait for.
    EXPECT_TRUE(level.SpawnQueues[1].empty());

    ASSERT_EQ(level.SpawnGroups.size(), 2u);
    // 0.5 has an exact float, so it can be compared without a tolerance.
    EXPECT_EQ(level.SpawnGroups[0].Weight, 0.5f);
    EXPECT_EQ(level.SpawnGroups[0].Items[1].ItemId, ItemId::CookieJar);
    // "1" is the first spawner of column 1, whose top cell is a wall, so it fills row 1, counted
    // from 0. "3:1" is the first spawner of column 3, which begins at the top. The blank after the
    // comma does no harm.
    EXPECT_EQ(level.SpawnGroups[1].TargetCells, (std::vector<GridIndex>{
                                                    {0, 1},
                                                    {2, 0}
    }));
}

TEST(LevelParseData, GoalsAndLimits)
{
    const LevelParseData level = Parse(Json::parse(mapText));
    // An item that is no goal gives 0, so a missing goal fails the comparisons below as well.
    const auto amountOf = [&](int id) {
        for (const Goal& goal : level.Goals)
            if (goal.ItemGoalId == id)
                return goal.Amount;
        return 0;
    };
    EXPECT_EQ(amountOf(ItemId::Red), 10);
    // The level's amount counts, not the four cans on the board.
    EXPECT_EQ(amountOf(ItemId::IceBox), 2);
    // Obstacles are goals by themselves, even those in the queue.
    EXPECT_EQ(amountOf(ItemId::Biscuit1), 1);
    // This gnome stands in the queue of column 3 and nowhere on the board.
    EXPECT_EQ(amountOf(ItemId::Gnome), 1);
    // Two goals are named and two are added. The cookie jar in group1 adds none, because what a
    // group may bring isn't counted as an obstacle of the level.
    EXPECT_EQ(level.Goals.size(), 4u);

    // A goal limits how many of its obstacles are spawned, but not how many match items.
    EXPECT_TRUE(level.HasMaxCountFor(ItemId::Gnome));
    EXPECT_FALSE(level.HasMaxCountFor(ItemId::Red));
}

TEST(LevelParseData, JamWantsTheWholeBoard)
{
    // One J is drawn, but the goal below asks for 2, as many as there are cells with an R. The
    // amount thus follows the board and not the number of jam tiles.
    const LevelParseData level = DrawnLevel{.Board = "###\n"
                                                     "RR.\n",
                                            .Covers = {"...\n"
                                                       "J..\n"},
                                            .Goals = "match_red 2"}
                                     .Parse();
    // The named goal keeps its place at the front, and the added one follows it.
    ASSERT_EQ(level.Goals.size(), 2u);
    EXPECT_EQ(level.Goals[1].ItemGoalId, ItemId::Jam);
    EXPECT_EQ(level.Goals[1].Amount, 2);
}

TEST(LevelParseData, RefusesFaultyMapsWithThePlace)
{
    // The change runs later than this call, so it holds copies of the path and the value. Indices
    // in a path count from 0: "/layers/1/data/12" is the thirteenth tile of "main", which in a map
    // 3 wide is column 1, row 5 of the messages.
    const auto set = [](const char* path, Json value) {
        return [path, value](Json& map) { map[Json::json_pointer(path)] = value; };
    };
    // A change can break several rules, and the message shows which check comes first: a width of
    // 10 doesn't fit the number of tiles either, but the width is looked at earlier. If group2 has
    // nothing but tile 1, red is the one colour in three neighbouring columns, which is refused
    // although no column has three cells. 0xA0000001 is tile 1 with rotation bits, which aren't
    // accepted on an ordinary item.
    const struct {
        std::function<void(Json&)> change;
        const char* message;
    } cases[] = {
        {set("/width",                       10),                 "the map is 10 wide: boards have 1 to 9 columns"                                  },
        {set("/height",                      4),                  "under: it has 15 tiles instead of 3 x 4"                                         },
        {set("/height",                      5e51),               "the map: 'height' can't be 5e+51"                                                },
        {set("/layers/4/objects",            {{{"gid", 1}}}),     "column 1: the groups of spawner 1 have only one colour"                          },
        {set("/layers/1/data/12",            99),                 "main, column 1, row 5: there is no item for tile 99"                             },
        {set("/layers/1/data/12",            0xA0000001u),
         "main, column 1, row 5: there is no item for tile 2684354561"                                                                              },
        {set("/layers/1/data/12",            -1),                 "main: -1 is no tile"                                                             },
        {set("/layers/1/data/12",            26),                 "main, column 1: a spawn separator has no cell below it"                          },
        {set("/layers/1/data/12",            13),                 "column 1: there is no layer 'group3'"                                            },
        {set("/layers/1/data",               "eJxjYGBg"),         "main: the tiles have to be saved as CSV"                                         },
        {set("/layers/1/properties/0/name",  "moves"),            "no layer has the property 'move'"                                                },
        {set("/layers/1/properties/0/value", 0),                  "main, property 'move': a level needs a move"                                     },
        {set("/layers/1/properties/1/value", "match_red ten"),
         "main, property 'goals': 'ten' is no number from 0 to 9999"                                                                                },
        {set("/layers/1/properties/1/value", "red 10"),           "main, property 'goals': there is no item 'red'"                                  },
        {set("/layers/1/properties/2/name",  "enhanced"),         "main, property 'enhanced' is unknown"                                            },
        {set("/layers/2/data/10",            31),                 "ice_box, column 2, row 4: tile 31 is no colour of a can"                         },
        {set("/layers/1/data/11",            1),
         "main, column 2, row 4: the item's other cells have to be marked with tile 28"                                                             },
        {set("/layers/1/data/9",             28),                 "main, column 1, row 4: this tile belongs to no item"                             },
        {set("/layers/1/data/9",             ItemId::Popsicle),   "main, column 1, row 4: the popsicle has no stick"                                },
        {set("/layers/0/data/9",             ItemId::CandyStick),
         "under, column 1, row 4: a candy stick lies on the topmost layer"                                                                          },
        {set("/layers/1/data/0",             27),                 "main, column 1, row 1: tile 27 can't be spawned"                                 },
        {set("/layers/1/data/12",            0),                  "main, column 1: the queue has no cell below it"                                  },
        {set("/layers/1/data/0",             43),                 "main, column 1, row 1: tile 43 can't be spawned"                                 },
        {set("/layers/3/objects/1/gid",      34),
         "group1: a box can't fall, but the group feeds spawner 1 of column 2"                                                                      },
        {set("/layers/2/name",               "icebox"),           "icebox: a layer with the property 'data' is called like the item "
                                          "that it describes, and there is one for each item"},
        {set("/layers/3/objects",            Json::array()),      "group1: a spawn group has 1 to 64 items"                                         },
        {set("/layers/3/name",               "group6"),           "group6: spawn groups are called group1 to group5, each once"                     },
        {set("/layers/4/properties/0/value", "1:2"),
         "group2, property 'target_columns': there is no spawner '1:2'"                                                                             },
    };
    for (const auto& [change, message] : cases) {
        // A fresh map for each case, so that one change can't hide behind another.
        Json map = Json::parse(mapText);
        change(map);
        try {
            Parse(map);
            // Reached if nothing was thrown. The failure is recorded without ending the test, so
            // the remaining cases still run.
            ADD_FAILURE() << "accepted: " << message;
        } catch (const std::exception& error) {
            // The whole text is compared, because the place in it is what helps to find the fault
            // in the editor.
            EXPECT_STREQ(error.what(), message);
        }
    }
}

TEST(LevelParseData, TheFirstGroupFeedsSpawnersThatNoGroupNames)
{
    Json map = Json::parse(mapText);
    // This replaces the weight of group1, so both groups now name columns: group1 column 3, group2
    // columns 1 and 3.
    map["layers"][3]["properties"][0] = {
        {"name",  "target_columns"},
        {"value", "3"             }
    };
    const LevelParseData level = Parse(map);
    const std::vector<const SpawnGroup*> groups = level.FindGroupsOf({1, 0});
    // No group names column 2, and none is without target cells, so the last rule of FindGroupsOf
    // picks group1. Its weight is 0 now, but it stays, as there is no other group to prefer.
    ASSERT_EQ(groups.size(), 1u);
    EXPECT_EQ(groups[0]->GroupId, ItemId::Group1);
}

TEST(LevelParseData, ACandyStickCoversOnlyItemsOfOneCell)
{
    // The board has an item of two by two cells at the top and two items of one cell in the last
    // row. The argument draws the layer above it, where C is the candy stick.
    const auto parse = [](std::string_view stick) {
        return DrawnLevel{.Board = "I%\n%%\nRX\n", .Covers = {stick}}.Parse();
    };
    EXPECT_NO_THROW(parse("..\n..\n.C\n"));
    // Here the stick lies on the large item's own cell, and in the next case on one of the cells
    // marked as belonging to it. Both would leave part of the item uncovered.
    EXPECT_THROW(parse("C.\n..\n..\n"), std::exception);
    EXPECT_THROW(parse("..\n.C\n..\n"), std::exception);
}

// A spawn group of weight 0 only fills cells of the first board, so it may contain boxes.
TEST(LevelParseData, AGroupThatIsNeverDrawnMayHaveItemsThatStand)
{
    // The row above "==" is the queue, and the second column of it draws from the first group,
    // which holds the box.
    Json map = Json::parse(DrawnLevel{
        .Board = "Y?\n==\n??\n", .Groups = {"X", "RY"}
    }
                               .ToMap());
    EXPECT_THROW(Parse(map), std::exception);
    // Weight 0 takes the first group away from the spawners, because the second one has weight.
    map["layers"][1]["properties"][0]["value"] = 0;
    // The queue still draws from it.
    EXPECT_THROW(Parse(map), std::exception);
    // The second tile of the map's first row is the queue of column 2. Without it the group fills
    // nothing but cells of the first board.
    map["layers"][0]["data"][1] = ItemId::Empty;
    EXPECT_NO_THROW(Parse(map));
}

TEST(LevelParseData, RefusesGoalsThatAskForMoreThanComes)
{
    // The two gnomes of the queue are added to what the goal names.
    EXPECT_NO_THROW(DrawnLevel({.Board = "NN\n==\nNR\n", .Groups = {"RY"}, .Goals = "gnome 1"}).Parse());
    // Three gnomes come, two from the queue and one on the board. Goal 1 makes 1 + 2 = 3, which is
    // just enough, and goal 2 makes 4, which is too many.
    EXPECT_THROW(DrawnLevel({.Board = "NN\n==\nNR\n", .Groups = {"RY"}, .Goals = "gnome 2"}).Parse(),
                 std::exception);

    // A group of weight 0 brings no more than its cells on the first board.
    const auto parse = [](const char* goals, int weight, int limit) {
        Json map = Json::parse(DrawnLevel{
            .Board = "??RY\n", .Groups = {"N", "RY"},
                 .Goals = goals
        }
                                   .ToMap());
        map["layers"][1]["properties"][0]["value"] = weight;
        // This limits how many gnomes may come in the whole level.
        map["layers"][0]["properties"].push_back({
            {"name",  "max_life_gnome"},
            {"value", limit           }
        });
        return Parse(map);
    };
    // Two cells draw from the gnomes' group, so two gnomes come at weight 0 and a goal of 3 can't
    // be met, although the limit of 9 would allow it.
    EXPECT_NO_THROW(parse("gnome 2", 0, 9));
    EXPECT_THROW(parse("gnome 3", 0, 9), std::exception);
    // With weight the spawners keep bringing gnomes, so the limit decides: 9 can be reached, 10
    // can't.
    EXPECT_NO_THROW(parse("gnome 9", 1, 9));
    EXPECT_THROW(parse("gnome 10", 1, 9), std::exception);
}

TEST(LevelParseData, RefusesMoreGoalsThanTheScreenShows)
{
    // No goals are named, so the four obstacles of the first row become goals by themselves. The
    // colours below them add none.
    EXPECT_EQ(DrawnLevel{.Board = "XUNM\nRYRY\n"}.Parse().Goals.size(), 4u);
    const DrawnLevel level{.Board = "XUNMI\nRYRY%\n"};
    EXPECT_THROW(level.Parse(), std::exception);
}

} // namespace
} // namespace game
