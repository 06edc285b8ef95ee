/*
 * Loads cities for a test player whose stored state outlives scenes and restarts, with the server
 * replaced by a backup that answers from a static field. The tests build part of ep01_ny, damage
 * or remove what was stored, load again, and then compare the built tiles and the player's money
 * with what they were. Scene services are fetched anew through city.Map after a reload, while the
 * player's models come from city.Get.
 */
#include "meta/map/episodes/EpisodeLoader.h"

#include "app/persistence/DatabaseManager.h"
#include "app/persistence/Prefs.h"
#include "economy/CommonModel.h"
#include "economy/PlayerInventoryModel.h"
#include "engine/Frame.h"
#include "engine/assets/BundleStore.h"
#include "meta/map/episodes/EpisodeContentManager.h"
#include "meta/map/episodes/EpisodeProgress.h"
#include "meta/map/episodes/MapData.h"
#include "testing/TestCity.h"

#include <gtest/gtest.h>

namespace game {
namespace {

using End = TestPlayer::End;

// Answers what the test wants, and remembers the last city that was saved.
class TestBackup : public IEpisodeBackup {
public:
    void Save(std::string city) override { City = city; }
    Task<std::optional<std::string>> Load() override
    {
        // Makes the answer arrive a frame later, as a server's would, so the loader has to wait
        // for it.
        co_await NextFrame();
        co_return City;
    }

    // Static, so a test can set the answer without an instance, and it survives when the scene and
    // its services are made anew.
    static inline std::optional<std::string> City;
};

class EpisodeLoaderTest : public ::testing::Test {
protected:
    // The static answer would otherwise carry over from the test that ran before.
    EpisodeLoaderTest() { TestBackup::City.reset(); }

    EpisodeStatusData Status() { return *city.Map<MapData>().Status(); }
    int Money() { return city.Get<PlayerInventoryModel>().Money.Get(); }
    void Put(const EpisodeStatusData& status) { city.Get<DatabaseManager>().User().Replace(status); }

    TestCity city{[](Container& map) { map.Add<TestBackup, IEpisodeBackup>(); }};
};

TEST_F(EpisodeLoaderTest, KeepsTheCityFromOneStartToTheNext)
{
    ASSERT_TRUE(city.Load());
    EXPECT_EQ(Status().GetUnlockedTileCount(), 0);
    city.BuildAllBut(5);
    const EpisodeStatusData before = Status();
    // Killing the game leaves no chance to save on the way out, so what is found afterwards was
    // stored while building.
    city.Restart(End::Killed);
    ASSERT_TRUE(city.Load());
    EXPECT_EQ(ToJson(Status()), ToJson(before));
    EXPECT_EQ(city.Map<MapData>().GetUnlockedTileCount(), 3);
}

// The player doesn't pay for our changes.
TEST_F(EpisodeLoaderTest, PaysBackACityThatDoesNotFitAnyMore)
{
    // Apart from the first row, each change breaks one condition of EpisodeStatusData::Fits. The
    // refund of 300 is three built tiles at 100 each. The city is 3 by 3, so (3,0) lies outside
    // it, and 3 is one above TileStatus::Unlocked.
    const struct {
        const char* name;
        std::function<void(EpisodeStatusData&)> change;
        int refund;
    } cases[] = {
        {"as it was",      [](EpisodeStatusData&) {},                                                      0  },
        {"an old version", [](EpisodeStatusData& status) { status.Version = 1; },                          300},
        {"a missing cell", [](EpisodeStatusData& status) { status.TilesStatus.erase("(2,2)"); },           300},
        {"another cell",   [](EpisodeStatusData& status) { status.TilesStatus["(3,0)"] = {}; },            300},
        {"no such status", [](EpisodeStatusData& status) { status.TilesStatus["(2,2)"] = TileStatus(3); },
         300                                                                                                  },
    };
    for (const auto& [name, change, refund] : cases) {
        SCOPED_TRACE(name);
        city.LoadSceneAnew();
        ASSERT_TRUE(city.Load());
        // Whether the row before kept its city or lost it, three paid tiles stand from here on.
        city.BuildAllBut(5);
        EpisodeStatusData status = Status();
        change(status);
        Put(status);
        // Read after building, so that the difference below is the refund alone.
        const int money = Money();

        city.LoadSceneAnew();
        ASSERT_TRUE(city.Load());
        EXPECT_EQ(Money() - money, refund);
        EXPECT_EQ(city.Map<MapData>().GetUnlockedTileCount(), refund > 0 ? 0 : 3);
        EXPECT_EQ(Status().Version, 2);
    }
}

TEST_F(EpisodeLoaderTest, TakesOverWhatTheServerHasOfALostCity)
{
    ASSERT_TRUE(city.Load());
    city.BuildAllBut(5);
    const EpisodeStatusData lost = Status();
    const auto changed = [&](const std::function<void(EpisodeStatusData&)>& change) {
        EpisodeStatusData status = lost;
        change(status);
        return ToJson(status);
    };
    // Only an intact copy is taken over. One of an older version is paid back like a local city, 3
    // times 100, but text that can't be read, another episode's city and a damaged one bring
    // neither tiles nor money.
    const struct {
        std::optional<std::string> answer;
        bool isTaken;
        int refund = 0;
    } cases[] = {
        {ToJson(lost), true},
        {std::nullopt, false},
        {"", false},
        {"null", false},
        {"{nonsense", false},
        {changed([](EpisodeStatusData& status) { status.Version = 1; }), false, 300},
        {changed([](EpisodeStatusData& status) { status.Id = "ep02_tokyo"; }), false},
        {changed([](EpisodeStatusData& status) { status.TilesStatus.erase("(0,0)"); }), false},
        {changed([](EpisodeStatusData& status) { status.TilesStatus["(0,0)"] = TileStatus(-1); }), false},
    };
    for (const auto& [answer, isTaken, refund] : cases) {
        SCOPED_TRACE(answer.value_or("nothing"));
        auto& database = city.Get<DatabaseManager>().User();
        // Removes the record but not the flag that this device had a save, which is what makes the
        // loader ask the backup.
        database.Remove(database.Find<EpisodeStatusData>("ep01_ny"));
        city.LoadSceneAnew();
        // Replaces whatever earlier saves left there, so the loader gets this row's answer.
        TestBackup::City = answer;
        const int money = Money();
        ASSERT_TRUE(city.Load());
        EXPECT_EQ(Money() - money, refund);
        EXPECT_EQ(city.Map<MapData>().GetUnlockedTileCount(), isTaken ? 3 : 0);
    }
}

TEST_F(EpisodeLoaderTest, AsksTheServerOnlyForWhatWasLostByAccident)
{
    ASSERT_TRUE(city.Load());
    city.BuildAllBut(5);
    city.Get<DatabaseManager>().RecreateUserDb();
    // With the flags left in place, the missing record would count as a loss and the city could
    // come back from the backup.
    EpisodeLoader::DeleteAllCreatedBeforeFlags(city.Get<GlobalPrefs>());
    city.LoadSceneAnew();
    ASSERT_TRUE(city.Load());
    EXPECT_EQ(city.Map<MapData>().GetUnlockedTileCount(), 0);
}

// The game ended between the last tile and the next city.
TEST_F(EpisodeLoaderTest, GoesOnToTheNextCityWithoutPayingAgain)
{
    ASSERT_TRUE(city.Load());
    city.BuildAllBut(0);
    EXPECT_EQ(city.Get<CommonModel>().CurrentEpisode(), "ep02_tokyo");
    const int coins = city.Get<PlayerInventoryModel>().Coin.Get();
    // Puts the player back into the finished city, as if the game had ended before the move was
    // stored. The coins were counted after the reward, so an equal count below means that it
    // wasn't granted twice.
    city.Get<CommonModel>().SetCurrentEpisode("ep01_ny");
    city.Restart();
    ASSERT_TRUE(city.Load());
    EXPECT_EQ(city.Map<MapData>().Id(), "ep02_tokyo");
    EXPECT_EQ(city.Map<MapData>().GetUnlockedTileCount(), 0);
    EXPECT_EQ(city.Get<PlayerInventoryModel>().Coin.Get(), coins);

    // The last one stays.
    city.BuildAllBut(0);
    city.LoadSceneAnew();
    ASSERT_TRUE(city.Load());
    EXPECT_EQ(city.Map<MapData>().Id(), "ep02_tokyo");
    EXPECT_TRUE(city.Map<EpisodeProgress>().IsLastEpisodeAndCompleted());
}

TEST_F(EpisodeLoaderTest, FailsWithoutTheContent)
{
    auto& model = city.Get<CommonModel>();
    model.SetCurrentEpisode("ep09_moon");
    EXPECT_FALSE(city.Load());
    EXPECT_NE(city.log.Take().find("ep09_moon"), std::string::npos);

    // This episode is known, unlike ep09_moon, but its bundle is gone. The failed load must not
    // keep the shared bundle either.
    std::filesystem::remove(city.folders.Content / "episode_ep02_tokyo");
    model.SetCurrentEpisode("ep02_tokyo");
    city.LoadSceneAnew();
    EXPECT_FALSE(city.Load());
    EXPECT_FALSE(city.TestProcess::Get<BundleStore>().IsLoaded("shared_tiles"));
}

TEST_F(EpisodeLoaderTest, FreesTheCityThatWasShown)
{
    ASSERT_TRUE(city.Load());
    city.BuildAllBut(0);
    // The last tile has already made ep02_tokyo the current episode, so the bundle to free is that
    // of the city on the map, not of the current episode.
    city.Map<EpisodeContentManager>().UnloadEpisode();
    EXPECT_FALSE(city.TestProcess::Get<BundleStore>().IsLoaded("episode_ep01_ny"));
}

} // namespace
} // namespace game
