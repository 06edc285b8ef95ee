/*
 * Buys tiles in the 3 by 3 city ep01_ny and checks what the purchase changes: the map, the money,
 * the gains and the reports. The fixture loads the city and then subscribes a collector that turns
 * signals into text, so one string comparison covers their content and order. The map is compared
 * as a small drawing in the same way.
 */
#include "meta/map/episodes/EpisodeProgress.h"

#include "economy/CommonModel.h"
#include "economy/PlayerInventoryModel.h"
#include "engine/container/SignalBus.h"
#include "meta/map/episodes/EpisodeContentManager.h"
#include "meta/map/episodes/MapData.h"
#include "testing/TestCity.h"

#include <fmt/format.h>
#include <gtest/gtest.h>

namespace game {
namespace {

// Each report ends with a comma and a space, so expected texts do too.
struct Reports {
    std::string Text;

    void OnTile(const AnalyticsTileUnlockSignal& tile)
    {
        Text += fmt::format("{} of tier {} for {}, ", tile.TileLocation.ToString(), tile.Tier, tile.Cost);
    }
    void OnEpisode(const AnalyticsEpisodeCompleteSignal& episode)
    {
        Text += episode.CompletedEpisode + " complete, ";
    }
};

class EpisodeProgressTest : public ::testing::Test {
protected:
    EpisodeProgressTest()
    {
        EXPECT_TRUE(city.Load());
        SignalBus& bus = city.Map<SignalBus>();
        bus.Subscribe(&reports, &Reports::OnTile);
        bus.Subscribe(&reports, &Reports::OnEpisode);
    }

    // Column by column: hidden, locked, built.
    std::string Drawn()
    {
        std::string drawn;
        // The status is the index into the three characters, so the order of TileStatus matters. A
        // space follows each column, the last one included.
        for (int x = 0; x < 3; ++x, drawn += ' ')
            for (int y = 0; y < 3; ++y)
                drawn += ".?#"[static_cast<int>(city.Map<MapData>().GetTileStatus({x, y}))];
        return drawn;
    }

    PlayerInventoryModel& Inventory() { return city.Get<PlayerInventoryModel>(); }

    TestCity city;
    Reports reports;
};

TEST_F(EpisodeProgressTest, BuildsATileAndRevealsItsNeighbors)
{
    auto& progress = city.Map<EpisodeProgress>();
    Inventory().Money.Set(250);
    // Halves the price but not the reported cost: two tiles of 100 take 50 each, so 250 becomes
    // 150, while the reports say 100.
    Inventory().TileCostMultiplier = 0.5f;
    EXPECT_EQ(Drawn(), "... ... ... ");
    const auto hq = progress.UnlockTile({1, 1});
    EXPECT_EQ(Drawn(), ".?. ?#? .?. ");
    EXPECT_EQ(hq.Revealed, (std::vector<TileIndex>{
                               {2, 1},
                               {1, 0},
                               {0, 1},
                               {1, 2}
    }));
    // The headquarters is free and isn't reported.
    EXPECT_EQ(Inventory().Money.Get(), 250);
    EXPECT_EQ(reports.Text, "");

    const int coins = Inventory().Coin.Get();
    EXPECT_EQ(progress
                  .UnlockTile({
                      1, 0
    })
                  .Revealed,
              (std::vector<TileIndex>{{2, 0}, {0, 0}}));
    // Nothing new appears: (1,0) is built, (0,1) is already for sale, and the other two neighbours
    // are off the map.
    EXPECT_EQ(progress.UnlockTile({0, 0}).Revealed, std::vector<TileIndex>());
    EXPECT_EQ(Drawn(), "#?. ##? ??. ");
    EXPECT_EQ(Inventory().Money.Get(), 150);
    // The gains are granted, but unclaimed.
    EXPECT_EQ(Inventory().Coin.GetClaimedAmount(), coins);
    // The one coin comes from the tile of tier 0. Get() counts unclaimed gains, GetClaimedAmount()
    // doesn't.
    EXPECT_EQ(Inventory().Coin.Get(), coins + 1);
    EXPECT_EQ(reports.Text, "(1,0) of tier 0 for 100, (0,0) of tier 2 for 100, ");
}

// After a kill, each paid tile is built, and its gains are granted once.
TEST_F(EpisodeProgressTest, SurvivesTheEndOfTheGame)
{
    auto& progress = city.Map<EpisodeProgress>();
    Inventory().Money.Set(250);
    progress.UnlockTile({1, 1});
    const int coins = Inventory().Coin.Get();
    // The extra XP stands for a tile's own grant and must survive together with the purchase.
    progress.UnlockTile({1, 0}, [&] { Inventory().XP.Increment(7); });
    const int xp = Inventory().XP.Get();
    city.Restart(TestPlayer::End::Killed);
    ASSERT_TRUE(city.Load());
    EXPECT_EQ(Drawn(), "??. ##? ??. ");
    EXPECT_EQ(Inventory().Money.Get(), 150);
    // What was still unclaimed when the game was killed counts as claimed after the restart, so
    // the player doesn't lose it.
    EXPECT_EQ(Inventory().Coin.GetClaimedAmount(), coins + 1);
    EXPECT_EQ(Inventory().XP.Get(), xp);
}

TEST_F(EpisodeProgressTest, TheLastTileLeadsToTheNextCity)
{
    auto& progress = city.Map<EpisodeProgress>();
    city.BuildAllBut(1);
    // With one tile missing the call returns before it grants or moves anything, even with Give.
    EXPECT_FALSE(progress.TryProgressToNextEpisode(EpisodeProgress::CompleteRewards::Give));
    const int coins = Inventory().Coin.Get();
    // Drops what building the other tiles may have reported.
    reports.Text.clear();
    for (const TileData& tile : city.Map<MapData>().Tiles())
        if (!city.Map<MapData>().IsUnlocked(tile.tileIndex)) {
            EXPECT_TRUE(progress.UnlockTile(tile.tileIndex).IsEpisodeCompleted);
            break;
        }
    EXPECT_EQ(city.Get<CommonModel>().CurrentEpisode(), "ep02_tokyo");
    EXPECT_EQ(city.Get<CommonModel>().LastCompletedEpisode(), "ep01_ny");
    // At least 1000 coins come from the episode's reward; the tile's own gains may add to them.
    EXPECT_GE(Inventory().Coin.Get(), coins + 1000);
    EXPECT_NE(reports.Text.find("ep01_ny complete"), std::string::npos);
    // The map still holds ep01_ny, which is complete but not the last.
    EXPECT_FALSE(progress.IsLastEpisodeAndCompleted());
}

TEST(EpisodeContentManager, KnowsTheOrderOfTheEpisodes)
{
    TestCity city;
    ASSERT_TRUE(city.Load());
    const auto& content = city.Map<EpisodeContentManager>();
    EXPECT_TRUE(content.IsFirstEpisode("ep01_ny"));
    EXPECT_EQ(content.GetNextEpisodeId("ep01_ny"), "ep02_tokyo");
    EXPECT_EQ(content.GetNextEpisodeId("ep02_tokyo"), "ep02_tokyo");
    // An unknown episode has the index -1, and the one after it is the first, so the player lands
    // in a real city.
    EXPECT_EQ(content.GetNextEpisodeId("ep09_moon"), "ep01_ny");
    EXPECT_FALSE(content.IsLastEpisode("ep01_ny"));
    EXPECT_TRUE(content.IsLastEpisode("ep02_tokyo"));
    EXPECT_EQ(content.GetEpisodeIndex("ep09_moon"), -1);
}

} // namespace
} // namespace game
