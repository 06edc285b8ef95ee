/*
 * Tests the shapes of cities, the rules for their documents and the custom data of tiles. Most
 * cases take the document of ep01_ny from TestCity, change one place in it and read it with
 * FromJson(). The last test goes further and ships the changed city, restarts and loads it,
 * because there both the tile on the map and the log count.
 */
#include "meta/map/episodes/EpisodeData.h"

#include "engine/testing/CaughtLog.h"
#include "meta/map/episodes/MapData.h"
#include "testing/TestCity.h"

#include <fmt/ranges.h>
#include <gtest/gtest.h>

namespace game {
namespace {

TEST(EpisodeTiersShapeData, HasSixShapes)
{
    // Needs a row for each shape, since the loop below runs up to Count. The tiers are compared in
    // the order in which the shape lists them, which needn't be sorted: the first shape has 2, 0,
    // 1.
    const struct {
        std::vector<int> tiers;
        int tileCount;
        TileIndex hq;
    } shapes[] = {
        {{2, 0, 1},       8,  {1, 1}},
        {{2, 1, 0},       16, {2, 2}},
        {{2, 1, 0},       20, {2, 2}},
        {{3, 2, 1, 0},    24, {2, 2}},
        {{2, 3, 1, 0},    32, {3, 3}},
        {{4, 3, 2, 1, 0}, 48, {3, 3}},
    };
    for (int i = 0; i < EpisodeTiersShapeData::Count; ++i) {
        SCOPED_TRACE(i + 1);
        // Shapes are numbered from 1, but the rows from 0.
        const auto& shape = EpisodeTiersShapeData::Get(i + 1);
        std::vector<int> tiers;
        for (const auto& tier : shape.GetTierIndices())
            tiers.push_back(tier.Number);
        EXPECT_EQ(tiers, shapes[i].tiers);
        EXPECT_EQ(shape.GetTierTileCount(), shapes[i].tileCount);
        EXPECT_EQ(shape.GetHQIndex(), shapes[i].hq);
        EXPECT_EQ(shape.GetTierOfTileIndex(shapes[i].hq), EpisodeTiersShapeData::HQ);
    }
    // The second shape has five columns, 0 to 4. Its corner lies in the grid but has no tile,
    // while x = 5 is beyond the grid. Both must give NonPlayField.
    EXPECT_EQ(EpisodeTiersShapeData::Get(2).GetTierOfTileIndex({0, 0}), EpisodeTiersShapeData::NonPlayField);
    EXPECT_EQ(EpisodeTiersShapeData::Get(2).GetTierOfTileIndex({0, 1}), 2);
    EXPECT_EQ(EpisodeTiersShapeData::Get(2).GetTierOfTileIndex({5, 1}), EpisodeTiersShapeData::NonPlayField);
}

TEST(EpisodeData, PutsTheTourInOrder)
{
    Json document = TestCity::Document("ep01_ny");
    // Both lists are out of order on purpose. The tour needs three tiles here, or step 3 would be
    // refused.
    document["city_tour"] = Json::parse(R"({
        "required_tiles": ["tile_22", "tile_02", "tile_01"],
        "all_rewards": [{"step": 3, "rewards": []}, {"step": 1, "rewards": []}]
    })");
    const auto episode = FromJson<EpisodeData>(document.dump());
    ASSERT_TRUE(episode) << episode.Error();
    EXPECT_EQ(fmt::format("{}", episode->cityTourData.RequiredTileIDs),
              R"(["tile_01", "tile_02", "tile_22"])");
    EXPECT_EQ(episode->cityTourData.AllRewards.front().Step, 1);
}

// Players could not leave such a city, or not even enter it.
TEST(EpisodeData, RefusesCitiesThatCannotBePlayed)
{
    // Each case is a JSON pointer, the value put there and a piece of the expected message. Shape
    // 7 fails the range check, whereas shape 2 exists but wants 5 columns, which this document
    // doesn't have. Step 3 is out of reach because the tour of this document has fewer than three
    // tiles.
    const struct {
        const char *place, *value, *fault;
    } cases[] = {
        {"/shape_index",              "7",                                      "shape 7"    },
        {"/shape_index",              "2",                                      "5 columns"  },
        {"/tiles/1",                  "[]",                                     "column 1"   },
        {"/tiles/0/2",                "null",                                   "(0,2)"      },
        {"/tiles/1/1/cost",           "10",                                     "hq"         },
        {"/tiles/1/1/id",             R"("tower")",                             "(1,1)"      },
        {"/tiles/0/0/id",             R"("../tower")",                          "../tower"   },
        {"/tiles/0/0/cost",           "-1",                                     "-1"         },
        {"/tile_gains/0",             R"({"rewards": [{"reward_type": "x"}]})", "reward_type"},
        {"/tile_gains",               "[]",                                     "3 tiers"    },
        {"/city_tour/required_tiles", R"(["tower"])",                           "tower"      },
        {"/city_tour/required_tiles", R"(["tile_01", "tile_01"])",              "tile_01"    },
        {"/city_tour/all_rewards",    R"([{"step": 3}])",                       "step 3"     },
        {"/city_tour/all_rewards",    R"([{"step": 1}, {"step": 1}])",          "step 1"     },
    };
    for (const auto& [place, value, fault] : cases) {
        SCOPED_TRACE(place);
        Json document = TestCity::Document("ep01_ny");
        document[Json::json_pointer(place)] = Json::parse(value);
        const auto episode = FromJson<EpisodeData>(document.dump());
        EXPECT_FALSE(episode);
        // Looks at the message too, so that a case can't pass because some other rule refused the
        // document.
        EXPECT_NE(episode.Error().find(fault), std::string::npos) << episode.Error();
    }
}

struct Fountain {
    int Jets = column("jets", 1);
};
// Registered before the tests start, so LogTileDataFaults() finds the check when the city is
// loaded.
REGISTER_TILE_DATA("tile_fountain", Fountain);

TEST(EpisodeData, ChecksWhatTilesHaveOfTheirOwn)
{
    // An empty object is valid and gives the default of 1. A string or null is no object, so there
    // is no Fountain at all.
    const struct {
        const char* data;
        std::optional<int> jets;
    } cases[] = {
        {R"({"jets": 5})", 5           },
        {"{}",             1           },
        {R"("five")",      std::nullopt},
        {"null",           std::nullopt},
    };
    TestCity city;
    for (const auto& [data, jets] : cases) {
        SCOPED_TRACE(data);
        Json document = TestCity::Document("ep01_ny");
        document["tiles"][0][1] = {
            {"id",          "tile_fountain"  },
            {"custom_data", Json::parse(data)}
        };
        // The replaced tile may have been a landmark, and a tour that names a tile outside the
        // city is refused.
        document["city_tour"]["required_tiles"] = Json::array();
        city.ShipCity("ep01_ny", document);
        city.Restart();
        // Drops the lines logged so far, so that the search below sees only those of this load.
        city.log.Take();
        // Has to succeed in all four cases: faulty custom data must not keep the player out of the
        // city.
        ASSERT_TRUE(city.Load());
        const auto fountain = city.Map<MapData>().FindTile("tile_fountain")->GetCustomData<Fountain>();
        EXPECT_EQ(fountain ? std::optional(fountain->Jets) : std::nullopt, jets);
        // The line must be in the log exactly when the data couldn't be read.
        EXPECT_EQ(city.log.Take().find("valid custom tile data: tile_fountain") == std::string::npos,
                  jets.has_value());
    }
}

} // namespace
} // namespace game
