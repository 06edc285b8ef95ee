/*
 * Runs the game scenes and checks the analytics events that come out at the end: a player's
 * action, or a signal fired on the scene's bus, becomes a line of events.jsonl, which is read back
 * as JSON. A test acts first and then calls TakeEvents(), which ends the game, so whatever it
 * needs from the game's objects has to be copied before. The checks on ToText() search for whole
 * stretches of a line, so the order of the parameters counts there.
 */
#include "app/persistence/Prefs.h"
#include "app/util/FPSChecker.h"
#include "board/data/ItemId.h"
#include "board/level/LevelReports.h"
#include "board/level/LevelSignals.h"
#include "economy/CommonModel.h"
#include "economy/Freebies.h"
#include "economy/PlayerInventoryModel.h"
#include "economy/shop/IAPManager.h"
#include "economy/shop/ShopSignals.h"
#include "engine/container/SignalBus.h"
#include "engine/storage/Files.h"
#include "engine/testing/CaughtLog.h"
#include "liveops/LiveopsSignals.h"
#include "meta/map/MapManager.h"
#include "meta/map/episodes/MapData.h"
#include "meta/map/tiles/Tile.h"
#include "online/OnlineSignals.h"
#include "online/ServerPlayerModel.h"
#include "testing/LevelSceneTest.h"
#include "ui/popups/PopupManager.h"
#include "ui/settings/SettingsToggleWidget.h"

#include <nlohmann/json.hpp>
#include <sstream>

namespace game {
namespace {

// Works on the game that LevelSceneTest has set up. The log catcher is a member here, so it is
// constructed after that base and destroyed before it.
struct AnalyticsEventReporterTest : LevelSceneTest {
    // All events that the game has written until now. Ends the game.
    std::vector<Json> TakeEvents()
    {
        // The game ends before the file is read, so the file no longer grows while it is parsed.
        game.Stop(TestProcess::End::Killed);
        std::vector<Json> events;
        // The file holds one JSON object on each line. The event log can be bound as the analytics
        // and as the attribution service, so the "service" field decides which lines count here.
        std::istringstream file(*ReadFile(game.folders.Data / "events.jsonl"));
        for (std::string line; std::getline(file, line);)
            if (Json event = Json::parse(line); event["service"] == "analytics")
                events.push_back(std::move(event));
        return events;
    }
    // A line for each event, without the values that all events have.
    static std::string ToText(const std::vector<Json>& events)
    {
        std::string text;
        // Each event is copied, because erase() changes it. The caller's list keeps the common
        // values, and NamesThingsAsTheReportsDo still needs "episode" from it.
        for (Json event : events) {
            Json& parameters = event["parameters"];
            for (const char* const common : {"player_data", "inventory_boosters", "inventory_unlimited",
                                             "episode", "build_no", "win_streak", "backend", "inv"})
                parameters.erase(common);
            text += event["event"].get<std::string>() + " " + parameters.dump() + "\n";
        }
        return text;
    }
    // Uses the bus of the scene that is open at the time of the call, so a test has to reach the
    // wanted scene first.
    template <class Signal> void Fire(const Signal& signal) { game.Scene().Signals().Fire(signal); }

    engine::testing::CaughtLog quiet;
};

TEST_F(AnalyticsEventReporterTest, TellsAPlayedSession)
{
    // A newcomer wins the first level and builds.
    Play(1);
    game.CollectAllGoals();
    LeaveWonLevel();
    ASSERT_TRUE(game.RunUntilIn(SceneType::Meta));
    auto& map = Get<MapData>();
    // The plot is chosen and unlocked only after the HQ tile is open and more than 1000 of the
    // money is claimed.
    RunUntil([&] {
        return map.IsUnlocked(map.HQ().tileIndex) &&
               Get<PlayerInventoryModel>().Money.GetClaimedAmount() > 1000;
    });
    const auto plot = std::ranges::find_if(map.Tiles(), [&](const TileData& tile) {
        return map.GetTileStatus(tile.tileIndex) == TileStatus::Locked;
    });
    RunUntil([&] { return !Get<MapManager>().GetTile(plot->tileIndex).AnimationLocked; });
    ASSERT_TRUE(Get<MapManager>().TryUnlockTile(plot->tileIndex));
    game.RunFrames(300);

    // He buys coins, looks elsewhere for an hour, and loses the next level.
    Launch(Get<IAPManager>().BuyProductId("simmer_coins_1", {}));
    Click("practice_store", "content/pay");
    game.RunFrames(120);
    game.lifecycle.SetFocused(false);
    game.Run(std::chrono::hours(1));
    game.lifecycle.SetFocused(true);
    ASSERT_TRUE(game.Scenes().TryLoadScene(SceneType::Game));
    ASSERT_TRUE(game.RunUntilIn(SceneType::Game));
    RunUntilPlaying();
    // The level is lost by a signal instead of by play. Quit appears below as status 3, while the
    // won level has status 0.
    Fire(LevelLostSignal{LoseReason::Quit});

    const std::vector<Json> events = TakeEvents();
    std::string names;
    for (const Json& event : events)
        if (event["event"] != "Session")
            names += event["event"].get<std::string>() + " ";
    // Session events depend on the time that passes and are left out; the others must come in
    // exactly this order. The won level has a LevelEndReward, the lost one has none.
    EXPECT_EQ(names,
              "Install LevelEnd LevelEndStats LevelEndReward FPS GiftClaim TileUnlock PurchaseSuccess FPS "
              "LevelEnd LevelEndStats ");
    const std::string text = ToText(events);
    EXPECT_NE(text.find(R"(LevelEnd {"level_id":"level_00001.json","status":0,"ego":0,"bet":1,"level":1})"),
              std::string::npos)
        << text;
    EXPECT_NE(text.find(R"(LevelEnd {"level_id":"level_00002.json","status":3,"ego":0,"bet":1,"level":2})"),
              std::string::npos)
        << text;
}

TEST_F(AnalyticsEventReporterTest, NamesThingsAsTheReportsDo)
{
    game.BeginAtLevel(12);
    WaitOnMap();
    // Merit money is the total without the money for remaining moves: 50 - 20 = 30. Without tokens
    // there is still a first list, "{}".
    AnalyticsLevelEndRewardSignal reward{.LevelIndex = 12, .TotalMoney = 50, .RemainingMoveMoney = 20};
    Fire(reward);
    // Eight tokens, one more than a list takes: seven go into mini_game_tokens_1 and the last,
    // a_b7, into mini_game_tokens_2. Names shrink to the first two letters of each part, so
    // dice_and_cook becomes "dianco" and a_b1 becomes "ab1".
    for (int i = 0; i < 8; ++i)
        reward.Tokens.emplace_back(i == 0 ? "dice_and_cook" : fmt::format("a_b{}", i), i);
    Fire(reward);
    Fire(AnalyticsFPSSignal{.Scene = "gameplay", .IsWin = true});
    Fire(AnalyticsSettingsSignal{
        .Music = true, .SFX = false, .Action = "sfx_off", .TriggerFrom = TriggerFrom::GameplaySettings});
    Fire(AnalyticsRefreshProgressSignal{"E0409"});
    Fire(AnalyticsRefreshProgressSignal{"E0205"});
    Fire(AnalyticsLiveopsEnterSignal{
        .Name = "DiceAndCook", .Duration = 60, .CustomData = {{"dc_status", "{}"}, {"episode", "own"}}
    });
    AnalyticsPurchaseFailSignal purchase;
    purchase.Price = 4.99;
    purchase.TimeSpent = 2.5f;
    purchase.FailReason = "UserCancelled";
    Fire(purchase);

    const std::vector<Json> events = TakeEvents();
    const std::string text = ToText(events);
    const auto expect = [&](const char* line) {
        EXPECT_NE(text.find(line), std::string::npos) << line << text;
    };
    expect(R"("total_money":50,"merit_money":30,"remaining_money":20,"goal_money":0,"reward_xp":0,"bet":1,)"
           R"("energy":0,"level":12,"mini_game_tokens_1":"{}"})");
    expect(
        R"("mini_game_tokens_1":"{\"dianco\":0,\"ab1\":1,\"ab2\":2,\"ab3\":3,\"ab4\":4,\"ab5\":5,\"ab6\":6}",)"
        R"("mini_game_tokens_2":"{\"ab7\":7}"})");
    // The game stands at level 12 and the signal reports a win, so the scene is named after the
    // level before, 11.
    expect(R"("under_45":0,"scene":"gameplay_level11")");
    expect(R"(Settings {"music":1,"sfx":0,"action":"sfx_off","settings_place":1})");
    // E0409 is translated into a word, while E0205 passes through unchanged.
    expect(R"(RefreshProgress {"reason":"TimeNotSync"})");
    expect(R"(RefreshProgress {"reason":"E0205"})");
    // The event name is the signal's name with "Enter" behind it, and the custom data follows the
    // duration. ToText() has removed "episode" here, so that value is checked on the parsed event
    // below.
    expect(R"(DiceAndCookEnter {"event_last_time":60,"dc_status":"{}"})");
    expect(R"("price":"4.99","currency":"","time_spent":2.5,"fail_reason":"UserCancelled")");

    // An event keeps its own values.
    const auto dice =
        std::ranges::find(events, "DiceAndCookEnter", [](const Json& event) { return event["event"]; });
    EXPECT_EQ((*dice)["parameters"]["episode"], "own");
}

TEST_F(AnalyticsEventReporterTest, KnowsThePlayer)
{
    game.BeginAtLevel(12);
    game.Get<UserPrefs>().SetInt("FirstInstallEventKey", 1);
    WaitOnMap();
    auto& inventory = Get<PlayerInventoryModel>();
    inventory.Coin.Set(70);
    // Unclaimed coins are not reported: "coin" below is 70, not 570.
    inventory.Coin.Increment(500, Grant::Unclaimed);
    inventory.InGameBooster(ItemId::Hammer).Set(3);
    // Rocket has an amount of 0 but is made free below, and is reported as 1. TNT also has 0 and
    // stays 0, because unlimited time does not count as an amount; its 90 appears in
    // inventory_unlimited, where -1 stands for boosters without such time.
    inventory.PreLevelBooster(ItemId::Rocket).SetAmount(0);
    inventory.PreLevelBooster(ItemId::TNT).SetAmount(0);
    inventory.PreLevelBooster(ItemId::TNT).UnlimitedTime.Increment(90);
    Get<Freebies>().SetBoosterFree(ItemId::Rocket, true);
    // Copied now, since TakeEvents() ends the game and the model with it.
    const std::string account = Get<ServerPlayerModel>().AccountId();
    Fire(AnalyticsSupportSignal{});

    const Json support = TakeEvents().back();
    EXPECT_EQ(support["event"], "Support");
    const Json& common = support["parameters"];
    // The common values are JSON written as text inside the JSON of the event, so they are
    // compared as strings.
    EXPECT_EQ(common["player_data"], R"({"onl":false,"pay":false,"ntf":true})");
    EXPECT_TRUE(common["inventory_boosters"].get<std::string>().starts_with(R"({"rkt":1,"tnt":0,"db":)"))
        << common;
    EXPECT_NE(common["inventory_boosters"].get<std::string>().find(R"("but":3,"sli":)"), std::string::npos)
        << common;
    EXPECT_EQ(common["inventory_unlimited"], R"({"rkt":-1,"tnt":90,"db":-1})");
    EXPECT_EQ(common["backend"], R"({"id":")" + account + R"(","t":"0001-01-01T00:00:00.000Z"})");
    EXPECT_NE(common["inv"].get<std::string>().find(R"("coin":70,)"), std::string::npos) << common;
}

TEST_F(AnalyticsEventReporterTest, CountsOnlyTheTimeWithThePlayer)
{
    game.BeginAtLevel(12);
    WaitOnMap();
    // The extra frame lets the reporter tick once more after the time has passed.
    const auto pass = [&](std::chrono::seconds time) {
        game.Run(time);
        game.RunFrames(1);
    };
    // Ends the first session, whose length depends on how long the map took to load.
    game.lifecycle.SetFocused(false);
    game.lifecycle.SetFocused(true);
    pass(31s);
    pass(10s);
    game.lifecycle.SetFocused(false);
    // The notifications that were planned at this moment found all their texts.
    EXPECT_EQ(quiet.Take().find("There is no text"), std::string::npos);
    // The hour in the background must not appear in any session. After it, 29 seconds are too
    // short for an event, and 2 more make a single one of 31.
    pass(3600s);
    game.lifecycle.SetFocused(true);
    pass(29s);
    pass(2s);
    std::string sessions;
    for (const Json& event : TakeEvents())
        if (event["event"] == "Session")
            sessions += fmt::format("{} {}, ", event["parameters"]["scene"].get<std::string>(),
                                    event["parameters"]["time_spent"].get<int>());
    // The comma in front makes "InMeta 31" a complete entry; without it, "FocusOut_InMeta 31"
    // would match too.
    EXPECT_TRUE(sessions.ends_with(", InMeta 31, FocusOut_InMeta 10, InMeta 31, ")) << sessions;
}

} // namespace
} // namespace game
