/*
 * Turns play time, days since the first start, coin spending, won levels, finished episodes and
 * purchases into events of the attribution service. Initialize() starts the service, checks the
 * days once and subscribes to the signals; Tick() adds up the play time. What has been sent is
 * remembered in the global prefs, mostly under the event's own name, so a new start goes on where
 * the last one ended. Without a service nothing is subscribed or counted.
 */
#include "online/analytics/AttributionReporter.h"

#include "app/BuildData.h"
#include "app/Signals.h"
#include "app/persistence/Prefs.h"
#include "app/time/DateProvider.h"
#include "board/level/LevelReports.h"
#include "economy/InventorySignals.h"
#include "economy/shop/ShopSignals.h"
#include "engine/Log.h"
#include "engine/Time.h"
#include "engine/container/SignalBus.h"
#include "meta/map/episodes/EpisodeProgress.h"
#include "online/ServerPlayerModel.h"
#include "online/analytics/IAttributionService.h"

#include <charconv>
#include <fmt/format.h>

namespace game {

namespace {

using namespace std::chrono;

constexpr std::string_view AttributionReporterTag = "AttributionReporter";

constexpr std::string_view InstallTimeKey = "AttributionInstallTimeKey";
constexpr std::string_view CoinSpentKey = "AttributionCoinSpentKey";
constexpr std::string_view TimeSpentKey = "AttributionTimeSpentKey";

struct PlayTime {
    // In seconds.
    double Time;
    // Also the key in the prefs that marks the event as sent, so a new name would be sent again to
    // players who already had it. The table must be sorted by time, because only the next entry is
    // compared.
    std::string_view Event;
};
constexpr PlayTime playTimes[] = {
    {1800, "play_30_minutes" },
    {2700, "play_45_minutes" },
    {3600, "play_60_minutes" },
    {6000, "play_100_minutes"}
};

// In seconds: how much play time is lost at most when the game is killed.
constexpr double SaveInterval = 60;

// Days are stored as the year and the number of the day in it: 2026001 is the first of January.
constexpr int DaysOfYear = 1000;

// The 30th of December 2026 is day 364 and gives 2026364; the 2nd of January 2027 gives 2027002.
// Stamps can't be subtracted from each other: these differ by 638, the days by 3. FromStamp() has
// to come first.
int ToStamp(sys_days day)
{
    const year_month_day date(day);
    return static_cast<int>(date.year()) * DaysOfYear +
           static_cast<int>((day - sys_days(date.year() / 1 / 1)).count()) + 1;
}

sys_days FromStamp(int stamp)
{
    return sys_days(year(stamp / DaysOfYear) / 1 / 1) + days(stamp % DaysOfYear - 1);
}

// 1 for "ep01_ny", 0 where it has none.
int GetEpisodeNumber(std::string_view episodeId)
{
    // Without an underscore find() returns npos and the whole id is taken. The first two
    // characters are skipped unchecked; "ep04_x" gives 4, while "ep" is too short and "epx_1" has
    // no digit there, so both give 0.
    const std::string_view name = episodeId.substr(0, episodeId.find('_'));
    int number = 0;
    if (name.size() > 2)
        std::from_chars(name.data() + 2, name.data() + name.size(), number);
    return number;
}

} // namespace

void AttributionReporter::Initialize()
{
    // _countTimeSpent is still false here, so Tick() does nothing either, and no other method gets
    // to use the null pointer.
    if (_service == nullptr)
        return;
    // Has to come before the retention check, which may already send an event.
    _service->Start(_buildData.AttributionKey, _serverPlayer.AccountId());
    CheckForRetentionEvents();
    InitForPlayTimeEvents();
    _bus.Subscribe(this, &AttributionReporter::OnCoinSpent);
    _bus.Subscribe(this, &AttributionReporter::OnLevelWon);
    _bus.Subscribe(this, &AttributionReporter::OnEpisodeCompleted);
    _bus.Subscribe(this, &AttributionReporter::OnSuccessfulPurchase);
}

void AttributionReporter::CheckForRetentionEvents()
{
    const sys_days today = floor<days>(_dateProvider.Now());
    const int installed = _globalPrefs.GetInt(InstallTimeKey, -1);
    // The first start only stores the day. Later starts compare with it and never move it.
    if (installed < 1) {
        _globalPrefs.SetInt(InstallTimeKey, ToStamp(today));
        return;
    }
    // Only a start on exactly the third or seventh day counts; a player who comes back on day 4
    // gets no d3_retention.
    const days since = today - FromStamp(installed);
    if (since == days(3))
        SendEventOnce("d3_retention");
    else if (since == days(7))
        SendEventOnce("d7_retention");
}

void AttributionReporter::InitForPlayTimeEvents()
{
    // Skips what was sent in earlier runs. This goes by the marks and not by the saved time, which
    // may lag behind after a kill.
    while (_nextPlayTime < std::size(playTimes) && _globalPrefs.GetInt(playTimes[_nextPlayTime].Event) != 0)
        ++_nextPlayTime;
    _countTimeSpent = _nextPlayTime < std::size(playTimes);
    if (!_countTimeSpent)
        return;
    _totalTimeSpent = _savedTimeSpent = _globalPrefs.GetFloat(TimeSpentKey);
    _bus.Subscribe(this, &AttributionReporter::OnFocusChanged);
}

void AttributionReporter::Tick()
{
    if (!_countTimeSpent)
        return;
    _totalTimeSpent += Time::Delta().count();
    if (_totalTimeSpent > _savedTimeSpent + SaveInterval)
        SavePlayTime();
    if (_totalTimeSpent < playTimes[_nextPlayTime].Time)
        return;
    // At most one milestone for each tick. If 3700 seconds are stored and only the first was sent,
    // this tick sends play_45_minutes and the next one play_60_minutes.
    SendEventOnce(playTimes[_nextPlayTime++].Event);
    if (_nextPlayTime == std::size(playTimes)) {
        _countTimeSpent = false;
        // Otherwise the next gain of focus would switch counting on again, and Tick() would read
        // beyond the end of playTimes.
        _bus.Unsubscribe(this, &AttributionReporter::OnFocusChanged);
    }
}

void AttributionReporter::OnFocusChanged(const ApplicationFocusChangedSignal& signal)
{
    _countTimeSpent = signal.IsFocused;
    if (!signal.IsFocused)
        SavePlayTime();
}

void AttributionReporter::SavePlayTime()
{
    _savedTimeSpent = _totalTimeSpent;
    _globalPrefs.SetFloat(TimeSpentKey, static_cast<float>(_totalTimeSpent));
}

void AttributionReporter::OnCoinSpent(const AnalyticsCoinSpendSignal& signal)
{
    // Spending nothing must not use up the first or second place in the count.
    if (signal.Amount == 0)
        return;
    const int count = _globalPrefs.GetInt(CoinSpentKey);
    if (count == 0)
        SendEvent("first_coin_spend");
    else if (count == 1)
        SendEvent("second_coin_spend");
    _globalPrefs.SetInt(CoinSpentKey, count + 1);
}

void AttributionReporter::OnLevelWon(const AnalyticsLevelEndRewardSignal& signal)
{
    for (const int level : {15, 30, 50, 100})
        if (signal.LevelIndex == level)
            SendEventOnce(fmt::format("level_{}_complete", level));
}

void AttributionReporter::OnEpisodeCompleted(const AnalyticsEpisodeCompleteSignal& signal)
{
    // Sent without a mark, so an episode that is completed twice is reported twice.
    const int number = GetEpisodeNumber(signal.CompletedEpisode);
    if (number >= 1 && number <= 4)
        SendEvent(fmt::format("episode_{}_complete", number));
}

void AttributionReporter::OnSuccessfulPurchase(const AnalyticsPurchaseSuccessSignal& signal)
{
    _service->SendEvent("purchase", {
                                        {"revenue",    fmt::to_string(signal.Price)},
                                        {"currency",   signal.Currency             },
                                        {"content_id", signal.ProductData.SkuId    },
                                        {"receipt_id", signal.TransactionId        }
    });
}

void AttributionReporter::SendEvent(std::string_view name)
{
    Log::D(AttributionReporterTag, "Sending event: {}", name);
    _service->SendEvent(name, {});
}

// Each is remembered by its own name.
void AttributionReporter::SendEventOnce(std::string_view name)
{
    if (_globalPrefs.GetInt(name) != 0)
        return;
    SendEvent(name);
    // Marked after sending, so an event that was not handed over is not taken for sent.
    _globalPrefs.SetInt(name, 1);
}

} // namespace game
