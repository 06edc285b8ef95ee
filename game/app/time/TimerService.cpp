/*
 * Runs timers against DateProvider's clock and turns spans of time into text. A new timer is
 * notified at once, later ones by Tick, and both go through Notify, which either ends the timer or
 * hands it the formatted time. Every span is worked out anew from the fixed end or start, so a
 * late tick or a corrected clock leaves no drift.
 */
#include "app/time/TimerService.h"

#include "app/Signals.h"
#include "app/time/DateProvider.h"
#include "engine/container/SignalBus.h"
#include "engine/text/Localization.h"

#include <array>

namespace game {

int TimerService::Add(std::unique_ptr<Timer> timer)
{
    Timer& added = _timers.Add(std::move(timer));
    Notify(added, _dateProvider.Now());
    return added.Id;
}

void TimerService::Tick()
{
    const Date now = _dateProvider.Now();
    // The clock may have been set back.
    if (std::chrono::abs(now - _lastTick) < 1s)
        return;
    // This takes the time of the tick itself, not the last one plus a second: after a gap of a
    // minute there is one tick, not sixty.
    _lastTick = now;
    // Listeners of the signal run before the timers' own callbacks.
    _bus.Fire(TimeTickedSignal());
    _timers.ForEach([&](Timer& timer) { Notify(timer, now); });
}

void TimerService::Notify(Timer& timer, Date now) const
{
    // A timer whose end is exactly `now` still gets a text, "00:00" in Minimal, and ends at a
    // later tick.
    if (timer.EndTime < now) {
        timer.End();
        if (timer.OnEnd)
            timer.Run(timer.OnEnd);
        return;
    }
    const Ticks span = timer.StartTime ? now - *timer.StartTime : timer.EndTime - now;
    timer.Run(timer.OnInterval, FormatString(span, timer.Format, timer.MostSignificant));
}

std::string TimerService::FormatString(Ticks span, TimerStringFormat format, int mostSignificant) const
{
    // Rounding up keeps a countdown from showing zero while time is left: 59 min 59.2 s becomes
    // 3600 and so "01:00:00".
    const auto seconds = std::chrono::ceil<std::chrono::seconds>(span).count();
    if (format == TimerStringFormat::Minimal)
        return seconds < 3600
                   ? fmt::format("{:02}:{:02}", seconds / 60, seconds % 60)
                   : fmt::format("{:02}:{:02}:{:02}", seconds / 3600, seconds / 60 % 60, seconds % 60);

    struct Unit {
        std::string_view Full, Abbr, Name;
        std::int64_t Count;
    };
    const std::array units{
        Unit{"timer_days_full",    "timer_days_abbr",    "DAYS",    seconds / 86400    },
        Unit{"timer_hours_full",   "timer_hours_abbr",   "HOURS",   seconds / 3600 % 24},
        Unit{"timer_minutes_full", "timer_minutes_abbr", "MINUTES", seconds / 60 % 60  },
        Unit{"timer_seconds_full", "timer_seconds_abbr", "SECONDS", seconds % 60       },
    };
    std::string text;
    for (const Unit& unit : units) {
        // A unit of zero is skipped before the limit is lowered. 1 day, 5 minutes and 3 seconds
        // with a limit of 2 thus give days and minutes, not days alone. A span of zero gives an
        // empty text.
        if (unit.Count == 0 || mostSignificant-- <= 0)
            continue;
        if (!text.empty())
            text += ' ';
        text += FillIn(_localization.Find(format == TimerStringFormat::Full ? unit.Full : unit.Abbr),
                       {
                           {unit.Name, std::to_string(unit.Count)}
        });
    }
    return text;
}

std::string TimerService::GetLocalizedUnlimitedRewardTime(int minutes) const
{
    // Both numbers are passed and the term picks one by its placeholder. Only whole hours use the
    // first: 120 is 2 hours, 90 stays 90 minutes.
    return FillIn(_localization.Find(minutes % 60 == 0 ? "timer_hours_abbr" : "timer_minutes_abbr"),
                  {
                      {"HOURS",   std::to_string(minutes / 60)},
                      {"MINUTES", std::to_string(minutes)     }
    });
}

} // namespace game
