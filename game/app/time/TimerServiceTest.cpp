/*
 * Checks the texts, the rhythm and the cancelling of timers. A Clockmaker starts them and gathers
 * what the callbacks say in one string, so the order of calls is compared along with their number.
 * Mostly the string is emptied with std::exchange after a look, and the next comparison then sees
 * only what came since. Time passes only through Run.
 */
#include "app/time/TimerService.h"

#include "app/Signals.h"
#include "app/time/DateProvider.h"
#include "engine/container/SignalBus.h"
#include "engine/text/Localization.h"
#include "testing/TestProcess.h"

#include <gtest/gtest.h>

namespace game {
namespace {

using namespace std::chrono;

// Only the units that the cases below print have a term. A case with days or seconds in Full would
// need another entry.
constexpr const char* Terms = R"({
    "timer_days_abbr": {"english": "{DAYS}d"}, "timer_hours_abbr": {"english": "{HOURS}h"},
    "timer_minutes_abbr": {"english": "{MINUTES}m"}, "timer_seconds_abbr": {"english": "{SECONDS}s"},
    "timer_hours_full": {"english": "{HOURS} hours"}, "timer_minutes_full": {"english": "{MINUTES} minutes"}
})";

// Writes down what its timers say.
struct Clockmaker {
    TimerService& timers = inject;
    DateProvider& dateProvider = inject;
    std::string heard;

    // The callbacks keep the bare pointer, so `name` must outlive the timer, as a string literal
    // does.
    int Start(const char* name, Ticks duration)
    {
        // The parentheses join the space to the std::string first, because two C strings can't be
        // added.
        return timers.StartCountingDown(
            this, dateProvider.Now() + duration,
            [this, name](const std::string& time) { heard += name + (" " + time) + "; "; },
            [this, name] { heard += std::string(name) + " ends; "; }, TimerStringFormat::Minimal);
    }
};

// The body of the constructor runs after the members below are set, so the terms are loaded and
// the scene opened when the Clockmaker already exists.
struct Workshop : TestProcess {
    Workshop()
    {
        Get<Localization>().Add(TextTable({.Key = "terms", .Content = Terms}));
        scene.Open();
    }

    TimerService& timers = Get<TimerService>();
    // This must stay above `clockmaker`, which is created in it: members are initialized in the
    // order of their declaration.
    Container& scene = AddScene();
    Clockmaker& clockmaker = scene.Create<Clockmaker>();
};

TEST(TimerService, WritesTimes)
{
    Workshop it;
    // Minimal ignores the limit of units, as the case of 26 hours with a limit of 2 shows. The 200
    // ms carry over through seconds and minutes into a full hour.
    const struct {
        Ticks span;
        TimerStringFormat format;
        int mostSignificant;
        const char* text;
    } cases[] = {
        {7min + 5s,           TimerStringFormat::Minimal, 4, "07:05"             },
        {59min + 59s + 200ms, TimerStringFormat::Minimal, 4, "01:00:00"          },
        {26h + 3min + 9s,     TimerStringFormat::Minimal, 2, "26:03:09"          },
        {0s,                  TimerStringFormat::Minimal, 4, "00:00"             },
        {24h + 5min + 3s,     TimerStringFormat::Abbr,    4, "1d 5m 3s"          },
        {24h + 5min + 3s,     TimerStringFormat::Abbr,    2, "1d 5m"             },
        {1h + 30min,          TimerStringFormat::Full,    4, "1 hours 30 minutes"},
        {0s,                  TimerStringFormat::Abbr,    4, ""                  },
    };
    for (const auto& [span, format, mostSignificant, text] : cases)
        EXPECT_EQ(it.timers.FormatString(span, format, mostSignificant), text);
    EXPECT_EQ(it.timers.GetLocalizedUnlimitedRewardTime(120), "2h");
    EXPECT_EQ(it.timers.GetLocalizedUnlimitedRewardTime(90), "90m");
}

TEST(TimerService, CountsDownOnceASecond)
{
    Workshop it;
    // "tea" speaks within Start, before any time has passed. The end of "gone" lies a second back,
    // so it ends there without telling a time.
    const int id = it.clockmaker.Start("tea", 3s);
    it.clockmaker.Start("gone", -1s);
    EXPECT_EQ(std::exchange(it.clockmaker.heard, {}), "tea 00:03; gone ends; ");
    it.Run(1s);
    // Only half a second has gone by since the last tick, so this adds nothing.
    it.Run(500ms);
    EXPECT_EQ(std::exchange(it.clockmaker.heard, {}), "tea 00:02; ");
    // Missed seconds are skipped. The end comes once.
    it.Run(1min);
    // An ended timer must stay silent here.
    it.Run(1s);
    EXPECT_EQ(std::exchange(it.clockmaker.heard, {}), "tea ends; ");
    // The id is no longer known once the timer has ended.
    EXPECT_FALSE(it.timers.CancelTimer(id));

    // Timers continue when the clock is corrected.
    it.clockmaker.Start("cake", 5s);
    // The end of "cake" stays where it was while the clock goes back an hour. A second later 1 h
    // and 4 s are left.
    it.Bus().Fire(ForceUpdateServerTimeSignal{.ServerTime = it.Get<DateProvider>().Now() - 1h});
    it.Run(1s);
    EXPECT_EQ(std::exchange(it.clockmaker.heard, {}), "cake 00:05; cake 01:00:04; ");

    // The start lies 5 seconds back, so the first text is "00:05", although the end is an hour
    // away.
    it.timers.StartCountingUp(
        &it.clockmaker, it.Get<DateProvider>().Now() - 5s, it.Get<DateProvider>().Now() + 1h,
        [&](const std::string& time) { it.clockmaker.heard += time; }, {}, TimerStringFormat::Minimal);
    EXPECT_EQ(it.clockmaker.heard, "00:05");
}

TEST(TimerService, EndsWithItsOwner)
{
    Workshop it;
    // The second Clockmaker lives in a scene of its own and shows that cancelling in the first
    // scene doesn't reach it.
    Clockmaker& other = it.AddScene().Create<Clockmaker>();
    const int cancelled = it.clockmaker.Start("a", 1h);
    it.clockmaker.Start("b", 1h);
    other.Start("c", 1h);
    // Drops the "01:00:00" that each timer told at its start.
    it.clockmaker.heard = other.heard = {};

    EXPECT_TRUE(it.timers.CancelTimer(cancelled));
    it.Run(1s);
    EXPECT_EQ(std::exchange(it.clockmaker.heard, {}), "b 59:59; ");
    it.timers.CancelAll(it.scene);
    it.Run(1s);
    EXPECT_EQ(it.clockmaker.heard, "");
    EXPECT_EQ(other.heard, "c 59:59; c 59:58; ");

    it.clockmaker.Start("d", 1h);
    // Closing the scene ends "d" with its owner, without a call to CancelAll.
    it.scene.Close();
    it.Run(1s);
    // The new scene owns no timer, so "c" must go on. It has been heard once for each of the four
    // seconds.
    it.timers.CancelAll(it.AddScene());
    it.Run(1s);
    EXPECT_EQ(other.heard, "c 59:59; c 59:58; c 59:57; c 59:56; ");
}

} // namespace
} // namespace game
