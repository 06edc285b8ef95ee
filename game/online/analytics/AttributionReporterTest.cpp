/*
 * Checks the attribution events against a service that writes them into one string. The fixture
 * runs a small process with just the reporter and what it needs; tests move the clock, set prefs,
 * fire signals or restart the process, and then take the text. The service lives outside the
 * process, so it collects events over several restarts, while the prefs carry the reporter's
 * memory from one run to the next.
 */
#include "online/analytics/AttributionReporter.h"

#include "app/persistence/Prefs.h"
#include "board/level/LevelReports.h"
#include "economy/InventorySignals.h"
#include "economy/shop/ShopSignals.h"
#include "engine/container/SignalBus.h"
#include "engine/testing/CaughtLog.h"
#include "meta/map/episodes/EpisodeProgress.h"
#include "online/ServerPlayerModel.h"
#include "online/analytics/IAttributionService.h"
#include "testing/TestProcess.h"

#include <gtest/gtest.h>

namespace game {
namespace {

struct Service : IAttributionService {
    void Start(std::string_view, std::string_view userId) override { EXPECT_NE(userId, ""); }
    // An event with values becomes "name key=value key=value;", one without them "name;", so a
    // single comparison covers names, values, order and number.
    void SendEvent(std::string_view name, const Values& values) override
    {
        Events += name;
        for (const auto& [key, value] : values)
            Events += " " + key + "=" + value;
        Events += ";";
    }
    // Empties the text too, so each check sees only what came since the last one.
    std::string Take() { return std::exchange(Events, ""); }

    std::string Events;
};

struct AttributionReporterTest : ::testing::Test {
    // Starts the game again, `count` days later.
    void Restart(int count)
    {
        process.Stop();
        process.clock.Advance(std::chrono::days(count));
        process.Start();
    }

    engine::testing::CaughtLog quiet;
    // Declared before the process, whose setup refers to it, and therefore destroyed after it.
    Service service;
    TestProcess process{[this](Container& container) {
        SignalBus& bus = container.Signals();
        bus.Declare<AnalyticsCoinSpendSignal, AnalyticsEpisodeCompleteSignal, AnalyticsLevelEndRewardSignal,
                    AnalyticsPurchaseSuccessSignal>();
        container.AddExisting<Service, IAttributionService>(service);
        container.Add<ServerPlayerModel>();
        container.Add<AttributionReporter>();
    }};
};

TEST_F(AttributionReporterTest, CountsDaysAlsoOverTheNewYear)
{
    process.Stop();
    // The fixture has already started the process once and stored that day as the first. Removing
    // the data makes the next start count as a new install.
    std::filesystem::remove_all(process.folders.Data);
    create_directory(process.folders.Data);
    process.clock.SetNow(*ParseDate("2026-12-30T10:00:00"));
    process.Start();
    EXPECT_EQ(service.Take(), "");
    // The starts fall on days 0, 3, 3, 5 and 7. The second start on day 3 finds the mark and sends
    // nothing.
    Restart(3);
    EXPECT_EQ(service.Take(), "d3_retention;");
    Restart(0);
    EXPECT_EQ(service.Take(), "");
    Restart(2);
    EXPECT_EQ(service.Take(), "");
    Restart(2);
    EXPECT_EQ(service.Take(), "d7_retention;");
}

TEST_F(AttributionReporterTest, CountsTheTimeOfPlay)
{
    // Sets the stored play time, starts again and plays 5 * 0.1 = 0.5 seconds: from 1799.8 to
    // 1800.3 passes the first milestone, from 1700 to 1700.5 does not.
    const auto play = [&](float seconds) {
        process.Get<GlobalPrefs>().SetFloat("AttributionTimeSpentKey", seconds);
        // The kill below gives the process no chance to save, so the prefs are written now.
        process.Get<GlobalPrefs>().ForceFlush();
        // Losing the focus would save the time that was played until now.
        process.Restart(TestProcess::End::Killed);
        for (int i = 0; i < 5; ++i)
            process.Run(std::chrono::milliseconds(100));
        return service.Take();
    };
    EXPECT_EQ(play(1700), "");
    EXPECT_EQ(play(1799.8f), "play_30_minutes;");
    // Two milestones are overdue and come on successive ticks, in the order of the table.
    EXPECT_EQ(play(3700), "play_45_minutes;play_60_minutes;");
    // Not while the player is elsewhere.
    EXPECT_EQ(play(5999.2f), "");
    process.lifecycle.SetFocused(false);
    for (int i = 0; i < 5; ++i)
        process.Run(std::chrono::milliseconds(100));
    EXPECT_EQ(service.Take(), "");
    // 5999.2 + 0.5 was saved when the focus went; the half second after that is missing. With the
    // focus back, another 0.5 reaches 6000.2.
    EXPECT_NEAR(process.Get<GlobalPrefs>().GetFloat("AttributionTimeSpentKey"), 5999.7f, 0.01f);
    process.lifecycle.SetFocused(true);
    for (int i = 0; i < 5; ++i)
        process.Run(std::chrono::milliseconds(100));
    EXPECT_EQ(service.Take(), "play_100_minutes;");
    // All four are marked as sent, so even a much longer time brings nothing.
    EXPECT_EQ(play(9000), "");
}

TEST_F(AttributionReporterTest, TellsWhatThePlayerReaches)
{
    // The 0 is ignored, 900 and 1900 are the first and second spending, and the last 900 is only
    // counted.
    for (const int amount : {0, 900, 1900, 900})
        process.Bus().Fire(AnalyticsCoinSpendSignal{.Amount = amount});
    EXPECT_EQ(service.Take(), "first_coin_spend;second_coin_spend;");

    for (const int level : {14, 15, 15, 100})
        process.Bus().Fire(AnalyticsLevelEndRewardSignal{.LevelIndex = level});
    EXPECT_EQ(service.Take(), "level_15_complete;level_100_complete;");

    // Episode 1 comes twice, because episodes are not marked; level 15 above comes once. Episode 5
    // lies beyond the range, and the last three ids have no number.
    for (const char* const episode : {"ep01_ny", "ep01_ny", "ep04_x", "ep05_y", "ep", "", "epx_1"})
        process.Bus().Fire(AnalyticsEpisodeCompleteSignal{.CompletedEpisode = episode});
    EXPECT_EQ(service.Take(), "episode_1_complete;episode_1_complete;episode_4_complete;");

    AnalyticsPurchaseSuccessSignal purchase;
    purchase.Price = 4.99;
    purchase.Currency = "EUR";
    purchase.ProductData.SkuId = "simmer_coins_1";
    purchase.TransactionId = "7";
    process.Bus().Fire(purchase);
    EXPECT_EQ(service.Take(), "purchase revenue=4.99 currency=EUR content_id=simmer_coins_1 receipt_id=7;");
}

TEST_F(AttributionReporterTest, RepeatsNothingAfterACrash)
{
    process.Restart();
    for (int i = 0; i < 2; ++i) {
        process.Bus().Fire(AnalyticsCoinSpendSignal{.Amount = 900});
        process.Bus().Fire(AnalyticsLevelEndRewardSignal{.LevelIndex = 30});
        // The process runs once between the signals and the kill. In the second round the coin
        // count is already 1, which gives second_coin_spend, and level 30 is already marked.
        process.Run();
        process.Restart(TestProcess::End::Killed);
    }
    EXPECT_EQ(service.Take(), "first_coin_spend;level_30_complete;second_coin_spend;");
}

} // namespace
} // namespace game
