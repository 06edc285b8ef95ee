/*
 * Plays the game against a test server and checks that the server ends up with the device's
 * progress, also when requests fail, overlap or arrive late. The usual course is to set up a
 * player, change his inventory and wait until FindDifference() gives an empty text. An order of
 * "trouble" with a status makes the server fail, and "trouble" alone ends that. Two tests use
 * ProgressSaver::Save directly, to get an order of events that real requests wouldn't give
 * reliably.
 */
#include "online/ProgressSaver.h"

#include "app/persistence/Prefs.h"
#include "app/startup/SceneManager.h"
#include "board/data/ItemId.h"
#include "board/level/LevelSignals.h"
#include "board/level/MeritocracyData.h"
#include "devtools/LiveopsTrial.h"
#include "economy/InventoryVersion.h"
#include "economy/PlayerInventoryModel.h"
#include "economy/RewardManager.h"
#include "economy/rewards/RewardDistributeSystem.h"
#include "economy/shop/IAPManager.h"
#include "engine/container/SignalBus.h"
#include "engine/net/HttpClient.h"
#include "level_scene/GameSceneController.h"
#include "liveops/ILiveopsBackup.h"
#include "liveops/LiveopsManager.h"
#include "online/commands/GetAllLiveopsCommand.h"
#include "online/commands/LevelCommands.h"
#include "testing/ServerTest.h"
#include "ui/popups/Popup.h"

#include <thread>

namespace game {
namespace {

TEST_F(ServerTest, KnowsNothingThatTheDeviceMayForget)
{
    PlayOn(12);
    Get<PlayerInventoryModel>().Coin.Increment(777);
    const int coins = Get<PlayerInventoryModel>().Coin.Get();
    EXPECT_TRUE(Save());
    EXPECT_EQ(FindDifference(), "");
    // What the server has been sent must already be stored on the device, even if the process ends
    // like this. Otherwise the server would know coins that the device has lost.
    game.Restart(TestProcess::End::Killed);
    EXPECT_EQ(game.Get<UserPrefs>().GetInt("Coin"), coins);
}

TEST_F(ServerTest, KnowsTheHoursThatWereBought)
{
    PlayOn(12);
    Launch(Get<IAPManager>().BuyProductId("simmer_bundle_feast", {.Trigger = ShopOpenTrigger::Hud}));
    ASSERT_TRUE(game.Click("practice_store", "content/pay"));
    const auto& rockets = Get<PlayerInventoryModel>().PreLevelBooster(ItemId::Rocket).UnlimitedTime;
    // The purchase gives its hours only some frames later. The popup is closed whenever it is seen
    // on the way.
    ASSERT_TRUE(game.RunUntil([&] {
        if (Popup* const popup = game.FindPopup("purchase_successful"))
            Launch(popup->RequestDismissOnBlockerTouch());
        return rockets.IsActive();
    }));
    const std::string order = "show " + Get<ServerPlayerModel>().AccountId();
    const std::string end = FormatDate(rockets.GetEndTime());
    // The order's answer is a text, so the end of the unlimited time is looked for as the date it
    // is shown with.
    EXPECT_TRUE(game.WaitUntil([&] { return server.Order(order).find(end) != std::string::npos; }));
}

// Another device may go on from here at any time.
TEST_F(ServerTest, KnowsWhatThePlayerHasWonOrSpent)
{
    PlayOn(12);
    WaitForHeadquarters();
    // Only waits and never saves, so a step passes only if the game has sent the change by itself.
    const auto expectSaved = [&](const char* what) {
        EXPECT_TRUE(game.WaitUntil([&] { return FindDifference().empty(); })) << what << FindDifference();
    };
    expectSaved("At first: ");
    // No command goes with this change, so ProgressSaver has to notice the new InventoryVersion.
    Get<PlayerInventoryModel>().Coin.Decrement(10);
    expectSaved("Whatever has changed: ");
    const std::vector<Reward> won{
        {RewardTypes::Coin,   500},
        {RewardTypes::Rocket, 2  },
        {RewardTypes::Hammer, 1  }
    };
    Get<RewardManager>().GiveRewards(won, "DiceAndCook", Grant::Unclaimed);
    auto& show = Get<RewardDistributeSystem>();
    // The server is asked only after the flight is over, so the check covers both the grant and
    // the collection.
    const Task<> flight = show.CollectRewards(show.DistributeRewards(won));
    ASSERT_TRUE(game.RunUntil([&] { return flight.IsFinished(); }));
    expectSaved("A reward: ");
    Get<PlayerInventoryModel>().Coin.Increment(30, Grant::Unclaimed);
    // This request holds only the event's record. The 30 coins need a save of the whole progress
    // beside it.
    Launch(Get<ILiveopsBackup>().Save("dice_and_cook", "{}"));
    expectSaved("What an event has paid: ");

    const auto beginLevel = [&] {
        ASSERT_TRUE(game.Scenes().TryLoadScene(SceneType::Game));
        ASSERT_TRUE(game.RunUntilIn(SceneType::Game));
        game.RunFrames(300);
    };
    beginLevel();
    game.CollectAllGoals();
    const int money = Get<PlayerInventoryModel>().Money.Get();
    Get<GameSceneController>().FindInLevel<MeritocracyData>()->GiveGoalPoint(50);
    // The goal point is paid some frames later. Without this wait the check could pass before
    // there is anything to save.
    ASSERT_TRUE(game.RunUntil([&] { return Get<PlayerInventoryModel>().Money.Get() > money; }));
    expectSaved("Cascades after the win: ");
    Get<GameSceneController>().FindInLevel<MeritocracyData>()->GiveGoalPoint(50);
    // No frame runs between the goal point and the loss of focus, so the save has to come from
    // OnFocusChanged and not from OnTimeTicked. The loop below then waits up to 100 times 10 ms
    // without a frame.
    game.lifecycle.SetFocused(false);
    // A device that sleeps runs no more frames.
    for (int i = 0; i < 100 && !FindDifference().empty(); ++i)
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    EXPECT_EQ(FindDifference(), "");
    game.lifecycle.SetFocused(true);
    game.Scenes().TryLoadScene(SceneType::Meta);
    ASSERT_TRUE(game.RunUntilIn(SceneType::Meta));
    game.RunFrames(20);

    Get<PlayerInventoryModel>().Coin.Decrement(300);
    beginLevel();
    expectSaved("What was bought for a level: ");
    Get<PlayerInventoryModel>().Coin.Decrement(100);
    Get<PlayerInventoryModel>().InGameBooster(ItemId::Hammer).Increment(1);
    Launch(Get<ServerManager>().Execute<BoosterSaveCommand>());
    expectSaved("What was bought in a level: ");
    Get<PlayerInventoryModel>().Coin.Decrement(900);
    // Goes to the level's own bus, where the level's services listen, and not to that of the
    // scene.
    Get<GameSceneController>().FindInLevel<SignalBus>()->Fire(LevelLostSignal{LoseReason::OutOfMoves});
    expectSaved("A lost level: ");
}

TEST_F(ServerTest, GetsWhatItHasMissedWhenThePlayerLeaves)
{
    PlayOn(12);
    server.Order("trouble 500");
    Get<PlayerInventoryModel>().Coin.Increment(5);
    auto& trial = game.Scene().Create<LiveopsTrial>();
    const Task<> begin = trial.Begin(&Get<LiveopsManager>(), "birthday_cake");
    ASSERT_TRUE(game.RunUntil([&] { return begin.IsFinished(); }));
    // Makes sure that the server has really missed something. A status of 500 leaves the save
    // Unsaved, and OnTimeTicked doesn't try the same version again, but OnFocusChanged does.
    EXPECT_FALSE(Save());
    server.Order("trouble");

    game.lifecycle.SetFocused(false);
    EXPECT_TRUE(game.WaitUntil([&] { return FindDifference().empty(); })) << FindDifference();
    EXPECT_TRUE(game.WaitUntil(
        [&] { return lines.find("MetaGameTileSaveRequest is successful") != std::string::npos; }));
    // The log only tells that a request has succeeded. Loading the records shows that the server
    // has kept this one.
    const auto records = Get<ServerManager>().Execute<GetAllLiveopsCommand>();
    ASSERT_TRUE(game.WaitUntil([&] { return records.IsFinished(); }));
    EXPECT_TRUE(records.Result().value().contains("birthday_cake"));
}

// What a request tells is older than what changes while it waits, also if it arrives last.
TEST_F(ServerTest, KnowsWhatChangesDuringALogin)
{
    PlayOn(12);
    // The order in which the requests arrive is up to chance.
    for (int i = 0; i < 4; ++i) {
        // Without tokens the command has to wait for a login, so the coins change while it is
        // under way.
        Get<ServerPlayerModel>().RemoveTokensFromCache();
        const Task<> win = Get<ServerManager>().Execute<LevelWinCommand>();
        Get<PlayerInventoryModel>().Coin.Increment(100);
        ASSERT_TRUE(game.WaitUntil([&] { return win.IsFinished(); }));
        // The status alone isn't enough: if an older request arrived last and overwrote the coins,
        // it would still be Saved, but FindDifference() would tell.
        WaitUntilSaved();
        EXPECT_EQ(FindDifference(), "");
    }
}

TEST_F(ServerTest, KnowsWhatChangesAfterAStartWithoutIt)
{
    PlayOn(12);
    WaitForHeadquarters();
    WaitUntilSaved();
    // Makes the next start log in anew, which fails as long as the trouble lasts.
    Get<ServerPlayerModel>().RemoveTokensFromCache();
    server.Order("trouble 500");
    game.Restart();
    ASSERT_TRUE(game.RunUntilIn(SceneType::Meta));
    ASSERT_TRUE(game.WaitUntil([&] { return errors.find("Error on LOGIN") != std::string::npos; }));
    server.Order("trouble");
    // By now OnFirstLoginEnded has to have set the sent version, though no save was made. Without
    // it SaveChanges would send nothing, and these coins would stay on the device.
    Get<PlayerInventoryModel>().Coin.Increment(100);
    EXPECT_TRUE(game.WaitUntil([&] { return FindDifference().empty(); })) << FindDifference();
}

TEST_F(ServerTest, IsLeftInPeaceWhileItFails)
{
    PlayOn(12);
    server.Order("trouble 403 save-game");
    Get<ServerPlayerModel>().RemoveTokensFromCache();
    // While the others are still on their way, each that fails could call for the next one.
    for (int i = 0; i < 5; ++i)
        Launch(Get<ServerManager>().Execute<SaveCommand>());
    // Counts the frames in a row in which nothing is sent. A request in frame 200 sets it back to
    // 0, and 300 quiet frames are needed from there, so saves that call for each other without end
    // never get that far.
    int framesInPeace = 0;
    EXPECT_TRUE(game.WaitUntil([&] {
        framesInPeace = lines.find("Sending ") == std::string::npos ? framesInPeace + 1 : 0;
        lines.clear();
        return framesInPeace >= 300;
    }));
}

TEST_F(ServerTest, KnowsWhatChangesAfterASaveThatEndedWithAnError)
{
    PlayOn(12);
    WaitForHeadquarters();
    {
        // Ends without an answer, as when an error leaves the command early. Its destructor has to
        // lower the count of unanswered saves, or IsSaving() would stay true and OnTimeTicked
        // would hold back the coins below.
        const ProgressSaver::Save failed(Get<ProgressSaver>());
        EXPECT_TRUE(Get<ProgressSaver>().IsSaving());
    }
    Get<PlayerInventoryModel>().Coin.Increment(100);
    EXPECT_TRUE(game.WaitUntil([&] { return FindDifference().empty(); })) << FindDifference();
}

// Otherwise the device would take the lead after its next start, without a change of its own.
TEST_F(ServerTest, HasTheNewerOfTwoSavesWhicheverIsAnsweredLast)
{
    PlayOn(12);
    ProgressSaver::Save older(Get<ProgressSaver>());
    Get<PlayerInventoryModel>().Coin.Increment(100);
    // From here on the sent version is that of the newer save, and OnAnswered compares each save's
    // own version with it.
    ProgressSaver::Save newer(Get<ProgressSaver>());
    const HttpResponse success{.Status = 200, .Headers = {{std::string(ServerCatalog::CodeHeader), "S0000"}}};
    newer.OnAnswered(success);
    // Comes too late to count. With versions 40 and 41, say, the saved version is 41 after the
    // first answer, and this one must not set it back to 40.
    older.OnAnswered(success);
    EXPECT_EQ(Get<InventoryVersion>().GetSaved(), newer.Version());
    EXPECT_EQ(Get<ServerManager>().SaveStatus(), SessionServerSaveStatus::Saved);
}

TEST_F(ServerTest, KnowsTheProgressInTheEndHoweverOftenItFails)
{
    PlayOn(12);
    HastyPlayer player(game, 1);
    server.Order("trouble 500 all 3");
    for (int i = 0; i < 8; ++i)
        player.Act();
    server.Order("trouble");
    // The acts may have left progress that no request has delivered. The new start has only what
    // the device has stored, and that has to reach the server now that it answers again.
    game.Restart();
    ASSERT_TRUE(game.RunUntilIn(SceneType::Meta));
    WaitUntilSaved();
    EXPECT_EQ(FindDifference(), "");
}

} // namespace
} // namespace game
