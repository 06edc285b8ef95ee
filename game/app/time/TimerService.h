#pragma once

#include "app/time/CallList.h"
#include "engine/Hooks.h"
#include "engine/data/Date.h"

#include <functional>
#include <string>

namespace game {

class DateProvider;

// Minimal is "07:05" or "26:03:09"; the others name the units in the player's language.
enum class TimerStringFormat { Full, Abbr, Minimal };

// Countdowns on the trusted clock. A timer tells its time at once, then every second, and at last that it is
// over; it ends with its owner, mostly `this`.
class TimerService : public Tickable {
public:
    using OnInterval = std::function<void(const std::string& time)>;
    using OnEnd = std::function<void()>;

    // The answers are the timers' ids, from 0. Texts have at most so many units, the largest ones that aren't
    // zero. One that is over already has ended when the call returns.
    template <class Owner>
    int StartCountingDown(Owner* owner, Date end, OnInterval onInterval, OnEnd onEnd = {},
                          TimerStringFormat format = TimerStringFormat::Abbr, int mostSignificant = 4)
    {
        return Add(std::make_unique<Timer>(owner, std::nullopt, end, std::move(onInterval), std::move(onEnd),
                                           format, mostSignificant));
    }
    // Tells the time since the start.
    template <class Owner>
    int StartCountingUp(Owner* owner, Date start, Date end, OnInterval onInterval, OnEnd onEnd = {},
                        TimerStringFormat format = TimerStringFormat::Abbr, int mostSignificant = 4)
    {
        return Add(std::make_unique<Timer>(owner, start, end, std::move(onInterval), std::move(onEnd), format,
                                           mostSignificant));
    }

    // False where there is none.
    bool CancelTimer(int id) { return _timers.Cancel(id); }
    // All that belong to the container or to those below it.
    void CancelAll(const Container& container) { _timers.CancelAll(container); }

    // Parts of a second count as a whole one.
    std::string FormatString(Ticks span, TimerStringFormat format = TimerStringFormat::Abbr,
                             int mostSignificant = 4) const;
    // "2 h" or "90 min".
    std::string GetLocalizedUnlimitedRewardTime(int minutes) const;

    void Tick() override;

private:
    struct Timer final : KeptCall {
        template <class Owner>
        Timer(Owner* owner, std::optional<Date> start, Date end, TimerService::OnInterval onInterval,
              TimerService::OnEnd onEnd, TimerStringFormat format, int mostSignificant)
            : KeptCall(owner), StartTime(start), EndTime(end), OnInterval(std::move(onInterval)),
              OnEnd(std::move(onEnd)), Format(format), MostSignificant(mostSignificant)
        {
        }

        // Of one that counts up.
        std::optional<Date> StartTime;
        Date EndTime;
        TimerService::OnInterval OnInterval;
        TimerService::OnEnd OnEnd;
        TimerStringFormat Format;
        int MostSignificant;
    };

    int Add(std::unique_ptr<Timer> timer);
    void Notify(Timer& timer, Date now) const;

    SignalBus& _bus = inject;
    DateProvider& _dateProvider = inject;
    Localization& _localization = inject;

    CallList<Timer> _timers;
    Date _lastTick;
};

} // namespace game
