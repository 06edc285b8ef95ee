#pragma once

#include "engine/data/Json.h"
#include "testing/TestPlayer.h"

#include <nlohmann/json.hpp>

namespace game {

// A player in a build with two small cities, "ep01_ny" and "ep02_tokyo", without anything to be seen. Tiles
// cost 100 money each and are named after their cells: "tile_00" to "tile_22".
//     TestCity city;
//     ASSERT_TRUE(city.Load());
//     city.Map<EpisodeProgress>().UnlockTile({1, 1});
class TestCity : public TestPlayer {
public:
    // Binds what the map needs besides. It is called for each load.
    explicit TestCity(Fill fill = {});

    static Json Document(std::string_view episodeId);
    // Replaces a city's document. The game reads it at the next Load().
    void ShipCity(std::string_view episodeId, const Json& document);

    // Opens the map anew. False where there is no city to be had.
    bool Load();
    template <class T> T& Map() { return _map->Get<T>(); }

    // Builds all tiles but `count`, in an order that the map allows.
    void BuildAllBut(int count);

private:
    Fill _fill;
    Container* _map = nullptr;
};

} // namespace game
