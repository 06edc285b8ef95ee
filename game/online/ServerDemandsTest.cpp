/*
 * Plays the game against a test server and checks what the server's demands do to it: pushed
 * commands, a detached device and a progress of a newer game. Typically server.Order() prepares a
 * demand, and the answer to the next command that the game sends brings it. The effect then shows
 * in the scenes, the models or the log. After WaitForRefresh() models have to be fetched with
 * Get() again, because the scenes were loaded anew.
 */
#include "app/BuildData.h"
#include "app/logging/LogService.h"
#include "app/persistence/DatabaseManager.h"
#include "app/persistence/Prefs.h"
#include "app/startup/SceneManager.h"
#include "board/data/ItemId.h"
#include "economy/CommonModel.h"
#include "economy/PlayerInventoryModel.h"
#include "economy/RewardManager.h"
#include "economy/shop/PurchaseLedger.h"
#include "economy/shop/Store.h"
#include "engine/container/SignalBus.h"
#include "engine/storage/Files.h"
#include "level_scene/GameSceneController.h"
#include "level_scene/LevelRewards.h"
#include "online/commands/LevelCommands.h"
#include "testing/ServerTest.h"
#include "ui/popups/Popup.h"
#include "ui/popups/PopupManager.h"

namespace game {
namespace {

TEST_F(ServerTest, LeavesALevelToThePlayer)
{
    PlayOn(12);
    const int coins = Get<PlayerInventoryModel>().Coin.Get();
    const int energy = Get<PlayerInventoryModel>().Energy.Get();
    Get<CommonModel>().SetCurrentWinStreak(2);
    const auto beginLevel = [&] {
        game.RunFrames(20);
        ASSERT_TRUE(game.Scenes().TryLoadScene(SceneType::Game));
        ASSERT_TRUE(game.RunUntilIn(SceneType::Game));
        game.RunFrames(300);
        EXPECT_LT(Get<PlayerInventoryModel>().Energy.Get(), energy);
    };

    // A gift waits until he has seen on the map what he has won.
    beginLevel();
    // This only waits at the server. The answer to the save below brings it to the game.
    server.Order("push coin 500");
    const Task<bool> saving = Get<ServerManager>().Execute<BoosterSaveCommand>();
    ASSERT_TRUE(game.WaitUntil([&] { return saving.IsFinished(); }));
    // The answer has been dealt with, yet 60 frames later neither the scene nor the coins have
    // changed.
    game.RunFrames(60);
    EXPECT_EQ(game.Scenes().LoadingState(), SceneLoadingState::InGame);
    EXPECT_EQ(Get<PlayerInventoryModel>().Coin.Get(), coins);
    Get<GameSceneController>().FindInLevel<LevelRewards>()->Give();
    game.Scenes().TryLoadScene(SceneType::Meta);
    ASSERT_TRUE(game.WaitUntil([&] { return game.Scenes().IsRefreshingProgress(); }));
    const auto& money = Get<PlayerInventoryModel>().Money;
    EXPECT_GT(money.Get(), 0);
    // The winnings are fully claimed by the time the refresh begins, so none are lost with the old
    // scenes.
    EXPECT_EQ(money.GetClaimedAmount(), money.Get());
    WaitForRefresh(game, SceneType::Meta);
    EXPECT_EQ(Get<PlayerInventoryModel>().Coin.Get(), coins + 500);

    // A player who is taken out of a level gets its energy back.
    Get<CommonModel>().SetCurrentWinStreak(2);
    // The first level has cost energy. From the old value, beginLevel() can show that the second
    // one costs some too, and the check at the end that it is given back.
    Get<PlayerInventoryModel>().Energy.Set(energy, std::nullopt);
    beginLevel();
    game.Bus().Fire(RestartGameSignal{});
    WaitForRefresh(game, SceneType::Meta);
    EXPECT_EQ(Get<PlayerInventoryModel>().Energy.Get(), energy);
    EXPECT_EQ(Get<CommonModel>().CurrentWinStreak(), 2);
}

TEST_F(ServerTest, LetsThePlayerFinishWhatTheMapShowsBeforeAGift)
{
    PlayOn(12);
    game.RunFrames(300); // the headquarters lands
    const int coins = Get<PlayerInventoryModel>().Coin.Get();
    const auto expectWaiting = [&] {
        game.RunFrames(60);
        EXPECT_EQ(game.Scenes().LoadingState(), SceneLoadingState::InMeta);
    };
    // Two things hold the gift back, and they are removed one at a time: this popup and then the
    // unclaimed reward.
    Get<PopupManager>().Show("episode_complete");
    Get<RewardManager>().GiveReward({RewardTypes::Coin, 5}, "TileUnlock", Grant::Unclaimed);
    server.Order("push coin 500");
    const Task<bool> saving = Get<ServerManager>().Execute<BoosterSaveCommand>();
    ASSERT_TRUE(game.WaitUntil([&] { return saving.IsFinished(); }));
    expectWaiting();
    Launch(game.FindPopup("episode_complete")->Dismiss());
    expectWaiting();
    Get<RewardManager>().ClaimRest();
    WaitForRefresh(game, SceneType::Meta);
    // 5 come from the reward and 500 from the gift.
    EXPECT_EQ(Get<PlayerInventoryModel>().Coin.Get(), coins + 505);
}

TEST_F(ServerTest, MakesANewPlayerOfWhoeverIsDetached)
{
    PlayOn(12);
    const std::string account = Get<ServerPlayerModel>().AccountId();
    EXPECT_EQ(server.Order("detach " + account), "1 devices");
    // The answer to this request is how the game learns that it is detached.
    Launch(Get<ServerManager>().Execute<LevelLoseCommand>());
    ASSERT_TRUE(game.WaitUntil([&] { return Get<ServerPlayerModel>().AccountId() != account; }));
    // The new account doesn't get the old progress.
    const Task<bool> saving = Get<ServerManager>().Execute<SaveCommand>();
    // Checked without running a frame: the save is refused at once instead of waiting for an
    // answer.
    EXPECT_TRUE(saving.IsFinished() && !saving.Result());
    WaitForRefresh(game, SceneType::Game);
    EXPECT_EQ(Get<CommonModel>().CurrentLevelIndex(), 1);
    EXPECT_NE(Get<ServerPlayerModel>().AccountId(), account);
    WaitUntilSaved();
    EXPECT_EQ(FindDifference(), "");
}

// Otherwise he would go on with his old progress on a new account.
TEST_F(ServerTest, TellsADetachedPlayerUntilHeHasHeardIt)
{
    PlayOn(12);
    server.Order("detach " + Get<ServerPlayerModel>().AccountId());
    server.Order("trouble cut login");
    Launch(Get<ServerManager>().Execute<SaveCommand>());
    ASSERT_TRUE(game.WaitUntil([&] { return lines.find("Error LOGIN REQUEST") != std::string::npos; }));
    server.Order("trouble");
    game.Restart();
    // The restart first leads to the map, and only the refresh after it makes him a new player.
    ASSERT_TRUE(game.RunUntilIn(SceneType::Meta));
    WaitForRefresh(game, SceneType::Game);
    EXPECT_EQ(Get<CommonModel>().CurrentLevelIndex(), 1);
}

TEST_F(ServerTest, ChangesWhatTheServerCommandsOnce)
{
    PlayOn(12);
    auto* inventory = &Get<PlayerInventoryModel>();
    const int coins = inventory->Coin.Get(), money = inventory->Money.Get(), xp = inventory->XP.Get();
    const int hammers = inventory->InGameBooster(ItemId::Hammer).Get();
    const int rockets = inventory->PreLevelBooster(ItemId::Rocket).GetAmount();
    // Good and bad commands are mixed, since a bad one must not stop those after it. The order
    // matters: "limited db" takes back the "unlimited db" before it.
    for (const char* command :
         {"coin 500", "coin -20", "money 300", "xp 1", "energy 7 true", "energy -2 False", "level 9 false",
          "level 20 false", "prelevel rkt 3", "prelevel hammer 3", "unlimited tnt 60", "unlimited db 60",
          "limited db", "booster hammer 4", "booster whisk 4", "coin many", "logs"})
        server.Order("push " + std::string(command));

    // Both answers contain them.
    Launch(Get<ServerManager>().Execute<BoosterSaveCommand>());
    // Sent without waiting for the first. If each answer applied its commands, the coins would
    // rise by 960 instead of 480.
    Launch(Get<ServerManager>().Execute<BoosterSaveCommand>());
    WaitForRefresh(game, SceneType::Meta);
    const auto expectChanges = [&] {
        // The old pointer belongs to the scenes from before the refresh.
        inventory = &Get<PlayerInventoryModel>();
        EXPECT_EQ(inventory->Coin.Get(), coins + 480);
        EXPECT_EQ(inventory->Money.Get(), money + 300);
        EXPECT_EQ(inventory->XP.Get(), xp + 1);
        // "7 true" sets the energy and "-2 False" takes from it, so the result doesn't depend on
        // what he had.
        EXPECT_EQ(inventory->Energy.Get(), 5);
        EXPECT_EQ(inventory->InGameBooster(ItemId::Hammer).Get(), hammers + 4);
        EXPECT_EQ(inventory->PreLevelBooster(ItemId::Rocket).GetAmount(), rockets + 3);
        EXPECT_TRUE(inventory->PreLevelBooster(ItemId::TNT).IsUnlimited());
        EXPECT_FALSE(inventory->PreLevelBooster(ItemId::Discoball).IsUnlimited());
        EXPECT_EQ(Get<CommonModel>().CurrentLevelIndex(), 20);
    };
    expectChanges();

    // Level 9 is behind the player; nobody has whisks, hammers before a level, or "many" coins.
    const std::string applied = R"({"1": 2, "2": 2, "3": 2, "4": 2, "5": 2, "6": 2, "7": 3, "8": 2, "9": 2, )"
                                R"("10": 3, "11": 2, "12": 2, "13": 2, "14": 2, "15": 3, "16": 3, "17": 2})";
    // The keys count the pushes from 1. Those with a 3 are "level 9" (7), "prelevel hammer" (10),
    // "booster whisk" (15) and "coin many" (16).
    ASSERT_TRUE(game.WaitUntil([&] { return server.Order("statuses") == applied; }))
        << server.Order("statuses");
    WaitUntilSaved();
    EXPECT_FALSE(game.Scenes().IsRefreshingProgress());
    expectChanges();
    // The player may leave while the scenes are loaded anew, and go on with another device.
    const std::size_t change = lines.find("is applied successfully");
    // Both searches start at the change. Without a save after it the left side is npos, which is
    // less than nothing, so the check fails then too.
    EXPECT_LT(lines.find("Sending SaveRequest", change), lines.find("Scene change", change));
    ASSERT_TRUE(game.WaitUntil([&] { return server.Order("logs") != "0"; }));
    game.Stop();
    const std::string reports = *ReadFile(game.folders.Data / "events.jsonl");
    const std::size_t refresh = reports.find("RefreshProgress");
    EXPECT_NE(refresh, std::string::npos);
    // The same first and last position means one event for two answers. Two npos would be equal as
    // well, hence the check before.
    EXPECT_EQ(refresh, reports.rfind("RefreshProgress"));
}

TEST_F(ServerTest, HearsThatLogsWereSentOnceItHasThem)
{
    PlayOn(12);
    Get<PurchaseLedger>().Give("paid", {
                                           {RewardTypes::Coin, 10}
    });
    server.Order("push logs");
    Launch(Get<ServerManager>().Execute<SaveCommand>());
    // Stops halfway: the logs are on their way, but the server hasn't heard yet that the command
    // is done.
    ASSERT_TRUE(game.WaitUntil([&] { return game.Get<LogService>().IsSending(); }));
    // The server has the progress already, whatever happens while it gets the logs.
    EXPECT_FALSE(Get<ProgressSaver>().IsSaving());
    EXPECT_TRUE(Get<PurchaseLedger>().FindUnsaved().empty());
    game.RunFrames(1);
    game.Get<UserPrefs>().ForceFlush();
    lines.clear();
    // Killed instead of stopped, so that the old game can't finish the command. The log is emptied
    // before, so that the search below finds only lines of the new game.
    game.Restart(TestProcess::End::Killed);

    // The new game's first save asks for them again. What follows it waits until the server has heard of
    // them.
    ASSERT_TRUE(
        game.WaitUntil([&] { return lines.find("Sending GetAllLiveopsRequest") != std::string::npos; }));
    // Asked without waiting, because both have to be true by the time that request goes out.
    EXPECT_NE(server.Order("logs"), "0");
    EXPECT_EQ(server.Order("statuses"), R"({"1": 2})");
}

TEST_F(ServerTest, AsksForAnUpdateWhoHasComeFurtherInANewerGame)
{
    PlayOn(12);
    server.Order("trouble newer save-game");
    EXPECT_FALSE(Save());
    ASSERT_TRUE(game.RunUntil([&] { return game.FindPopup("info") != nullptr; }));
    // As when the level beneath it is won and left.
    Launch(game.FindPopup("info")->Dismiss());
    // AskForUpdate() needs frames to see the dismissal and go from Open back to NotAsked. Until
    // then another save wouldn't bring the popup again.
    game.RunFrames(60);
    EXPECT_FALSE(Save());
    ASSERT_TRUE(game.Click("info", "content/continue"));
    // The whole list is compared, so the page was opened just once.
    EXPECT_EQ(game.device.OpenedAddresses, std::vector{game.Get<BuildData>().StorePage});
    EXPECT_TRUE(game.RunUntil([&] { return game.FindPopup("info") == nullptr; }));
    EXPECT_FALSE(Save());
    game.RunFrames(60);
    EXPECT_EQ(game.FindPopup("info"), nullptr) << "once is enough";
}

// The progress that it would be added to is about to be deleted.
TEST_F(ServerTest, LeavesAPurchaseToTheNewPlayerWhereTheOldOneIsDetached)
{
    PlayOn(12);
    const std::vector<std::string> unconfirmed{"simmer_bundle_feast", "paid"};
    // Product and transaction, the same as in Tell() below. Stored before the restart, so that the
    // new game finds the purchase unconfirmed.
    game.Get<GlobalPrefs>().SetStringArray("practice_store_unconfirmed", unconfirmed);
    const std::string account = Get<ServerPlayerModel>().AccountId();
    server.Order("detach " + account);
    Get<ServerPlayerModel>().RemoveTokensFromCache();
    game.Restart();
    ASSERT_TRUE(game.WaitUntil([&] { return game.Get<DatabaseManager>().IsUserDbCondemned(); }));
    // This is the moment that matters: the old progress is already condemned, but the scenes are
    // still loading.
    ASSERT_TRUE(game.Scenes().IsLoading());
    Get<Store>().Purchased.Tell({.ProductId = "simmer_bundle_feast", .TransactionId = "paid"});
    WaitForRefresh(game, SceneType::Game);
    // Looked up after the refresh, so this is the ledger of the new player.
    EXPECT_TRUE(game.WaitUntil([&] { return Get<PurchaseLedger>().HasGiven("paid"); }));
}

} // namespace
} // namespace game
