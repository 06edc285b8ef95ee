/*
 * Checks that the shuffle of MapData is repeatable, keeps tiles within their tiers and leaves the
 * shared random generator untouched. The first two tests build a city from a document and a seed,
 * and compare it as a string of short ids. That string lists the cells in the order of Tiles(), so
 * a position in it stands for a cell.
 */
#include "meta/map/episodes/MapData.h"

#include "app/persistence/DatabaseManager.h"
#include "engine/Random.h"
#include "testing/TestCity.h"

#include <gtest/gtest.h>

namespace game {
namespace {

// The ids column by column, without "tile_".
std::string Arrangement(const MapData& mapData)
{
    std::string arrangement;
    for (const TileData& tile : mapData.Tiles())
        arrangement += tile.Id.substr(tile.Id.find('_') + 1) + " ";
    return arrangement;
}

std::string ArrangementFor(TestCity& city, int seed, const Json& document)
{
    const auto episode = FromJson<EpisodeData>(document.dump());
    EpisodeStatusData status = EpisodeStatusData::CreateFrom(*episode);
    status.ShuffleSeed = seed;
    MapData mapData;
    // MapData keeps a pointer to the episode, which is why the string is made before both go out
    // of scope.
    mapData.Initialize(*episode, city.Get<DatabaseManager>().User().Replace(status));
    return Arrangement(mapData);
}

// A change here moves every player's buildings.
TEST(MapData, ArrangesACityForEver)
{
    TestCity city;
    const Json document = TestCity::Document("ep01_ny");
    // Corners only trade with corners, and sides with sides. Here 20 stands in the cell of 02, and
    // 12 in that of 01.
    EXPECT_EQ(ArrangementFor(city, 0, document), "00 12 20 21 hq 01 02 10 22 ");
    EXPECT_EQ(ArrangementFor(city, 999'999, document), "00 12 20 01 hq 10 02 21 22 ");
}

TEST(MapData, MovesTilesWithinTheirTier)
{
    TestCity city;
    Json document = TestCity::Document("ep01_ny");
    // Pins tile 01 to its cell, which leaves the sides 10, 12 and 21 to move.
    document["tiles"][0][1]["fixed_pos"] = true;
    std::set<std::string> arrangements;
    for (int seed = 0; seed < 100; ++seed) {
        const std::string arrangement = ArrangementFor(city, seed, document);
        arrangements.insert(arrangement);
        // Each entry takes three characters, two for the id and one for the space, so place 4
        // starts at character 12.
        const auto at = [&](std::size_t place) { return arrangement.substr(place * 3, 2); };
        EXPECT_EQ(at(4), "hq");
        EXPECT_EQ(at(1), "01");
        EXPECT_TRUE(at(0) == "00" || at(0) == "22");
        EXPECT_TRUE(at(2) == "02" || at(2) == "20");
    }
    // Two pairs of corners whose tiles can change places, and three sides in any order.
    EXPECT_EQ(arrangements.size(), 2 * 2 * 6);
}

TEST(MapData, LeavesChanceAsItWas)
{
    TestCity city;
    Random::Seed(5);
    const int expected = Random::Range(0, 1'000'000);
    const auto episode = FromJson<EpisodeData>(TestCity::Document("ep01_ny").dump());
    const auto status = city.Get<DatabaseManager>().User().Replace(EpisodeStatusData::CreateFrom(*episode));
    // Seeds again after the status is stored, so that only Initialize runs between the seed and
    // the draw. A state that it failed to restore would give another number.
    Random::Seed(5);
    MapData().Initialize(*episode, status);
    EXPECT_EQ(Random::Range(0, 1'000'000), expected);
}

} // namespace
} // namespace game
