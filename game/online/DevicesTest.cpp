/*
 * Plays one account on two devices, the fixture's `game` as the phone and a Tablet, against a test
 * server, and checks whose progress survives. A test lets the devices drift apart by stopping one,
 * taking its focus or ordering trouble at the server, then waits for the refresh and compares with
 * a progress noted earlier. Orders to the server hold for both devices, and "trouble" or "delay"
 * without more ends what was ordered before. `errors` is cleared before a failure is awaited, or
 * an old one would end the wait at once.
 */
#include "app/startup/SceneManager.h"
#include "app/time/DateProvider.h"
#include "board/data/ItemId.h"
#include "economy/CommonModel.h"
#include "economy/PlayerInventoryModel.h"
#include "economy/shop/PurchaseLedger.h"
#include "engine/testing/FullDisk.h"
#include "liveops/LiveopsManager.h"
#include "liveops/steps/StepRecords.h"
#include "meta/map/episodes/EpisodeProgress.h"
#include "meta/map/episodes/MapData.h"
#include "online/commands/MetaGameTileSaveCommand.h"
#include "testing/Finger.h"
#include "testing/ServerTest.h"

#include <random>

namespace game {
namespace {

using nlohmann::ordered_json;

// The player's second device. At first it has an account and a progress of its own.
class Tablet : public TestGame {
public:
    // The id is set before the game begins, so the server sees a second device from the start.
    // Level 7 puts it behind the phone, which the tests bring to level 12. The wait at the end
    // makes sure that the server knows the account before Join names it.
    explicit Tablet(GameServer& server) : TestGame(server.Content()), _server(server)
    {
        device.CurrentId = "tablet";
        BeginAtLevel(7);
        EXPECT_TRUE(RunUntilIn(SceneType::Meta));
        WaitUntilSaved();
    }
    template <class T> T& InScene() { return Scene().Get<T>(); }
    // From its next start on it belongs to this account.
    void Join(const std::string& account)
    {
        // This changes only what the server knows. The running game keeps its old account until it
        // is restarted.
        EXPECT_EQ(_server.Order("join " + InScene<ServerPlayerModel>().AccountId() + " " + account),
                  "1 devices");
    }
    void WaitUntilSaved()
    {
        // The manager is looked up at each try and not held, so the wait doesn't depend on one
        // scene staying open.
        EXPECT_TRUE(WaitUntil(
            [this] { return InScene<ServerManager>().SaveStatus() == SessionServerSaveStatus::Saved; }));
    }

private:
    GameServer& _server;
};

// The player goes on with his tablet. Returns the progress that it has saved.
ordered_json WinOnTablet(ServerTest& phone)
{
    // The tablet lives only as long as this function, so afterwards the phone is alone with the
    // server again.
    Tablet tablet(phone.server);
    tablet.Join(phone.Get<ServerPlayerModel>().AccountId());
    tablet.Restart();
    EXPECT_TRUE(tablet.RunUntilIn(SceneType::Meta));
    // The coins have to come after the refresh, so that they are added to the phone's progress and
    // not to the tablet's own.
    ServerTest::WaitForRefresh(tablet, SceneType::Meta);
    tablet.InScene<PlayerInventoryModel>().Coin.Increment(5000);
    tablet.WaitUntilSaved();
    return HastyPlayer(tablet, 1).Progress();
}

// Tells the server that the player takes part in an event, of which this device knows nothing.
void SendEvent(TestGame& game)
{
    // The event is sent by a bare command, past the device's own LiveopsManager. It ends an hour
    // from now, so that it is still running when a device loads it.
    const BirthdayCakeLiveopsData event{.TotalTimeMinutes = 60,
                                        .Steps = {{.Count = 5, .Rewards = {{RewardTypes::Coin, 10}}}},
                                        .EpId = "ep01_ny",
                                        .State = LiveopsState::Started,
                                        .EndTime = game.Get<DateProvider>().Now() + std::chrono::hours(1),
                                        .TotalCollected = 2};
    const Task<bool> sending =
        game.Scene().Get<ServerManager>().Execute<MetaGameTileSaveCommand>("birthday_cake", ToJson(event));
    // A failed assertion leaves only this function; the test that called it goes on.
    ASSERT_TRUE(game.WaitUntil([&] { return sending.IsFinished() && sending.Result(); }));
}

// The device is lost, and a new one has the game.
void Wipe(TestGame& game)
{
    // The folder is emptied while the game is stopped, so nothing from the old run can be read or
    // written again.
    game.Stop(TestProcess::End::Killed);
    std::filesystem::remove_all(game.folders.Data);
    create_directory(game.folders.Data);
    game.Start();
}

TEST_F(ServerTest, BringsBackWhatWentWithTheDevice)
{
    PlayOn(12);
    Get<PlayerInventoryModel>().Coin.Increment(777);
    Get<PlayerInventoryModel>().InGameBooster(ItemId::Ladle).Increment(3);
    WaitForHeadquarters();
    EXPECT_TRUE(Save());
    SendEvent(game);
    // Noted before the wipe, since afterwards only the server can tell what the player had.
    const ordered_json before = HastyPlayer(game, 1).Progress();

    Wipe(game);
    // A newcomer begins in the first level, until the server has told more.
    ASSERT_TRUE(game.RunUntilIn(SceneType::Game));
    // The map never opens without the event, or the player could buy its tile anew.
    server.Order("delay 0.5");
    WaitForRefresh(game, SceneType::Meta);
    // The wiped device has no record of the event, so its state can only have come from the
    // server.
    EXPECT_EQ(Get<LiveopsManager>().Find("birthday_cake")->State(), LiveopsState::Started);
    EXPECT_EQ(HastyPlayer(game, 1).Progress(), before);
    WaitUntilSaved();
    EXPECT_EQ(FindDifference(), "");
    EXPECT_EQ(errors, "");
}

TEST_F(ServerTest, LeavesThePlayerAloneWhereTheDiskIsFull)
{
    PlayOn(12);
    Wipe(game);
    {
        // The disk is full until the end of this block. The progress that arrives can't be kept,
        // so the refresh ends in the first level and not on the map.
        const engine::testing::FullDisk full;
        ASSERT_TRUE(game.RunUntilIn(SceneType::Game));
        WaitForRefresh(game, SceneType::Game);
        // The server answers with its progress once more.
        EXPECT_FALSE(Save());
        // Two frames would be enough for another refresh to begin. None may, or the player would
        // be torn out of his level again and again.
        game.RunFrames(2);
        EXPECT_FALSE(game.Scenes().IsRefreshingProgress());
    }
    // With room on the disk again, the game still begins in the first level, as nothing was kept,
    // and this time the refresh leads to the map at level 12.
    game.Restart();
    ASSERT_TRUE(game.RunUntilIn(SceneType::Game));
    WaitForRefresh(game, SceneType::Meta);
    EXPECT_EQ(Get<CommonModel>().CurrentLevelIndex(), 12);
}

TEST_F(ServerTest, LeadsTheDevicesOfAnAccountTogether)
{
    PlayOn(12);
    const std::string account = Get<ServerPlayerModel>().AccountId();
    const ordered_json phone = HastyPlayer(game, 1).Progress();
    game.Stop();

    Tablet tablet(server);
    // The accounts differ at first, so it is Join that makes them equal below.
    EXPECT_NE(tablet.InScene<ServerPlayerModel>().AccountId(), account);

    // The tablet is behind, so it goes on where the phone was.
    tablet.Join(account);
    tablet.Restart();
    ASSERT_TRUE(tablet.RunUntilIn(SceneType::Meta));
    WaitForRefresh(tablet, SceneType::Meta);
    EXPECT_EQ(tablet.InScene<ServerPlayerModel>().AccountId(), account);
    EXPECT_EQ(HastyPlayer(tablet, 1).Progress(), phone);
    tablet.InScene<CommonModel>().SetCurrentLevelIndex(13);
    tablet.InScene<PlayerInventoryModel>().Coin.Increment(5);
    // Noted before the restart, so that it holds what the player did. The tablet then has to save
    // before the phone starts, or the phone would find nothing new.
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
    // The phone loses its focus before the tablet plays, so that getting it back is what makes the
    // phone ask the server.
    game.lifecycle.SetFocused(false);
    const ordered_json progress = WinOnTablet(*this);

    // Without this difference the comparison at the end would prove nothing.
    EXPECT_NE(HastyPlayer(game, 1).Progress(), progress);
    // A device that wakes up may have no connection at first, or only to a page that asks for a login. Then
    // an answer is cut short.
    server.Order("trouble html");
    game.lifecycle.SetFocused(true);
    // Each round waits for an error under the trouble in force and then orders the next: first the
    // page, then the answer cut short, then none.
    for (const char* const next : {"trouble half save-game", "trouble"}) {
        errors.clear();
        ASSERT_TRUE(game.WaitUntil([&] { return !errors.empty(); }));
        server.Order(next);
    }
    WaitForRefresh(game, SceneType::Meta);
    EXPECT_EQ(HastyPlayer(game, 1).Progress(), progress);
}

// A device that has just woken up often has no connection yet, but the map is there to be touched.
TEST_F(ServerTest, CatchesUpThoughThePlayerActsBeforeThereIsAConnection)
{
    PlayOn(12);
    game.lifecycle.SetFocused(false);
    const ordered_json progress = WinOnTablet(*this);

    server.Order("trouble 500");
    errors.clear();
    game.lifecycle.SetFocused(true);
    ASSERT_TRUE(game.WaitUntil([&] { return !errors.empty(); }));
    // Five small changes made while the phone is behind. They are given up: the progress expected
    // at the end is the tablet's.
    for (int i = 0; i < 5; ++i)
        Get<PlayerInventoryModel>().Coin.Decrement(1);
    // Killed before it could reach the server, so the next start has to find out by itself that
    // the phone is behind.
    game.Restart(TestProcess::End::Killed);
    server.Order("trouble");
    ASSERT_TRUE(game.RunUntilIn(SceneType::Meta));
    WaitForRefresh(game, SceneType::Meta);
    EXPECT_EQ(HastyPlayer(game, 1).Progress(), progress);
    WaitUntilSaved();
    EXPECT_EQ(FindDifference(), "");
}

// Both devices begin without a connection. The tablet has one again before the player goes on with the phone.
TEST_F(ServerTest, KeepsWhatWasWonBeforeThereWasAConnection)
{
    PlayOn(12);
    const std::string account = Get<ServerPlayerModel>().AccountId();
    game.Stop();
    Tablet tablet(server);
    tablet.Join(account);
    tablet.Restart();
    ASSERT_TRUE(tablet.RunUntilIn(SceneType::Meta));
    WaitForRefresh(tablet, SceneType::Meta);
    tablet.WaitUntilSaved();

    // The trouble is ordered while the device is stopped, so none of its requests gets through
    // before. The error awaited at the end shows that it has tried and failed.
    const auto beginWithoutConnection = [&](TestGame& device) {
        device.Stop();
        server.Order("trouble 500");
        errors.clear();
        device.Start();
        ASSERT_TRUE(device.RunUntilIn(SceneType::Meta));
        ASSERT_TRUE(device.WaitUntil([&] { return !errors.empty(); }));
    };
    beginWithoutConnection(tablet);
    tablet.InScene<PlayerInventoryModel>().Coin.Increment(5000);
    // The coins won without a connection have to outlast this stop, as they reach the server only
    // after the next start.
    tablet.Stop();
    server.Order("trouble");
    tablet.Start();
    ASSERT_TRUE(tablet.RunUntilIn(SceneType::Meta));
    tablet.WaitUntilSaved();
    const ordered_json progress = HastyPlayer(tablet, 1).Progress();
    tablet.Stop();

    beginWithoutConnection(game);
    // The phone knows nothing of the 5000 coins yet. Its own five changes have to yield to them.
    for (int i = 0; i < 5; ++i)
        Get<PlayerInventoryModel>().Coin.Decrement(1);
    server.Order("trouble");
    WaitForRefresh(game, SceneType::Meta);
    EXPECT_EQ(HastyPlayer(game, 1).Progress(), progress);
}

// A payment that comes late arrives while the device is still behind.
TEST_F(ServerTest, KeepsALatePaymentAlthoughThePlayerThenActsElsewhere)
{
    PlayOn(12);
    const std::string account = Get<ServerPlayerModel>().AccountId();
    game.Stop();
    Tablet tablet(server);
    tablet.Join(account);
    tablet.Restart();
    ASSERT_TRUE(tablet.RunUntilIn(SceneType::Meta));
    WaitForRefresh(tablet, SceneType::Meta);
    // Saved while the phone is stopped, so the phone is one step behind when the payment arrives.
    tablet.InScene<PlayerInventoryModel>().Coin.Increment(7);
    tablet.WaitUntilSaved();
    tablet.Stop();

    // Unlike its namesake in the test before, this one doesn't stop the device; the caller has to
    // have done so.
    const auto beginWithoutConnection = [&](TestGame& device) {
        server.Order("trouble 500");
        errors.clear();
        device.Start();
        ASSERT_TRUE(device.RunUntilIn(SceneType::Meta));
        ASSERT_TRUE(device.WaitUntil([&] { return !errors.empty(); }));
    };
    beginWithoutConnection(game);
    // The phone has to take over the tablet's 7 coins and still keep these 5000, although they
    // were given on top of an older progress.
    Get<PurchaseLedger>().Give("paid", {
                                           {RewardTypes::Coin, 5000}
    });
    server.Order("trouble");
    WaitForRefresh(game, SceneType::Meta);
    WaitUntilSaved();
    EXPECT_EQ(FindDifference(), "");
    const ordered_json progress = HastyPlayer(game, 1).Progress();
    game.Stop();

    beginWithoutConnection(tablet);
    // Now the tablet is the one behind. Its five changes are dropped in favour of the progress
    // with the payment.
    for (int i = 0; i < 5; ++i)
        tablet.InScene<PlayerInventoryModel>().Coin.Decrement(1);
    server.Order("trouble");
    tablet.WaitUntilSaved();
    EXPECT_EQ(HastyPlayer(tablet, 1).Progress(), progress);
    tablet.Stop();
    game.Start();
    ASSERT_TRUE(game.RunUntilIn(SceneType::Meta));
    WaitUntilSaved();
    // Back on the phone, the payment must be neither lost nor given a second time.
    EXPECT_EQ(HastyPlayer(game, 1).Progress(), progress) << "on the device that has paid";
}

TEST_F(ServerTest, KeepsHoursWithoutAConnectionRatherThanOneChangeElsewhere)
{
    PlayOn(12);
    game.lifecycle.SetFocused(false);
    WinOnTablet(*this);
    server.Order("trouble 500");
    errors.clear();
    game.lifecycle.SetFocused(true);
    ASSERT_TRUE(game.WaitUntil([&] { return !errors.empty(); }));
    // With 300 changes the outcome turns round: the phone's progress stays and replaces the
    // tablet's at the server, where five changes had to yield.
    for (int i = 0; i < 300; ++i)
        Get<PlayerInventoryModel>().Coin.Decrement(1);
    const ordered_json progress = HastyPlayer(game, 1).Progress();
    server.Order("trouble");
    // Waits for the server to agree with the phone, as there is no refresh to wait for here.
    EXPECT_TRUE(game.WaitUntil([&] { return FindDifference().empty(); })) << FindDifference();
    EXPECT_EQ(HastyPlayer(game, 1).Progress(), progress);
}

TEST_F(ServerTest, CatchesUpWhenThePlayerTouchesADeviceAgainThatLayOpen)
{
    PlayOn(12);
    const ordered_json progress = WinOnTablet(*this);

    // The phone has kept its focus all along, and time alone doesn't make it catch up, as the next
    // line shows.
    game.RunFrames(700);
    EXPECT_NE(HastyPlayer(game, 1).Progress(), progress);
    // The touch may change something long before the server answers.
    server.Order("delay 2");
    Finger(game).Tap(Vec2(0));
    for (int i = 0; i < 5; ++i)
        Get<PlayerInventoryModel>().Coin.Decrement(1);
    // A change on the map besides the coins. Both come before the delayed answer, and both have to
    // be gone after the refresh.
    Get<EpisodeProgress>().UnlockTile(Get<MapData>().HQ().tileIndex.Right());
    WaitForRefresh(game, SceneType::Meta);
    EXPECT_EQ(HastyPlayer(game, 1).Progress(), progress);
    WaitUntilSaved();
    EXPECT_EQ(FindDifference(), "");
}

TEST_F(ServerTest, CatchesUpWithEventsWhoseFirstRequestFailed)
{
    PlayOn(12);
    SendEvent(game);
    game.lifecycle.SetFocused(false);
    // The trouble is limited to "load", and the phone has to try again once it is over.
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
    // Saving fails, so the purchase is known to the phone alone when it stops.
    server.Order("trouble 500 save-game");
    Get<PurchaseLedger>().Give("paid", {
                                           {RewardTypes::Coin, 5000}
    });
    EXPECT_FALSE(Save());
    game.Stop();
    server.Order("trouble");

    Tablet tablet(server);
    tablet.Join(account);
    int coins = 0;
    // In the first round the phone has to add its 5000 coins to the tablet's progress. In the
    // second the tablet has already received them, so the amount must stay the same; 5000 more
    // would mean that the purchase was given twice.
    for (const int level : {20, 30}) {
        SCOPED_TRACE(level);
        tablet.Restart();
        ASSERT_TRUE(tablet.RunUntilIn(SceneType::Meta));
        WaitForRefresh(tablet, SceneType::Meta);
        tablet.InScene<CommonModel>().SetCurrentLevelIndex(level);
        const int before = tablet.InScene<PlayerInventoryModel>().Coin.Get();
        // Brings the new level to the server before the phone starts and compares.
        tablet.Restart();
        ASSERT_TRUE(tablet.RunUntilIn(SceneType::Meta));
        tablet.WaitUntilSaved();

        game.Restart();
        ASSERT_TRUE(game.RunUntilIn(SceneType::Meta));
        WaitForRefresh(game, SceneType::Meta);
        EXPECT_EQ(Get<CommonModel>().CurrentLevelIndex(), level);
        coins = level == 20 ? before + 5000 : coins;
        EXPECT_EQ(Get<PlayerInventoryModel>().Coin.GetClaimedAmount(), coins);
        WaitUntilSaved();
    }
}

// Answers are late, so a device may have played on before it hears of the other one.
TEST_F(ServerTest, LetsAPlayerChangeBetweenDevicesAsHeLikes)
{
    PlayOn(12);
    Tablet tablet(server);
    tablet.Join(Get<ServerPlayerModel>().AccountId());
    game.Stop();
    tablet.Stop();

    // A fixed seed, so that a failing round comes again in the next run.
    std::mt19937 random(3);
    for (int i = 0; i < 10; ++i) {
        SCOPED_TRACE(i);
        TestGame& device = random() % 2 == 0 ? game : tablet;
        // Answers are late by 0 to 0.3, and the player acts 0 to 3 times, so a device may stop
        // before it has heard anything.
        server.Order(fmt::format("delay 0.{}", random() % 4));
        device.Start();
        HastyPlayer player(device, random());
        for (unsigned acts = random() % 4; acts > 0; --acts)
            player.Act();
        device.Stop(random() % 2 == 0 ? TestProcess::End::Killed : TestProcess::End::Quit);
    }
    server.Order("delay");
    // The phone comes twice, to show that the tablet's turn leaves it nothing to disagree with.
    // The list's type is spelled out because a Tablet* is among the pointers.
    for (TestGame* const device : std::initializer_list<TestGame*>{&game, &tablet, &game}) {
        device->Start();
        ASSERT_TRUE(device->RunUntilIn(SceneType::Meta));
        HastyPlayer player(*device, 1);
        // Both have to hold at once: the map is open, and the device and the server have the same
        // progress.
        EXPECT_TRUE(device->WaitUntil([&] {
            return device->Scenes().LoadingState() == SceneLoadingState::InMeta &&
                   player.FindDifference(server).empty();
        })) << player.FindDifference(server);
        device->Stop();
    }
}

} // namespace
} // namespace game
