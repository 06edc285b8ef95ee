/*
 * Buys a whole city and checks which purchases bring coins from the tour. The fixture starts a
 * game, opens the map and hands out the money. The test then buys tiles until the tour is
 * complete, and loads the map again to see that nothing is paid twice. Buy leaves out the usual
 * gains of a tile, so its results are the tour's presents alone.
 */
#include "meta/map/tour/CityTourManager.h"

#include "app/startup/SceneManager.h"
#include "economy/PlayerInventoryModel.h"
#include "engine/scene/Object.h"
#include "engine/ui/EventSystem.h"
#include "meta/liveops/MetaLiveopsButtonWidget.h"
#include "meta/liveops/MetaLiveopsButtons.h"
#include "meta/map/MapManager.h"
#include "meta/map/episodes/MapData.h"
#include "meta/map/tiles/Tile.h"
#include "testing/Finger.h"

#include <algorithm>
#include <gtest/gtest.h>

namespace game {
namespace {

// A rich player who has just come to the first city.
struct CityTourTest : ::testing::Test {
    TestGame game;

    void SetUp() override
    {
        game.BeginAtLevel(2);
        Open();
        Get<PlayerInventoryModel>().Money.Increment(100'000);
        game.RunFrames(60);
    }

    void Open()
    {
        ASSERT_TRUE(game.RunUntilIn(SceneType::Meta));
        game.RunFrames(300); // the headquarters lands
    }

    template <class T> T& Get() { return game.Scene().Get<T>(); }

    // Gives the first locked tile of the wanted kind, or null if there is none.
    const TileData* FindForSale(bool isLandmark)
    {
        for (const TileData& tile : Get<MapData>().Tiles())
            if (Get<MapData>().GetTileStatus(tile.tileIndex) == TileStatus::Locked &&
                Get<CityTourManager>().IsCityTourTile(tile) == isLandmark)
                return &tile;
        return nullptr;
    }
    // Returns the coins beyond the usual gains of the tile's tier.
    int Buy(const TileData& tile)
    {
        const MapData& city = Get<MapData>();
        const int tier = city.Shape().GetTierOfTileIndex(tile.tileIndex);
        const int gains = city.GetTileUnlockGains(tier).front().Amount, before = Coins().Get();
        EXPECT_TRUE(Get<MapManager>().TryUnlockTile(tile.tileIndex));
        const int after = Coins().Get();
        // Runs 600 frames in all, going back after every 20, so that popups which follow one
        // another are closed too.
        for (int i = 0; i < 30; ++i) {
            game.RunFrames(20);
            // Takes what is offered.
            Finger(game).GoBack();
        }
        // The balance was read right after the purchase and already held the unclaimed coins. By
        // now all of them must be claimed.
        EXPECT_EQ(Coins().GetClaimedAmount(), after);
        // With 200 coins before, 260 after and usual gains of 10, the tour has paid 50.
        return after - before - gains;
    }
    CountableInventoryItem& Coins() { return Get<PlayerInventoryModel>().Coin; }
    bool HasButton()
    {
        return Get<MetaLiveopsButtons>().object().FindBelow<MetaLiveopsButtonWidget>() != nullptr;
    }
};

TEST_F(CityTourTest, PaysEachStepOnce)
{
    const CityTourManager& tour = Get<CityTourManager>();
    EXPECT_TRUE(HasButton());
    std::vector<int> presents;
    // An ordinary tile is bought only while no landmark is for sale, and it must bring nothing
    // beyond its usual gains.
    while (!tour.IsCompleted()) {
        if (const TileData* const landmark = FindForSale(true))
            presents.push_back(Buy(*landmark));
        else
            EXPECT_EQ(Buy(*FindForSale(false)), 0);
    }
    // The second landmark pays 50 coins and the fourth 100. The first and the third pay nothing.
    EXPECT_EQ(presents, (std::vector{0, 50, 0, 100}));
    EXPECT_FALSE(HasButton());
    EXPECT_TRUE(Get<EventSystem>().IsEnabled());

    // Reloading the map changes nothing.
    const int coins = Coins().Get();
    ASSERT_TRUE(game.Scenes().TryLoadScene(SceneType::Meta));
    Open();
    EXPECT_TRUE(Get<CityTourManager>().IsCompleted());
    EXPECT_FALSE(HasButton());
    EXPECT_EQ(Coins().Get(), coins);
}

} // namespace
} // namespace game
