/*
 * Plays the whole game against a server for developers and compares what both sides know in the
 * end. ServerTest owns the server and the first device, and copies the log into strings that the
 * tests search. Tablet is a second device on the same server. Each test begins with PlayOn(12),
 * which leaves the player on the map with everything saved. Then it gives the server orders as
 * text, such as failures, delays or joined accounts, changes the progress, runs frames until
 * something has happened, and compares the device's progress with the server's record or with
 * another device.
 */
#include "app/BuildData.h"
#include "app/persistence/DatabaseManager.h"
#include "app/persistence/Prefs.h"
#include "app/startup/SceneManager.h"
#include "app/time/DateProvider.h"
#include "board/data/ItemId.h"
#include "board/level/LevelSignals.h"
#include "board/level/MeritocracyData.h"
#include "devtools/LiveopsTrial.h"
#include "economy/CommonModel.h"
#include "economy/PlayerInventoryModel.h"
#include "economy/RewardManager.h"
#include "economy/rewards/RewardDistributeSystem.h"
#include "economy/shop/IAPManager.h"
#include "economy/shop/PurchaseLedger.h"
#include "economy/shop/Store.h"
#include "engine/Log.h"
#include "engine/container/SignalBus.h"
#include "engine/data/Archive.h"
#include "engine/net/HttpClient.h"
#include "engine/storage/Files.h"
#include "engine/testing/CaughtLog.h"
#include "engine/testing/FullDisk.h"
#include "engine/testing/LoopbackServer.h"
#include "level_scene/GameSceneController.h"
#include "level_scene/LevelRewards.h"
#include "liveops/ILiveopsBackup.h"
#include "liveops/LiveopsManager.h"
#include "liveops/steps/StepRecords.h"
#include "meta/map/episodes/EpisodeProgress.h"
#include "meta/map/episodes/MapData.h"
#include "online/ServerManager.h"
#include "online/ServerPlayerModel.h"
#include "online/commands/GetAllLiveopsCommand.h"
#include "online/commands/LevelCommands.h"
#include "online/commands/LoginCommand.h"
#include "online/commands/MetaGameTileSaveCommand.h"
#include "online/commands/SaveCommand.h"
#include "online/support/SupportChatController.h"
#include "testing/Finger.h"
#include "testing/GameServer.h"
#include "testing/HastyPlayer.h"
#include "ui/popups/Popup.h"
#include "ui/popups/PopupManager.h"

#include <gtest/gtest.h>
#include <random>
#include <set>
#include <thread>

namespace game {
namespace {

using engine::testing::LoopbackServer;
using nlohmann::ordered_json;

// The whole game with the server for developers.
class ServerTest : public ::testing::Test {
protected:
    ServerTest() { server.Order("clock 2026-06-01T10:00"); }
    // Runs after each test, so every test also checks the log for the secrets noted so far. The
    // last expectation fails only if something has failed already; its purpose is to print the log
    // with the failure.
    ~ServerTest() override
    {
        for (const std::string& secret : secrets)
            EXPECT_EQ(lines.find(secret), std::string::npos) << "A secret is in the log.";
        EXPECT_FALSE(HasFailure()) << lines;
    }

    // The map is the starting point, as a refresh is easiest to tell there. A failed ASSERT ends
    // only this function, not the test that called it, but the test is marked as failed.
    void PlayOn(int level)
    {
        game.BeginAtLevel(level);
        ASSERT_TRUE(game.RunUntilIn(SceneType::Meta));
        WaitUntilSaved();
    }
    // Asks the present scene at each call. Once the scenes have been loaded anew, an object got
    // earlier belongs to the old ones, so tests call this again after a refresh instead of keeping
    // a reference.
    template <class T> T& Get() { return game.Scene().Get<T>(); }
    // Waits until all scenes have been reloaded with another progress.
    static void WaitForRefresh(TestGame& game, SceneType scene)
    {
        const auto waitUntil = [&](SceneLoadingState state) {
            return game.WaitUntil([&] { return game.Scenes().LoadingState() == state; });
        };
        // The beginning must be seen first. The scene is usually in its final state when this is
        // called, so waiting for that alone would succeed before the refresh has even started.
        // Therefore call this before running frames in which the whole refresh could pass unseen.
        ASSERT_TRUE(waitUntil(SceneLoadingState::RefreshingProgress));
        // The map may wait for a slow server, too.
        ASSERT_TRUE(
            waitUntil(scene == SceneType::Game ? SceneLoadingState::InGame : SceneLoadingState::InMeta));
    }
    // Waits until the server has the whole progress. Also notes the player's secrets, which must never be in
    // the log.
    void WaitUntilSaved()
    {
        ASSERT_TRUE(game.WaitUntil(
            [&] { return Get<ServerManager>().SaveStatus() == SessionServerSaveStatus::Saved; }));
        const auto& player = Get<ServerPlayerModel>();
        // A set, as this is called several times in a test: ids that stay the same are kept once,
        // while a token that a later login has brought is added to the older ones.
        secrets.insert({player.AccessToken(), player.DeviceId(), player.HashDeviceId()});
    }
    // False if the command fails, but also if it isn't finished in time. Tests use it for both: to
    // bring the server up to date, and to show that a save has failed.
    bool Save()
    {
        const Task<bool> save = Get<ServerManager>().Execute<SaveCommand>();
        return game.WaitUntil([&] { return save.IsFinished(); }) && save.Result();
    }
    // Tells the server that the player takes part in an event, of which this device knows nothing.
    void SendEvent()
    {
        // Two of five steps' worth are collected and an hour is left, so the event is in full
        // swing when it comes back. The command goes to the server directly, and the
        // LiveopsManager of this device isn't told.
        const BirthdayCakeLiveopsData event{.TotalTimeMinutes = 60,
                                            .Steps = {{.Count = 5, .Rewards = {{RewardTypes::Coin, 10}}}},
                                            .EpId = "ep01_ny",
                                            .State = LiveopsState::Started,
                                            .EndTime = game.Get<DateProvider>().Now() + std::chrono::hours(1),
                                            .TotalCollected = 2};
        const Task<bool> sending =
            Get<ServerManager>().Execute<MetaGameTileSaveCommand>("birthday_cake", ToJson(event));
        ASSERT_TRUE(game.WaitUntil([&] { return sending.IsFinished() && sending.Result(); }));
    }
    // The player goes on with his tablet. Returns the progress that it has saved.
    ordered_json WinOnTablet();
    // How the server's record differs from the device's progress. Empty if it doesn't.
    std::string FindDifference() { return HastyPlayer(game, 1).FindDifference(server); }
    // Like a new installation on the same device: the saved files are gone, but game.device stays
    // as it was. ReadDeviceId() therefore makes the same id as before, while the account's id is
    // made anew until a login gives another one. The process is killed first, so that it can't
    // write into the folder while it is emptied.
    void Wipe()
    {
        game.Stop(TestProcess::End::Killed);
        std::filesystem::remove_all(game.folders.Data);
        create_directory(game.folders.Data);
        game.Start();
    }

    engine::testing::CaughtLog quiet;
    std::string lines;
    std::string errors;
    std::set<std::string> secrets;
    // The order of these members matters. The copy is declared after the strings it writes to, and
    // before the server and the game. Members are destroyed in reverse, so the game can still log
    // while it ends, and the strings are there to take it.
    LogCopy copy{[this](const LogEntry& entry) {
        lines.append(entry.Message).append("\n");
        if (entry.Level >= LogLevel::Error)
            errors.append(entry.Message).append("\n");
    }};
    GameServer server;
    // Needs the server's content, so the server must be declared above it.
    TestGame game{server.Content()};
};

// A second device, with an account and a progress of its own.
class Tablet : public TestGame {
public:
    // The device gets its own id before the game begins; with the same one it would pass for the
    // first device. Level 7 is behind the 12 of the other player, so it is clear which progress is
    // further when the accounts are joined. A constructor can't use ASSERT, which returns from its
    // function, hence EXPECT.
    explicit Tablet(const GameServer& server) : TestGame(server.Content())
    {
        device.CurrentId = "tablet";
        BeginAtLevel(7);
        EXPECT_TRUE(RunUntilIn(SceneType::Meta));
        WaitUntilSaved();
    }
    template <class T> T& InScene() { return Scene().Get<T>(); }
    void WaitUntilSaved()
    {
        EXPECT_TRUE(WaitUntil(
            [this] { return InScene<ServerManager>().SaveStatus() == SessionServerSaveStatus::Saved; }));
    }
};

// Joining moves the tablet to the account of the first device. The tablet learns of it only after
// its restart and takes over the progress there. The 5000 coins are then won on top and saved, so
// the first device is now behind the server without knowing it. The tablet ends with this
// function; only its progress is returned.
ordered_json ServerTest::WinOnTablet()
{
    Tablet tablet(server);
    server.Order("join " + tablet.InScene<ServerPlayerModel>().AccountId() + " " +
                 Get<ServerPlayerModel>().AccountId());
    tablet.Restart();
    EXPECT_TRUE(tablet.RunUntilIn(SceneType::Meta));
    WaitForRefresh(tablet, SceneType::Meta);
    tablet.InScene<PlayerInventoryModel>().Coin.Increment(5000);
    tablet.WaitUntilSaved();
    return HastyPlayer(tablet, 1).Progress();
}

TEST_F(ServerTest, BringsBackWhatWentWithTheDevice)
{
    PlayOn(12);
    Get<PlayerInventoryModel>().Coin.Increment(777);
    Get<PlayerInventoryModel>().InGameBooster(ItemId::Ladle).Increment(3);
    // The headquarters lands.
    for (int i = 0; i < 600 && !Get<MapData>().IsUnlocked(Get<MapData>().HQ().tileIndex); ++i)
        game.RunFrames(1);
    // This save and the event are all that the server can give back later. The coins, the boosters
    // and the unlocked tile must therefore be in it before the progress is noted and the device is
    // emptied.
    EXPECT_TRUE(Save());
    SendEvent();
    const ordered_json before = HastyPlayer(game, 1).Progress();

    Wipe();
    // A newcomer begins in the first level, until the server has told more.
    ASSERT_TRUE(game.RunUntilIn(SceneType::Game));
    // The map never opens without the event, or the player could buy its tile anew.
    server.Order("delay 0.5");
    WaitForRefresh(game, SceneType::Meta);
    // The event was never on this device, so it can only come from the server. It must be there as
    // soon as the map is, though the answers are delayed.
    EXPECT_EQ(Get<LiveopsManager>().Find("birthday_cake")->State(), LiveopsState::Started);
    EXPECT_EQ(HastyPlayer(game, 1).Progress(), before);
    WaitUntilSaved();
    EXPECT_EQ(FindDifference(), "");
    EXPECT_EQ(errors, "");
}

TEST_F(ServerTest, LeavesThePlayerAloneWhereTheDiskIsFull)
{
    PlayOn(12);
    Wipe();
    {
        // The disk is full until the end of this block. The server's progress arrives but can't be
        // stored, so the refresh ends in the first level again and not on the map.
        const engine::testing::FullDisk full;
        ASSERT_TRUE(game.RunUntilIn(SceneType::Game));
        WaitForRefresh(game, SceneType::Game);
        // The server answers with its progress once more.
        EXPECT_FALSE(Save());
        game.RunFrames(2);
        // The second answer brought the same progress. If each one led to a refresh that can't be
        // stored, the player would see nothing but loading scenes.
        EXPECT_FALSE(game.Scenes().IsRefreshingProgress());
    }
    // With room on the disk, the same refresh succeeds: this time it ends on the map, at level 12.
    game.Restart();
    ASSERT_TRUE(game.RunUntilIn(SceneType::Game));
    WaitForRefresh(game, SceneType::Meta);
    EXPECT_EQ(Get<CommonModel>().CurrentLevelIndex(), 12);
}

TEST_F(ServerTest, KnowsNothingThatTheDeviceMayForget)
{
    PlayOn(12);
    Get<PlayerInventoryModel>().Coin.Increment(777);
    const int coins = Get<PlayerInventoryModel>().Coin.Get();
    EXPECT_TRUE(Save());
    EXPECT_EQ(FindDifference(), "");
    // Killed, so nothing can be written on the way out. The coins are there all the same, because
    // Transfer() flushes the preferences before it sends. Otherwise the server could know of 777
    // coins that the device has lost.
    game.Restart(TestProcess::End::Killed);
    EXPECT_EQ(game.Get<UserPrefs>().GetInt("Coin"), coins);
}

TEST_F(ServerTest, LeadsTheDevicesOfAnAccountTogether)
{
    PlayOn(12);
    const std::string account = Get<ServerPlayerModel>().AccountId();
    const ordered_json phone = HastyPlayer(game, 1).Progress();
    // The phone is off while the accounts are joined and the tablet plays on, so it can't hear of
    // either before it is started again at the end.
    game.Stop();

    Tablet tablet(server);
    const std::string other = tablet.InScene<ServerPlayerModel>().AccountId();
    EXPECT_NE(other, account);

    // The tablet is behind, so it goes on where the phone was.
    EXPECT_EQ(server.Order("join " + other + " " + account), "1 devices");
    tablet.Restart();
    ASSERT_TRUE(tablet.RunUntilIn(SceneType::Meta));
    WaitForRefresh(tablet, SceneType::Meta);
    EXPECT_EQ(tablet.InScene<ServerPlayerModel>().AccountId(), account);
    EXPECT_EQ(HastyPlayer(tablet, 1).Progress(), phone);
    // One level and five coins more than the phone had, so the phone must take over progress that
    // was made on the same account elsewhere. The restart shows that the tablet itself keeps it,
    // too.
    tablet.InScene<CommonModel>().SetCurrentLevelIndex(13);
    tablet.InScene<PlayerInventoryModel>().Coin.Increment(5);
    const ordered_json further = HastyPlayer(tablet, 1).Progress();
    tablet.Restart();
    ASSERT_TRUE(tablet.RunUntilIn(SceneType::Meta));
    tablet.WaitUntilSaved();
    tablet.Stop();

    game.Start();
    ASSERT_TRUE(game.RunUntilIn(SceneType::Meta));
    WaitForRefresh(game, SceneType::Meta);
    EXPECT_EQ(HastyPlayer(game, 1).Progress(), further);
}

TEST_F(ServerTest, CatchesUpWhenThePlayerComesBackFromAnotherDevice)
{
    PlayOn(12);
    game.lifecycle.SetFocused(false);
    const ordered_json progress = WinOnTablet();

    // Without this, the test would also pass if the device had caught up by itself in the
    // background, or if the tablet had changed nothing.
    EXPECT_NE(HastyPlayer(game, 1).Progress(), progress);
    // A device that wakes up may have no connection at first, or only to a page that asks for a login.
    server.Order("trouble html");
    errors.clear();
    game.lifecycle.SetFocused(true);
    // The first attempt must have failed before the trouble ends. The refresh then has to come
    // from a later attempt that the game makes itself, since the focus doesn't change again.
    ASSERT_TRUE(game.WaitUntil([&] { return !errors.empty(); }));
    server.Order("trouble");
    WaitForRefresh(game, SceneType::Meta);
    EXPECT_EQ(HastyPlayer(game, 1).Progress(), progress);
}

// A device that has just woken up often has no connection yet, but the map is there to be touched.
TEST_F(ServerTest, CatchesUpThoughThePlayerActsBeforeThereIsAConnection)
{
    PlayOn(12);
    game.lifecycle.SetFocused(false);
    const ordered_json progress = WinOnTablet();

    server.Order("trouble 500");
    errors.clear();
    game.lifecycle.SetFocused(true);
    ASSERT_TRUE(game.WaitUntil([&] { return !errors.empty(); }));
    // Five changes on top of old progress, each of which could lead to a save. They must neither
    // overwrite what the tablet has won nor be taken off it: the progress below is the tablet's to
    // the last coin.
    for (int i = 0; i < 5; ++i)
        Get<PlayerInventoryModel>().Coin.Decrement(1);
    server.Order("trouble");
    WaitForRefresh(game, SceneType::Meta);
    EXPECT_EQ(HastyPlayer(game, 1).Progress(), progress);
    WaitUntilSaved();
    EXPECT_EQ(FindDifference(), "");
}

TEST_F(ServerTest, CatchesUpWhenThePlayerTouchesADeviceAgainThatLayOpen)
{
    PlayOn(12);
    const ordered_json progress = WinOnTablet();

    // The device was never out of focus, so nothing tells it to ask the server. After 700 frames
    // it still has its old progress; only the touch below makes it ask.
    game.RunFrames(700);
    EXPECT_NE(HastyPlayer(game, 1).Progress(), progress);
    // The touch may change something long before the server answers.
    server.Order("delay 2");
    Finger(game).Tap(Vec2(0));
    for (int i = 0; i < 5; ++i)
        Get<PlayerInventoryModel>().Coin.Decrement(1);
    // A tile changes more than a number: it belongs to the progress of the map. It must vanish
    // along with the five decrements when the tablet's progress arrives.
    Get<EpisodeProgress>().UnlockTile(Get<MapData>().HQ().tileIndex.Right());
    WaitForRefresh(game, SceneType::Meta);
    EXPECT_EQ(HastyPlayer(game, 1).Progress(), progress);
    WaitUntilSaved();
    EXPECT_EQ(FindDifference(), "");
}

TEST_F(ServerTest, CatchesUpWithEventsWhoseFirstRequestFailed)
{
    PlayOn(12);
    SendEvent();
    game.lifecycle.SetFocused(false);
    // Only loading fails here, while logins and saves go on working. So it isn't enough for the
    // game to see that its progress is saved: it has to ask for the events once more.
    server.Order("trouble 500 load");
    errors.clear();
    game.lifecycle.SetFocused(true);
    ASSERT_TRUE(game.WaitUntil([&] { return !errors.empty(); }));
    server.Order("trouble");
    WaitForRefresh(game, SceneType::Meta);
    EXPECT_EQ(Get<LiveopsManager>().Find("birthday_cake")->State(), LiveopsState::Started);
}

// What was paid for outlives the progress in which it arrived, and is given once.
TEST_F(ServerTest, KeepsAPurchaseThatItHasMissed)
{
    PlayOn(12);
    const std::string account = Get<ServerPlayerModel>().AccountId();
    server.Order("trouble 500 save-game");
    // Given while saves fail, so only this device knows of the purchase. The id "paid" is what
    // lets the ledger tell later whether it has been given.
    Get<PurchaseLedger>().Give("paid", {
                                           {RewardTypes::Coin, 5000}
    });
    EXPECT_FALSE(Save());
    game.Stop();
    server.Order("trouble");

    TestGame tablet(server.Content());
    tablet.device.CurrentId = "tablet";
    tablet.BeginAtLevel(7);
    ASSERT_TRUE(tablet.RunUntilIn(SceneType::Meta));
    const auto isSaved = [&] {
        return tablet.Scene().Get<ServerManager>().SaveStatus() == SessionServerSaveStatus::Saved;
    };
    ASSERT_TRUE(tablet.WaitUntil(isSaved));
    server.Order("join " + tablet.Scene().Get<ServerPlayerModel>().AccountId() + " " + account);
    // Each round puts the tablet ahead, at level 20 and then 30, so the phone has to drop its own
    // progress twice. In the first round the 5000 coins must be added to what the tablet had.
    // Saving then tells the server, so in the second round they are already part of the tablet's
    // progress, and the sum must stay the same. Adding them again would give 5000 too many.
    int coins = 0;
    for (const int level : {20, 30}) {
        SCOPED_TRACE(level);
        tablet.Restart();
        ASSERT_TRUE(tablet.RunUntilIn(SceneType::Meta));
        WaitForRefresh(tablet, SceneType::Meta);
        tablet.Scene().Get<CommonModel>().SetCurrentLevelIndex(level);
        const int before = tablet.Scene().Get<PlayerInventoryModel>().Coin.Get();
        tablet.Restart();
        ASSERT_TRUE(tablet.RunUntilIn(SceneType::Meta));
        ASSERT_TRUE(tablet.WaitUntil(isSaved));

        game.Restart();
        ASSERT_TRUE(game.RunUntilIn(SceneType::Meta));
        WaitForRefresh(game, SceneType::Meta);
        EXPECT_EQ(Get<CommonModel>().CurrentLevelIndex(), level);
        // Set in the first round only. The second round compares with the same sum.
        coins = level == 20 ? before + 5000 : coins;
        EXPECT_EQ(Get<PlayerInventoryModel>().Coin.GetClaimedAmount(), coins);
        WaitUntilSaved();
    }
}

TEST_F(ServerTest, KnowsTheHoursThatWereBought)
{
    PlayOn(12);
    Launch(Get<IAPManager>().BuyProductId("simmer_bundle_feast", {.Trigger = ShopOpenTrigger::Hud}));
    ASSERT_TRUE(game.Click("practice_store", "content/pay"));
    const auto& rockets = Get<PlayerInventoryModel>().PreLevelBooster(ItemId::Rocket).UnlimitedTime;
    // The purchase shows a popup that has to be closed before the test can go on, so each check
    // closes it if it is there. The reward has arrived once the unlimited time runs.
    ASSERT_TRUE(game.RunUntil([&] {
        if (Popup* const popup = game.FindPopup("purchase_successful"))
            Launch(popup->RequestDismissOnBlockerTouch());
        return rockets.IsActive();
    }));
    const std::string order = "show " + Get<ServerPlayerModel>().AccountId();
    // Only the end of the time is compared, as text, in the form that FormatDate() gives it. That
    // end can't be in the record by chance, as it depends on the moment of the purchase.
    const std::string end = FormatDate(rockets.GetEndTime());
    EXPECT_TRUE(game.WaitUntil([&] { return server.Order(order).find(end) != std::string::npos; }));
}

// Another device may go on from here at any time.
TEST_F(ServerTest, KnowsWhatThePlayerHasWonOrSpent)
{
    PlayOn(12);
    for (int i = 0; i < 600 && !Get<MapData>().IsUnlocked(Get<MapData>().HQ().tileIndex); ++i)
        game.RunFrames(1);
    // Waits for the server's record to match, without calling Save(). What the player wins or
    // spends must get there by itself or with the command that goes with it. The text names the
    // step if that fails.
    const auto expectSaved = [&](const char* what) {
        EXPECT_TRUE(game.WaitUntil([&] { return FindDifference().empty(); })) << what << FindDifference();
    };
    expectSaved("At first: ");
    Get<PlayerInventoryModel>().Coin.Decrement(10);
    expectSaved("Whatever has changed: ");
    const std::vector<Reward> won{
        {RewardTypes::Coin,   500},
        {RewardTypes::Rocket, 2  },
        {RewardTypes::Hammer, 1  }
    };
    // The rewards are given first and claimed as they fly to their counters. The record must match
    // once the flight is over, when nothing is left to claim.
    Get<RewardManager>().GiveRewards(won, "DiceAndCook", Grant::Unclaimed);
    auto& show = Get<RewardDistributeSystem>();
    const Task<> flight = show.CollectRewards(show.DistributeRewards(won));
    ASSERT_TRUE(game.RunUntil([&] { return flight.IsFinished(); }));
    expectSaved("A reward: ");
    Get<PlayerInventoryModel>().Coin.Increment(30, Grant::Unclaimed);
    Launch(Get<ILiveopsBackup>().Save("dice_and_cook", "{}"));
    expectSaved("What an event has paid: ");

    // The 300 frames let the level begin properly before something happens in it.
    const auto beginLevel = [&] {
        ASSERT_TRUE(game.Scenes().TryLoadScene(SceneType::Game));
        ASSERT_TRUE(game.RunUntilIn(SceneType::Game));
        game.RunFrames(300);
    };
    beginLevel();
    game.CollectAllGoals();
    const int money = Get<PlayerInventoryModel>().Money.Get();
    Get<GameSceneController>().FindInLevel<MeritocracyData>()->GiveGoalPoint(50);
    // Points that the player makes after the goals are reached turn into money with a delay, so
    // the test waits for the first of it before it compares.
    ASSERT_TRUE(game.RunUntil([&] { return Get<PlayerInventoryModel>().Money.Get() > money; }));
    expectSaved("Cascades after the win: ");
    Get<GameSceneController>().FindInLevel<MeritocracyData>()->GiveGoalPoint(50);
    // No frame runs between the points and the loss of focus, so the save must start while the
    // game goes to sleep. The loop below waits for 100 times 10 milliseconds, one second at most,
    // and runs no frames either.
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
    // Within a level, this command brings the purchase to the server. The coins and the booster
    // change in two steps, and it is sent only after both.
    Launch(Get<ServerManager>().Execute<BoosterSaveCommand>());
    expectSaved("What was bought in a level: ");
    Get<PlayerInventoryModel>().Coin.Decrement(900);
    // Fires the signal on the level's own bus, as if the moves had run out. The 900 coins spent
    // just before must arrive along with the loss.
    Get<GameSceneController>().FindInLevel<SignalBus>()->Fire(LevelLostSignal{LoseReason::OutOfMoves});
    expectSaved("A lost level: ");
}

TEST_F(ServerTest, GetsWhatItHasMissedWhenThePlayerLeaves)
{
    PlayOn(12);
    server.Order("trouble 500");
    Get<PlayerInventoryModel>().Coin.Increment(5);
    // The event begins while everything fails, so the server misses two things: the coins and the
    // record of the event. A save of the progress alone would leave the second one out.
    auto& trial = game.Scene().Create<LiveopsTrial>();
    const Task<> begin = trial.Begin(&Get<LiveopsManager>(), "birthday_cake");
    ASSERT_TRUE(game.RunUntil([&] { return begin.IsFinished(); }));
    EXPECT_FALSE(Save());
    server.Order("trouble");

    game.lifecycle.SetFocused(false);
    EXPECT_TRUE(game.WaitUntil([&] { return FindDifference().empty(); })) << FindDifference();
    // The record of the event has a request of its own, which FindDifference() needn't show. So
    // the log is searched for it, and the server is asked for its events below.
    EXPECT_TRUE(game.WaitUntil(
        [&] { return lines.find("MetaGameTileSaveRequest is successful") != std::string::npos; }));
    const auto records = Get<ServerManager>().Execute<GetAllLiveopsCommand>();
    ASSERT_TRUE(game.WaitUntil([&] { return records.IsFinished(); }));
    EXPECT_TRUE(records.Result().value().contains("birthday_cake"));
}

// Answers are late, so a device may have played on before it hears of the other one.
TEST_F(ServerTest, LetsAPlayerChangeBetweenDevicesAsHeLikes)
{
    PlayOn(12);
    TestGame tablet(server.Content());
    tablet.device.CurrentId = "tablet";
    tablet.BeginAtLevel(7);
    ASSERT_TRUE(tablet.RunUntilIn(SceneType::Meta));
    ASSERT_TRUE(tablet.WaitUntil(
        [&] { return tablet.Scene().Get<ServerManager>().SaveStatus() == SessionServerSaveStatus::Saved; }));
    server.Order("join " + tablet.Scene().Get<ServerPlayerModel>().AccountId() + " " +
                 Get<ServerPlayerModel>().AccountId());
    game.Stop();
    tablet.Stop();

    // A fixed seed makes each run play the same sequence, so a failure can be repeated. Each of
    // the ten rounds picks a device, a delay from 0.0 to 0.3, no more than three acts, and whether
    // the game is killed or may quit.
    std::mt19937 random(3);
    for (int i = 0; i < 10; ++i) {
        SCOPED_TRACE(i);
        TestGame& device = random() % 2 == 0 ? game : tablet;
        server.Order(fmt::format("delay 0.{}", random() % 4));
        device.Start();
        HastyPlayer player(device, random());
        for (unsigned acts = random() % 4; acts > 0; --acts)
            player.Act();
        device.Stop(random() % 2 == 0 ? TestProcess::End::Killed : TestProcess::End::Quit);
    }
    server.Order("delay");
    // The first device comes twice. Its first turn brings what it still has to the server, the
    // tablet then catches up and may add something of its own, and the last turn shows that the
    // first device gets this as well.
    for (TestGame* const device : {&game, &tablet, &game}) {
        device->Start();
        ASSERT_TRUE(device->RunUntilIn(SceneType::Meta));
        HastyPlayer player(*device, 1);
        EXPECT_TRUE(device->WaitUntil([&] {
            return device->Scenes().LoadingState() == SceneLoadingState::InMeta &&
                   player.FindDifference(server).empty();
        })) << player.FindDifference(server);
        device->Stop();
    }
}

TEST_F(ServerTest, LeavesALevelToThePlayer)
{
    PlayOn(12);
    const int coins = Get<PlayerInventoryModel>().Coin.Get();
    const int energy = Get<PlayerInventoryModel>().Energy.Get();
    Get<CommonModel>().SetCurrentWinStreak(2);
    // Beginning a level costs energy, which the last line makes sure of. Without that, the refund
    // at the end of the test would prove nothing.
    const auto beginLevel = [&] {
        game.RunFrames(20);
        ASSERT_TRUE(game.Scenes().TryLoadScene(SceneType::Game));
        ASSERT_TRUE(game.RunUntilIn(SceneType::Game));
        game.RunFrames(300);
        EXPECT_LT(Get<PlayerInventoryModel>().Energy.Get(), energy);
    };

    // A gift waits until he has seen on the map what he has won.
    beginLevel();
    server.Order("push coin 500");
    const Task<bool> saving = Get<ServerManager>().Execute<BoosterSaveCommand>();
    ASSERT_TRUE(game.WaitUntil([&] { return saving.IsFinished(); }));
    // The answer with the gift has arrived, and 60 frames would be enough for a refresh to begin.
    // The level must go on regardless, with the coins as they were.
    game.RunFrames(60);
    EXPECT_EQ(game.Scenes().LoadingState(), SceneLoadingState::InGame);
    EXPECT_EQ(Get<PlayerInventoryModel>().Coin.Get(), coins);
    Get<GameSceneController>().FindInLevel<LevelRewards>()->Give();
    game.Scenes().TryLoadScene(SceneType::Meta);
    ASSERT_TRUE(game.WaitUntil([&] { return game.Scenes().IsRefreshingProgress(); }));
    const auto& money = Get<PlayerInventoryModel>().Money;
    EXPECT_GT(money.Get(), 0);
    // Nothing of the money may be left unclaimed when the refresh begins, or the reloaded scenes
    // could lose what the level has brought.
    EXPECT_EQ(money.GetClaimedAmount(), money.Get());
    WaitForRefresh(game, SceneType::Meta);
    EXPECT_EQ(Get<PlayerInventoryModel>().Coin.Get(), coins + 500);

    // Whoever has to leave gets back what the level has cost.
    Get<CommonModel>().SetCurrentWinStreak(2);
    // The first level has used up energy. Setting it back gives the refund below a known value to
    // return to.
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
    // Two things hold the gift back here: an open popup and a reward that hasn't been claimed.
    // They end one after the other, and the map must stay after the first. Only then does the
    // refresh come, with 5 coins from the tile and 500 from the server, 505 in all.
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
    EXPECT_EQ(Get<PlayerInventoryModel>().Coin.Get(), coins + 505);
}

TEST_F(ServerTest, AnswersWhateverItIsSent)
{
    PlayOn(12);
    const auto& player = Get<ServerPlayerModel>();
    const std::string progress = server.Order("show " + player.AccountId());
    // Each body is wrong in its own way: broken JSON, a list or a number instead of an object, a
    // text instead of a number, or a number that fits no 64-bit integer, such as
    // 99999999999999999999. None of them may stop the server or get into the record.
    const struct {
        const char *Path, *Body;
    } requests[] = {
        {"gsm/api/v1/save-game",       "{nonsense"                                                                },
        {"gsm/api/v1/save-game",       "[]"                                                                       },
        {"gsm/api/v1/save-game",       "7"                                                                        },
        {"gsm/api/v1/save-game",       R"({"gameStateModel": []})"                                                },
        {"gsm/api/v1/save-game",
         R"({"gameStateModel": {"coin": 1, "level": 99, "inventoryVersion": 1e999}})"                             },
        {"gsm/api/v1/save-game",
         R"({"gameStateModel": {"coin": 1, "level": 99, "inventoryVersion": Infinity}})"                          },
        {"gsm/api/v1/save-game",       R"({"gameStateModel": {"coin": 1, "level": "99", "inventoryVersion": 99}})"},
        {"gsm/api/v1/level-win",       R"({"clientTime": "", "inventoryVersion": 1e30})"                          },
        {"gsm/api/v1/level-win",       R"([1])"                                                                   },
        {"lops/api/v1/save",           R"({"name": "cake", "details": "[]"})"                                     },
        {"lops/api/v1/save",           R"({"name": {}, "details": "{}"})"                                         },
        {"pv/api/v1/purchase/consume", R"({"transactionId": {}, "consumptionTime": []})"                          },
        {"pv/api/v1/purchase/consume", R"({"transactionId": 99999999999999999999, "consumptionTime": ""})"        },
        {"ls/api/v1/save",             "no form"                                                                  },
    };
    for (const auto& [path, body] : requests) {
        SCOPED_TRACE(fmt::format("{} {}", path, body));
        // Sent with the plain HTTP client, since ServerManager would add its stamp to the body and
        // couldn't even parse some of these. The authorization is right, so only the body can be
        // the reason for the 400.
        const Task<HttpResponse> sending = game.Get<HttpClient>().Send({
            .Method = HttpMethod::Post,
            .Address =
                fmt::format("{}/{}?accountId={}", game.Get<BuildData>().GameServer, path, player.AccountId()),
            .Headers = {{"Content-Type", "application/json"}, {"authorization", player.BearerToken()}},
            .Body = body,
            .Certificate = game.Get<BuildData>().ServerCertificate
        });
        ASSERT_TRUE(game.WaitUntil([&] { return sending.IsFinished(); }));
        EXPECT_EQ(sending.Result().Status, 400) << sending.Result().Error;
    }
    // Some of the bodies have coins or a level that could be read. The record must be the same
    // text as before, so not even these parts were taken over.
    EXPECT_EQ(server.Order("show " + player.AccountId()), progress);
}

TEST_F(ServerTest, MakesANewPlayerOfWhoeverIsDetached)
{
    PlayOn(12);
    const std::string account = Get<ServerPlayerModel>().AccountId();
    EXPECT_EQ(server.Order("detach " + account), "1 devices");
    Launch(Get<ServerManager>().Execute<LevelLoseCommand>());
    // ResetUser() makes the new account at once, while the old scenes with their progress are
    // still there. This is the moment that the next lines need.
    ASSERT_TRUE(game.WaitUntil([&] { return Get<ServerPlayerModel>().AccountId() != account; }));
    // The new account doesn't get the old progress.
    const Task<bool> saving = Get<ServerManager>().Execute<SaveCommand>();
    // No frame has run since the command was called. HasServer() is false, so Send() returns an
    // empty answer without waiting, and the command has finished and failed already.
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
    // The answer to the login breaks off, so the device can't learn that it was detached, and
    // keeps its account and progress. The server has to say it again at the login after the
    // restart.
    server.Order("trouble cut login");
    Launch(Get<ServerManager>().Execute<SaveCommand>());
    ASSERT_TRUE(game.WaitUntil([&] { return lines.find("Error LOGIN REQUEST") != std::string::npos; }));
    server.Order("trouble");
    game.Restart();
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
    for (const char* command :
         {"coin 500", "coin -20", "money 300", "xp 1", "energy 7 true", "energy -2 False", "level 9 false",
          "level 20 false", "prelevel rkt 3", "prelevel hammer 3", "unlimited tnt 60", "unlimited db 60",
          "limited db", "booster hammer 4", "booster whisk 4", "coin many", "logs"})
        server.Order("push " + std::string(command));

    // Both answers contain them.
    Launch(Get<ServerManager>().Execute<BoosterSaveCommand>());
    Launch(Get<ServerManager>().Execute<BoosterSaveCommand>());
    WaitForRefresh(game, SceneType::Meta);
    const auto expectChanges = [&] {
        // The refresh has replaced the scene and its inventory, so the pointer is fetched again.
        // The check runs twice: after the refresh, and after the server has heard what became of
        // its commands.
        inventory = &Get<PlayerInventoryModel>();
        EXPECT_EQ(inventory->Coin.Get(), coins + 480);
        EXPECT_EQ(inventory->Money.Get(), money + 300);
        EXPECT_EQ(inventory->XP.Get(), xp + 1);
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
    ASSERT_TRUE(game.WaitUntil([&] { return server.Order("statuses") == applied; }))
        << server.Order("statuses");
    WaitUntilSaved();
    EXPECT_FALSE(game.Scenes().IsRefreshingProgress());
    expectChanges();
    // The player may leave while the scenes are loaded anew, and go on with another device.
    const std::size_t change = lines.find("is applied successfully");
    // Both searches begin at the first change that was applied. If no save was sent, find()
    // returns npos, the largest number, and the comparison fails as it should.
    EXPECT_LT(lines.find("Sending SaveRequest", change), lines.find("Scene change", change));
    ASSERT_TRUE(game.WaitUntil([&] { return server.Order("logs") != "0"; }));
    game.Stop();
    const std::string reports = *ReadFile(game.folders.Data / "events.jsonl");
    const std::size_t refresh = reports.find("RefreshProgress");
    // If the first and the last place are the same, there is exactly one report, so the two
    // answers led to one refresh. Without a report both would be npos and equal, hence the line
    // before.
    EXPECT_NE(refresh, std::string::npos);
    EXPECT_EQ(refresh, reports.rfind("RefreshProgress"));
}

TEST_F(ServerTest, IsLeftOutOfTheSupportFile)
{
    PlayOn(12);
    Get<SupportChatController>().OpenSupportChat();
    ASSERT_TRUE(game.Click("help", "content/save"));
    const std::filesystem::path file = game.folders.Data / "support.zip";
    ASSERT_TRUE(game.WaitUntil([&] { return exists(file); }));
    const std::optional<Archive> archive = Archive::Open(file);
    ASSERT_TRUE(archive);
    // All files of the archive are joined into one text, so a secret is found in whichever of them
    // it is. PlayOn() has noted the token, the device's id and its hash.
    std::string all;
    for (const std::string& name : archive->Names())
        all += archive->Read(name).value();
    // Shows that the archive has real content, and that the account's id may be in it, unlike the
    // secrets.
    EXPECT_NE(all.find("backend_id: " + Get<ServerPlayerModel>().AccountId()), std::string::npos);
    EXPECT_NE(all.find("level: 12"), std::string::npos);
    for (const std::string& secret : secrets)
        EXPECT_EQ(all.find(secret), std::string::npos);
}

TEST_F(ServerTest, IsNotQuotedWhereALoginCannotBeRead)
{
    PlayOn(12);
    // Another server takes the place of the real one and breaks off within the token. The name is
    // written with a capital letter, so the log must ignore the case to find it.
    const LoopbackServer other([](const LoopbackServer::Request&) -> LoopbackServer::Answer {
        return {.Body = R"({"accountId": "7", "Token": "open sesame)"};
    });
    game.Get<BuildData>().GameServer = other.Address("");
    // Once noted as a secret, the word is also searched for in the whole log when the test ends.
    // The message about the unreadable answer must be there, but without quoting this.
    secrets.insert("sesame");
    const Task<std::optional<LoginResponse>> login = Get<ServerManager>().Execute<LoginCommand>();
    ASSERT_TRUE(game.WaitUntil([&] { return login.IsFinished(); }));
    EXPECT_FALSE(login.Result());
    EXPECT_NE(lines.find("can't be read"), std::string::npos);
}

TEST_F(ServerTest, LetsThePlayerGoOnWhateverItAnswers)
{
    PlayOn(12);
    const ordered_json before = HastyPlayer(game, 1).Progress();
    // Eleven kinds of trouble at three endpoints make 33 rounds in the same game. Each has to
    // cause an error in the log, but must neither start a refresh nor change the progress, so the
    // next round finds the player as he was.
    for (const char* trouble :
         {"401", "403", "500", "empty", "html", "cut", "half", "nonsense", "level", "episode", "coins"})
        for (const char* endpoint : {"login", "save-game", "load"}) {
            SCOPED_TRACE(fmt::format("{} {}", trouble, endpoint));
            errors.clear();
            server.Order(fmt::format("trouble {} {}", trouble, endpoint));
            // Only a player without a token logs in. In the other rounds the token stays, so the
            // trouble hits the save or the loading itself.
            if (endpoint == std::string_view("login"))
                Get<ServerPlayerModel>().RemoveTokensFromCache();
            const bool isSaved = Save();
            const Task<std::optional<std::string>> city = Get<IEpisodeBackup>().Load();
            ASSERT_TRUE(game.WaitUntil([&] { return city.IsFinished(); }));
            // The body of a save's answer isn't read, so damage causes no error.
            EXPECT_TRUE(errors != "" || (isSaved && endpoint == std::string_view("save-game")));
            game.RunFrames(2);
            EXPECT_FALSE(game.Scenes().IsRefreshingProgress());
        }
    server.Order("trouble");
    // What was left unsaved during the rounds must not have changed anything on the device. Once
    // the trouble is over, the next save must succeed and the two sides must agree.
    EXPECT_EQ(HastyPlayer(game, 1).Progress(), before);
    EXPECT_TRUE(Save());
    WaitUntilSaved();
    EXPECT_EQ(FindDifference(), "");

    // With these certificates the server isn't trusted, as if another one answered at its address.
    game.Get<BuildData>().ServerCertificate = "/etc/ssl/certs/ca-certificates.crt";
    errors.clear();
    EXPECT_FALSE(Save());
    EXPECT_NE(errors.find("certificate"), std::string::npos) << errors;
}

TEST_F(ServerTest, AsksForAnUpdateWhoHasComeFurtherInANewerGame)
{
    PlayOn(12);
    server.Order("trouble newer save-game");
    EXPECT_FALSE(Save());
    ASSERT_TRUE(game.RunUntil([&] { return game.FindPopup("info") != nullptr; }));
    // As when the level beneath it is won and left.
    Launch(game.FindPopup("info")->Dismiss());
    game.RunFrames(60);
    // Closing the popup like this wasn't the player's choice, so the failed save shows it again.
    // It is done with only when he has pressed its button, which opens the page of the store. The
    // third failed save must then leave him alone.
    EXPECT_FALSE(Save());
    ASSERT_TRUE(game.Click("info", "content/continue"));
    EXPECT_EQ(game.device.OpenedAddresses, std::vector{game.Get<BuildData>().StorePage});
    EXPECT_TRUE(game.RunUntil([&] { return game.FindPopup("info") == nullptr; }));
    EXPECT_FALSE(Save());
    game.RunFrames(60);
    EXPECT_EQ(game.FindPopup("info"), nullptr) << "once is enough";
}

TEST_F(ServerTest, GetsEachRequestWhoseTokenHasExpired)
{
    PlayOn(12);
    // The account stays, but its tokens end.
    const std::string account = Get<ServerPlayerModel>().AccountId();
    server.Order("join " + account + " " + account);
    // Without a delay, the first save could be through before the second one is refused. This way
    // both may hold the same old token, and whichever is refused last has to find the new one and
    // keep it.
    server.Order("delay 0.1");
    const Task<bool> first = Get<ServerManager>().Execute<SaveCommand>();
    const Task<bool> second = Get<ServerManager>().Execute<SaveCommand>();
    ASSERT_TRUE(game.WaitUntil([&] { return first.IsFinished() && second.IsFinished(); }));
    EXPECT_TRUE(first.Result());
    EXPECT_TRUE(second.Result());
}

// What a request tells is older than what changes while it waits, also if it arrives last.
TEST_F(ServerTest, KnowsWhatChangesDuringALogin)
{
    PlayOn(12);
    // The order in which the requests arrive is up to chance.
    for (int i = 0; i < 4; ++i) {
        Get<ServerPlayerModel>().RemoveTokensFromCache();
        // The command has no token, so it has to wait for a login. Its inventory version is taken
        // when it is called, before the 100 coins. If it were taken after the login, the server
        // could take the older state for the newer one and miss the coins.
        const Task<> win = Get<ServerManager>().Execute<LevelWinCommand>();
        Get<PlayerInventoryModel>().Coin.Increment(100);
        ASSERT_TRUE(game.WaitUntil([&] { return win.IsFinished(); }));
        WaitUntilSaved();
        EXPECT_EQ(FindDifference(), "");
    }
}

TEST_F(ServerTest, KnowsWhatChangesAfterAStartWithoutIt)
{
    PlayOn(12);
    game.RunFrames(300); // the headquarters lands
    // Everything is known to the server before the trouble begins, so the only difference later is
    // the 100 coins.
    WaitUntilSaved();
    Get<ServerPlayerModel>().RemoveTokensFromCache();
    server.Order("trouble 500");
    game.Restart();
    ASSERT_TRUE(game.RunUntilIn(SceneType::Meta));
    // The first login of the session has failed, and the game goes on without a token. The change
    // below must then bring about a login by itself, as nobody restarts the game or asks for a
    // save.
    ASSERT_TRUE(game.WaitUntil([&] { return errors.find("Error on LOGIN") != std::string::npos; }));
    server.Order("trouble");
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
    // Counts the checks in a row without a new request. CreateHttpRequest() logs "Sending " for
    // each one, and clearing the log lets each check see only what is new. One request sets the
    // count back to 0, so endless repetition would never reach 300.
    int framesInPeace = 0;
    EXPECT_TRUE(game.WaitUntil([&] {
        framesInPeace = lines.find("Sending ") == std::string::npos ? framesInPeace + 1 : 0;
        lines.clear();
        return framesInPeace >= 300;
    }));
}

// The progress that it would be added to is about to be deleted.
TEST_F(ServerTest, LeavesAPurchaseToTheNewPlayerWhereTheOldOneIsDetached)
{
    PlayOn(12);
    const std::vector<std::string> unconfirmed{"simmer_bundle_feast", "paid"};
    // The purchase waits in the preferences that don't go with the player's progress, as one that
    // was paid for but not yet confirmed.
    game.Get<GlobalPrefs>().SetStringArray("practice_store_unconfirmed", unconfirmed);
    const std::string account = Get<ServerPlayerModel>().AccountId();
    server.Order("detach " + account);
    Get<ServerPlayerModel>().RemoveTokensFromCache();
    game.Restart();
    // The purchase has to arrive in between: the old progress is already to be deleted, but the
    // scenes are still loading and the new player isn't there yet. Earlier or later, the test
    // would show something else.
    ASSERT_TRUE(game.WaitUntil([&] { return game.Get<DatabaseManager>().IsUserDbCondemned(); }));
    ASSERT_TRUE(game.Scenes().IsLoading());
    Get<Store>().Purchased.Tell({.ProductId = "simmer_bundle_feast", .TransactionId = "paid"});
    WaitForRefresh(game, SceneType::Game);
    // ResetUser() has cleared the ledger, so the purchase can be in it only if it was given after
    // that, to the new player.
    EXPECT_TRUE(game.WaitUntil([&] { return Get<PurchaseLedger>().HasGiven("paid"); }));
}

TEST_F(ServerTest, KnowsTheProgressInTheEndHoweverOftenItFails)
{
    PlayOn(12);
    HastyPlayer player(game, 1);
    server.Order("trouble 500 all 3");
    // Eight acts while requests fail, so saves are left undone at different points. The restart
    // then makes the game find out from what it has stored that the server is behind.
    for (int i = 0; i < 8; ++i)
        player.Act();
    server.Order("trouble");
    game.Restart();
    ASSERT_TRUE(game.RunUntilIn(SceneType::Meta));
    WaitUntilSaved();
    EXPECT_EQ(FindDifference(), "");
}

} // namespace
} // namespace game
