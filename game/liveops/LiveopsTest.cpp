/*
 * Plays live events against a test clock and a test server, and checks their tokens, coins, states
 * and reports. Build unlocks a tile that starts an event, BeginLevel or PromiseLevelWin settles
 * which events the next win pays, and WinLevel hands the manager a level with known counts.
 * Restart then shows what was stored. Most expectations are built on these fixed counts, so a
 * change to WinLevel or to the rewards in Build shifts the numbers in several tests.
 */
#include "app/Signals.h"
#include "board/data/ItemId.h"
#include "board/level/LastPlayedLevelData.h"
#include "engine/container/SignalBus.h"
#include "engine/data/Json.h"
#include "liveops/LiveopsManager.h"
#include "liveops/LiveopsSignals.h"
#include "liveops/steps/StepEvents.h"
#include "meta/map/episodes/EpisodeData.h"
#include "testing/TestLiveops.h"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

namespace game {
namespace {

struct LiveopsTest : ::testing::Test, TestLiveops {
    StepLiveopsController& Event(std::string_view id)
    {
        // The cast throws for an event that isn't paid step by step, so a wrong id ends the test
        // here.
        return dynamic_cast<StepLiveopsController&>(*Manager().Find(id));
    }

    // A one-hour event. Each step pays ten coins per required token.
    bool Build(std::string id, const std::vector<int>& steps, int episode = 0)
    {
        Json data = {
            {"minutes", 60           },
            {"steps",   Json::array()}
        };
        // Counts are totals since the event began, not amounts per step. {2, 4, 10} pays 20, 40
        // and 100 coins once 2, 4 and 10 tokens are there, so the coins alone tell which steps
        // were paid.
        for (const int count : steps)
            data["steps"].push_back({
                {"count",   count                                                           },
                {"rewards", Json::array({{{"reward_type", "coin"}, {"amount", 10 * count}}})}
            });
        const EpisodeTile tile{.Id = id, .CustomData = {data.dump()}};
        return Event(id).OnTileUnlocked(tile, episode);
    }
    // Only promised events get tokens, so a test calls BeginLevel or PromiseLevelWin before this.
    // Clear() comes first, so that nothing noted for an earlier level adds to the counts set here.
    void WinLevel(int bet = 1)
    {
        auto& level = player.Get<LastPlayedLevelData>();
        level.Clear();
        level.CurrentBetMultiplier = bet;
        level.ActivatedEnhancedCount = 2;
        level.PoppedItemCount = {
            {ItemId::Rocket,   4},
            {ItemId::Helibomb, 3}
        };
        Manager().OnLevelWin();
    }
};

TEST_F(LiveopsTest, LevelsBringTokensThatPayStepByStep)
{
    ASSERT_TRUE(Build("birthday_cake", {2, 4, 10}));
    const StepLiveopsController& cake = Event("birthday_cake");
    const int before = Coins();
    BeginLevel();
    WinLevel();
    EXPECT_EQ(cake.ProgressText(), "1/10");
    EXPECT_EQ(Coins(), before);

    // Two steps at once.
    BeginLevel();
    // The bet multiplies the one token of a win: 1 + 3 = 4, which reaches the steps at 2 and at 4
    // together.
    WinLevel(3);
    EXPECT_EQ(cake.ProgressText(), "4/10");
    EXPECT_EQ(Coins(), before + 20 + 40);
    ASSERT_EQ(Manager().GetLiveOpsProgressDataOnLevelWin().size(), 1);
    const LiveOpsProgressData won = Manager().GetLiveOpsProgressDataOnLevelWin()[0];
    EXPECT_EQ(won.Progress, 3);
    EXPECT_EQ(won.TotalCollectedTokenCountWithPromised, 4);
    EXPECT_EQ(won.RewardSteps.size(), 2);

    // From 4 the tokens go to 7, where no step lies, and then to 10. The event must still run
    // before each of the two wins, and only the last step ends it.
    for (int i = 0; i < 2; ++i) {
        EXPECT_EQ(cake.State(), LiveopsState::Started);
        BeginLevel();
        WinLevel(3);
    }
    EXPECT_EQ(cake.ProgressText(), "10/10");
    EXPECT_EQ(cake.State(), LiveopsState::Ended);
    EXPECT_TRUE(cake.IsWon());
    // All three steps together: 20 + 40 + 100.
    EXPECT_EQ(Coins(), before + 160);

    // A kill neither loses nor repeats rewards.
    Restart();
    EXPECT_EQ(Coins(), before + 160);
    EXPECT_EQ(Event("birthday_cake").State(), LiveopsState::Ended);
    BeginLevel();
    WinLevel();
    EXPECT_EQ(Coins(), before + 160);
}

TEST_F(LiveopsTest, EachEventCountsSomethingElse)
{
    // What WinLevel(2) brings each event. The cake counts the win itself, the others the enhanced
    // items or popped pieces of the level, and the bet of 2 doubles all of them.
    const std::pair<std::string, int> events[] = {
        {"birthday_cake",    2    },
        {"electro_chef",     2 * 2},
        {"rocket_collect",   4 * 2},
        {"helibomb_collect", 3 * 2},
    };
    // The only step, at 100, is far above these counts, so no event ends or pays during the test.
    for (const auto& [id, count] : events)
        ASSERT_TRUE(Build(id, {100}));
    BeginLevel();
    // Giving up loses what a win would bring.
    player.Get<LastPlayedLevelData>().PoppedItemCount[ItemId::Rocket] = 5;
    // Two of the four events have something to lose here: the cake its token for the win, and the
    // rocket event the five rockets. WinLevel clears those five, so they don't show up in the 4 *
    // 2 expected below.
    EXPECT_EQ(Manager().GetPromisedLiveOpsProgressDataOnQuit().size(), 2);
    WinLevel(2);
    for (const auto& [id, count] : events)
        EXPECT_EQ(Event(id).Progress().Collected, count) << id;
}

TEST_F(LiveopsTest, EndInTimeButPayTheLevelThatWasBegunBefore)
{
    ASSERT_TRUE(Build("birthday_cake", {1, 5}));
    const int before = Coins();
    BeginLevel();
    player.Run(std::chrono::hours(1));
    // The hour takes the clock to the event's end, and the further second puts it past it.
    player.Run(std::chrono::seconds(1));
    EXPECT_EQ(Event("birthday_cake").State(), LiveopsState::Ended);
    // The event has ended, but the level was begun before, so its token is still at stake.
    EXPECT_EQ(Manager().GetPromisedLiveOpsProgressDataOnQuit().size(), 1);
    WinLevel();
    EXPECT_EQ(Coins(), before + 10);
    // This level begins after the end, so nothing is promised and the win pays nothing.
    BeginLevel();
    WinLevel();
    EXPECT_EQ(Coins(), before + 10);

    // The promise of the popup before the level is kept, too.
    ASSERT_TRUE(Build("birthday_cake", {1, 5}));
    Manager().PromiseLevelWin();
    player.Run(std::chrono::hours(1));
    player.Run(std::chrono::seconds(1));
    // The level itself begins after the end here, so only the earlier promise can bring the token.
    BeginLevel();
    WinLevel();
    // Ten coins from each of the two runs. The first run had ended with its second step unpaid,
    // and the new tile doesn't pay those 50 coins.
    EXPECT_EQ(Coins(), before + 20);

    // Events also end while the game is closed.
    ASSERT_TRUE(Build("rocket_collect", {5}));
    EXPECT_TRUE(Event("rocket_collect").GetNotification().has_value());
    Restart(std::chrono::hours(2));
    EXPECT_EQ(Event("rocket_collect").State(), LiveopsState::Ended);
    EXPECT_FALSE(Event("rocket_collect").GetNotification().has_value());
}

TEST_F(LiveopsTest, ReportHowTheyEndAlsoWhenTheLastWinComesLate)
{
    struct Reports {
        std::vector<AnalyticsLiveopsFinishSignal::FinishState> States;
        void OnFinish(const AnalyticsLiveopsFinishSignal& report) { States.push_back(report.State); }
    } reports;
    // Subscribed before the event starts, so that both reports are caught.
    scene->Signals().Subscribe(&reports, &Reports::OnFinish);
    ASSERT_TRUE(Build("birthday_cake", {1}));
    BeginLevel();
    player.Run(std::chrono::hours(1));
    player.Run(std::chrono::seconds(1));
    WinLevel();
    using FinishState = AnalyticsLiveopsFinishSignal::FinishState;
    // Time runs out first and is reported at once. The promised win then reaches the only step, so
    // a second report follows: one run can send both.
    EXPECT_EQ(reports.States, (std::vector{FinishState::TimedOut, FinishState::Completed}));
}

TEST_F(LiveopsTest, ANewTilePaysWhatTheLastEventStillHad)
{
    ASSERT_TRUE(Build("rocket_collect", {4, 100}));
    const int before = Coins();
    BeginLevel();
    WinLevel();
    EXPECT_EQ(Coins(), before + 40);
    ASSERT_TRUE(Build("rocket_collect", {7}, 1));
    // The first event was still running, so its open step at 100 is paid in full, 1000 coins,
    // though only 4 of the 100 tokens were there.
    EXPECT_EQ(Coins(), before + 40 + 1000);
    EXPECT_EQ(Event("rocket_collect").ProgressText(), "0/7");
    // The old record with its four rockets mustn't come back when the records are read again.
    Restart();
    EXPECT_EQ(Event("rocket_collect").ProgressText(), "0/7");

    // A tile without valid data for an event is a building like any other.
    EXPECT_FALSE(Event("rocket_collect").OnTileUnlocked({.Id = "rocket_collect"}, 2));
    // Two steps with the same count are refused. The running event has to stay as it was, which
    // the last line checks.
    EXPECT_FALSE(Build("rocket_collect", {5, 5}, 2));
    EXPECT_NE(player.log.Take().find("its tile doesn't say how"), std::string::npos);
    EXPECT_EQ(Event("rocket_collect").ProgressText(), "0/7");
}

TEST_F(LiveopsTest, TheServerGetsEachChangeOnce)
{
    ASSERT_TRUE(Build("birthday_cake", {5}));
    server.IsReachable = false;
    Launch(Event("birthday_cake").SendToBackend());
    EXPECT_EQ(server.Saves, 1);
    server.IsReachable = true;
    for (int i = 0; i < 3; ++i)
        Launch(Manager().SendServerUpdateRequest());
    // Three requests add a single save: the first delivers what couldn't be sent before, and the
    // others find nothing new.
    EXPECT_EQ(server.Saves, 2);
    BeginLevel();
    WinLevel();
    EXPECT_EQ(server.Saves, 3);
    EXPECT_EQ(Json::parse(server.Records["birthday_cake"])["total_collected"], 1);

    // Another device doesn't tell the player again how the event has ended.
    player.Run(std::chrono::hours(1));
    player.Run(std::chrono::seconds(1));
    Event("birthday_cake").OnCompletedPopupDismissed();
    EXPECT_EQ(Json::parse(server.Records["birthday_cake"])["state"], static_cast<int>(LiveopsState::Claimed));
}

TEST_F(LiveopsTest, ADeviceThatWasAwayLeavesTheServerWhatAnotherOneHasBrought)
{
    ASSERT_TRUE(Build("birthday_cake", {5}));
    Launch(Event("birthday_cake").SendToBackend());
    Json newer = Json::parse(server.Records["birthday_cake"]);
    // Far above the count of this device, so that the server's copy stays the newer one even after
    // the device has noted the end of the event, which raises its own count.
    newer["sync_count"] = 20;
    newer["total_collected"] = 3;
    server.Records["birthday_cake"] = newer.dump();
    Restart(std::chrono::hours(2));
    EXPECT_EQ(Event("birthday_cake").State(), LiveopsState::Ended);
    // Leaves time for anything the restart has set off. Had the device sent its own ended record
    // by now, the three tokens on the server would be gone.
    player.Run(std::chrono::seconds(2));
    Launch(Manager().SendServerUpdateRequest());
    EXPECT_EQ(Event("birthday_cake").Progress().Collected, 3);
}

TEST_F(LiveopsTest, OnlyNewerRecordsThatCanBeRightAreTakenFromTheServer)
{
    ASSERT_TRUE(Build("rocket_collect", {4, 20}, 1));
    BeginLevel();
    WinLevel();
    const Json own = Json::parse(server.Records["rocket_collect"]);
    const int changes = own["sync_count"];

    // Starts from a record that would be accepted, with seven rockets and a count one higher, and
    // then applies the change. Each refused case is thus wrong in one point only.
    const auto adopts = [&](const Json& changed) {
        Json record = own;
        record["total_popped"] = 7;
        record["sync_count"] = changes + 1;
        record.update(changed);
        return Event("rocket_collect").UpdateDataFromServer(record.dump());
    };
    // With steps at 4 and 20, seven rockets reach only the first, so claimed steps of 2 don't fit,
    // and 21 rockets exceed the last step. The accepted record comes last because it replaces the
    // event's own, which the refused ones are compared with.
    const std::pair<Json, bool> records[] = {
        {{{"sync_count", changes}},            false},
        {{{"ep_index", 0}},                    false},
        {{{"sync_count", 2'000'000'000}},      false},
        {{{"claimed_steps", 2}},               false},
        {{{"total_popped", 21}},               false},
        {{{"total_popped", "many"}},           false},
        {{{"state", 9}},                       false},
        {{{"steps", Json::array()}},           false},
        {{{"item_id", ItemId::Helibomb}},      false},
        {{{"end_time", "soon"}},               false},
        {{{"ep_index", 2}, {"unknown", true}}, true },
    };
    for (const auto& [changed, isRight] : records)
        EXPECT_EQ(adopts(changed), isRight) << changed;
    EXPECT_FALSE(Event("rocket_collect").UpdateDataFromServer("{"));
    player.log.Take();
    EXPECT_EQ(Event("rocket_collect").Progress().Collected, 7);
    Restart();
    EXPECT_EQ(Event("rocket_collect").Progress().Collected, 7);

    // All scenes are loaded anew, once.
    struct Refreshes {
        int Count = 0;
        void OnRefresh(const RefreshProgressSignal&) { ++Count; }
    } refreshes;
    scene->Signals().Subscribe(&refreshes, &Refreshes::OnRefresh);
    Json newer = own;
    newer["sync_count"] = changes + 10;
    newer["ep_index"] = 3;
    server.Records = {
        {"rocket_collect", newer.dump()},
        {"electro_chef",   "damaged"   }
    };
    // The damaged record of one event doesn't keep the other from being updated. The second
    // request finds the same count on both sides, so no second refresh follows.
    Launch(Manager().SendServerUpdateRequest());
    Launch(Manager().SendServerUpdateRequest());
    EXPECT_EQ(refreshes.Count, 1);
    player.log.Take();

    // A new device has nothing to compare with.
    server.Records["birthday_cake"] =
        R"({"ep_id": "ep01_ny", "steps": [{"count": 3, "rewards": [{"reward_type": 1,
        "amount": 5}]}], "state": 1, "end_time": "2099-01-01T00:00:00Z"})";
    // The record names neither a sync count nor any progress and is still taken, as this event has
    // no record of its own yet. The missing claimed step reads as -1, which means that none is
    // claimed.
    EXPECT_TRUE(Event("birthday_cake").UpdateDataFromServer(server.Records["birthday_cake"]));
    EXPECT_EQ(Event("birthday_cake").Progress().LastClaimedStep, -1);
}

} // namespace
} // namespace game
