/*
 * Checks how progress gets from JSON into a player's models and database, and what a start does to
 * the inventory version. The tests begin with one valid state, `progress`, and change single
 * members of it, so each case differs from a working import in one point. Results are read again
 * after a restart or a new loading of the scene where it matters that they were stored and not
 * just held in memory. `journey` supplies the ranks whose bonuses the expected energy depends on.
 */
#include "economy/GameStateImporter.h"

#include "app/persistence/DatabaseManager.h"
#include "board/data/ItemId.h"
#include "economy/BetController.h"
#include "economy/CommonModel.h"
#include "economy/Freebies.h"
#include "economy/GameStateModel.h"
#include "economy/InventoryVersion.h"
#include "economy/PlayerInventoryModel.h"
#include "engine/data/Json.h"
#include "meta/map/episodes/EpisodeStatusData.h"
#include "testing/TestPlayer.h"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

namespace game {
namespace {

using End = TestPlayer::End;

// The second rank raises the cap from 100 to 150 and unlocks the double bet but not the triple
// one, so that tests can tell the two bets apart.
constexpr const char* journey =
    R"([{"XP": 1}, {"XP": 40, "FeatureUnlocks": ["energy_cap_50", "bet_unlock_x2"]}])";
// The test's clock starts at 10:00.
constexpr const char* progress = R"({
    "inventoryVersion": 70, "coin": 300, "money": 0, "xp": 41, "energy": 90, "level": 12,
    "energyRefillTime": "2026-06-01T08:00:00.000Z", "episodeId": "ep02_rome", "episodeData": null,
    "preLevelBoosters": [
        {"boosterType": "rkt", "boosterCount": 4, "boosterExpiry": "2026-06-01T11:00:00.000Z"},
        {"boosterType": "discoball", "boosterCount": 5, "boosterExpiry": null},
        {"boosterType": "hammer", "boosterCount": 6},
        {"boosterType": "whisk", "boosterCount": 7}
    ],
    "inGameBoosters": [{"boosterType": "ladle", "boosterCount": 0}]
})";

GameStateModel Read(const std::string& json)
{
    // Text that can't be read throws and so fails the test, which keeps it apart from a state that
    // Import turns down.
    const auto state = FromJson<GameStateModel>(json);
    return state ? *state : throw std::runtime_error(state.Error());
}

TEST(GameStateImporter, ReplacesTheProgress)
{
    TestPlayer player(journey);
    // These coins must disappear with the old progress. If they outlived the import, the restart
    // below would claim them and show 800 instead of 300.
    player.Get<PlayerInventoryModel>().Coin.Increment(500, Grant::Unclaimed);
    player.Get<PlayerInventoryModel>().InGameBooster(ItemId::Cutter).Increment(8);
    player.Get<CommonModel>().SetCurrentWinStreak(3);
    ASSERT_TRUE(player.Get<GameStateImporter>().Import(Read(progress)));

    // The first round looks at the models right after the import, the second at what a restart
    // reads back from storage.
    for (const bool isLoadedAnew : {false, true}) {
        if (isLoadedAnew)
            player.Restart(End::Killed);
        auto& inventory = player.Get<PlayerInventoryModel>();
        EXPECT_EQ(inventory.Coin.GetClaimedAmount(), 300);
        EXPECT_EQ(inventory.XP.Get(), 41);
        // The ranks follow from the imported XP: 41 reaches the rank with "bet_unlock_x2", and no
        // rank in `journey` has "bet_unlock_x3".
        EXPECT_TRUE(player.Get<BetController>().IsUnlocked(2));
        EXPECT_FALSE(player.Get<BetController>().IsUnlocked(3));
        // 90, and 31 units that have come back since 8:00. The cap is 150 with the new rank.
        EXPECT_EQ(inventory.Energy.EnergyCount(), 121);
        EXPECT_EQ(inventory.PreLevelBooster(ItemId::Rocket).GetAmount(), 4);
        // The expiry is 11:00, an hour after the test's clock starts. The amount of 4 is kept
        // beside the unlimited time.
        EXPECT_TRUE(inventory.PreLevelBooster(ItemId::Rocket).IsUnlimited());
        EXPECT_EQ(inventory.PreLevelBooster(ItemId::Discoball).GetAmount(), 5);
        EXPECT_FALSE(inventory.PreLevelBooster(ItemId::Discoball).IsUnlimited());
        // The state has "hammer" only among the pre-level boosters, with 6. The 1 shows that this
        // entry isn't taken for the in-game booster.
        EXPECT_EQ(inventory.InGameBooster(ItemId::Hammer).Get(), 1);
        // Unlike the hammer, the ladle is listed, so its 0 is taken as an amount and not as a
        // missing entry.
        EXPECT_EQ(inventory.InGameBooster(ItemId::Ladle).Get(), 0);
        EXPECT_EQ(player.Get<CommonModel>().CurrentLevelIndex(), 12);
        EXPECT_EQ(player.Get<CommonModel>().CurrentEpisode(), "ep02_rome");
        // Exactly the version of the state: neither taking over the amounts nor the restart may
        // raise it.
        EXPECT_EQ(player.Get<InventoryVersion>().Get(), 70);
    }
}

TEST(GameStateImporter, TakesOverTheCity)
{
    // A missing or unreadable city isn't a fault of the whole state, so each of these imports has
    // to succeed.
    const struct {
        const char* city;
        bool isTaken;
    } cases[] = {
        {R"_({"id": "ep02_rome", "tiles": {"(1,1)": 2}, "shuffle_seed": 7, "v": 3})_", true },
        {"null",                                                                       false},
        {"{nonsense",                                                                  false},
    };
    // One player for all cases: the first stores a city, and the next one passes only if the
    // import has removed it again.
    TestPlayer player;
    for (const auto& [city, isTaken] : cases) {
        GameStateModel state = Read(progress);
        state.EpisodeSaveData = city;
        EXPECT_TRUE(player.Get<GameStateImporter>().Import(state));
        const auto stored = player.Get<DatabaseManager>().User().Find<EpisodeStatusData>("ep02_rome");
        // A seed of 0 stands for no stored city, which works because the city in the first case
        // has 7.
        EXPECT_EQ(stored ? stored->ShuffleSeed : 0, isTaken ? 7 : 0);
    }
}

TEST(GameStateImporter, KeepsTheProgressWhereTheOtherIsFaulty)
{
    // Each value replaces one member of the valid state. They cover what is missing, negative, too
    // large or below the first level, and an id that can't name a bundle.
    const struct {
        const char *member, *value;
    } cases[] = {
        {"coin",             "null"                                             },
        {"money",            "-1"                                               },
        {"xp",               "2000000000"                                       },
        {"energy",           "-2147483648"                                      },
        {"level",            "0"                                                },
        {"inventoryVersion", "null"                                             },
        {"episodeId",        R"("../ep02")"                                     },
        {"inGameBoosters",   R"([{"boosterType": "ladle", "boosterCount": -1}])"},
        {"preLevelBoosters", R"([{"boosterType": "rkt", "boosterCount": -1}])"  },
    };
    // The same player goes through all cases, so a change that slipped through in any of them
    // would show in the checks at the end.
    TestPlayer player;
    player.Get<PlayerInventoryModel>().Coin.Increment(5);
    for (const auto& [member, value] : cases) {
        SCOPED_TRACE(member);
        Json json = Json::parse(progress);
        json[member] = Json::parse(value);
        EXPECT_FALSE(player.Get<GameStateImporter>().Import(Read(json.dump())));
        // Makes sure that the state was turned down by the check, and not by an exception during
        // the import, which also returns false.
        EXPECT_NE(player.log.Take().find("keeps the old progress"), std::string::npos);
    }
    // Loads the scene again, so that the checks below see the stored progress.
    player.LoadSceneAnew();
    // The 2000 coins of a new player and the 5 added above. A state that got through would have
    // left 300.
    EXPECT_EQ(player.Get<PlayerInventoryModel>().Coin.Get(), 2005);
    EXPECT_EQ(player.Get<CommonModel>().CurrentLevelIndex(), 1);
}

TEST(GameStateModel, BringsBackWhatTheGameHasSent)
{
    TestPlayer player(journey);
    auto& inventory = player.Get<PlayerInventoryModel>();
    // Each booster's id serves as its amount, so that amounts given to the wrong booster would
    // show. One unit of each is unclaimed and has to be sent as well.
    for (const int id : PlayerInventoryModel::PreLevelBoosterIds) {
        inventory.PreLevelBooster(id).SetAmount(id - 1);
        inventory.PreLevelBooster(id).Increment(1, Grant::Unclaimed);
    }
    // Only TNT gets unlimited time, and it is still unclaimed; after the import TNT alone has to
    // be unlimited.
    inventory.PreLevelBooster(ItemId::TNT).UnlimitedTime.Increment(90, Grant::Unclaimed);
    for (const int id : PlayerInventoryModel::InGameBoosterIds)
        inventory.InGameBooster(id).Set(id);
    // The first use of a booster that was unlocked is free.
    inventory.PreLevelBooster(ItemId::Rocket).SetAmount(ItemId::Rocket - 1);
    // One less than the id, as the free use set below has to make up the difference in the amount
    // that is sent.
    inventory.InGameBooster(ItemId::Ladle).Set(ItemId::Ladle - 1);
    for (const int id : {ItemId::Rocket, ItemId::Ladle})
        player.Get<Freebies>().SetBoosterFree(id, true);
    // So is the first level at the double bet.
    player.Get<Freebies>().SetFreeBet2XPlay(true);
    // The player hasn't seen yet that a new rank fills up his energy.
    inventory.Energy.Spend(60);
    inventory.XP.Increment(40, Grant::Unclaimed);

    // Only the boosters and the energy come from the player. The XP of 41 stays, so the state has
    // the rank with the raised cap.
    GameStateModel state = Read(progress);
    state.PreLevelBoosterData = inventory.GetPreLevelBoosterNetworkModel();
    state.InGameBoosterData = inventory.GetInGameBoosterNetworkModel();
    state.Energy = inventory.GetGrantedEnergy();
    // Writing the state as JSON and reading it back also checks that both directions agree on
    // names and formats.
    ASSERT_TRUE(player.Get<GameStateImporter>().Import(Read(ToJson(state))));
    player.LoadSceneAnew();
    auto& after = player.Get<PlayerInventoryModel>();
    for (const int id : PlayerInventoryModel::PreLevelBoosterIds) {
        EXPECT_EQ(after.PreLevelBooster(id).GetAmount(), id);
        EXPECT_EQ(after.PreLevelBooster(id).IsUnlimited(), id == ItemId::TNT);
    }
    for (const int id : PlayerInventoryModel::InGameBoosterIds)
        EXPECT_EQ(after.InGameBooster(id).Get(), id);
    // The cap of 150 from the filled-up energy and 20 for the free level at the double bet make
    // 170. Being above the cap, it gets no units for the refill time of 8:00.
    EXPECT_EQ(after.Energy.Get(), after.Energy.EnergyCap() + 20);
}

// Otherwise a device that was only started would overrule what the player has done on another one.
TEST(InventoryVersion, StaysWhenAStartClaimsWhatThePlayerHasNotSeen)
{
    TestPlayer player(journey);
    auto& inventory = player.Get<PlayerInventoryModel>();
    // Three things wait for the next start: the unlimited time, the XP, and the energy that the
    // new rank brings.
    inventory.PreLevelBooster(ItemId::TNT).UnlimitedTime.Increment(90, Grant::Unclaimed);
    inventory.Energy.Spend(60);
    inventory.XP.Increment(40, Grant::Unclaimed);
    // Read after the grants, so that the comparison below covers the restart alone.
    const std::int64_t version = player.Get<InventoryVersion>().Get();
    player.Restart();
    auto& after = player.Get<PlayerInventoryModel>();
    // This and the next check prove that the start did claim something; without them an unchanged
    // version would mean little.
    EXPECT_TRUE(after.PreLevelBooster(ItemId::TNT).IsUnlimited());
    EXPECT_EQ(after.Energy.Get(), after.Energy.EnergyCap());
    EXPECT_EQ(player.Get<InventoryVersion>().Get(), version);
}

} // namespace
} // namespace game
