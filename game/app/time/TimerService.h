#pragma once

#include "app/time/CallList.h"
#include "engine/container/Hooks.h"
#include "engine/data/Date.h"

#include <functional>
#include <string>

namespace game {

class DateProvider;

// Minimal is "07:05" or "26:03:09"; the others name the units in the player's language.
enum class TimerStringFormat { Full, Abbr, Minimal };

// Countdowns by DateProvider's clock. A timer calls onInterval at once and then every second, and onEnd when
// its time is over. It is cancelled when its owner (mostly `this`) goes.
class TimerService : public Tickable {
public:
    using OnInterval = std::function<void(const std::string& time)>;
    using OnEnd = std::function<void()>;

    // Returns the timer's id, counted from 0. `mostSignificant` is the largest number of units in the text
    // ("2 h 5 min" has two). If `end` has passed already, onEnd is called before this returns.
    template <class Owner>
    int StartCountingDown(Owner* owner, Date end, OnInterval onInterval, OnEnd onEnd = {},
                          TimerStringFormat format = TimerStringFormat::Abbr, int mostSignificant = 4)
    {
        return Add(std::make_unique<Timer>(owner, std::nullopt, end, std::move(onInterval), std::move(onEnd),
                                           format, mostSignificant));
    }
    // onInterval gets the time since `start`.
    template <class Owner>
    int StartCountingUp(Owner* owner, Date start, Date end, OnInterval onInterval, OnEnd onEnd = {},
                        TimerStringFormat format = TimerStringFormat::Abbr, int mostSignificant = 4)
    {
        return Add(std::make_unique<Timer>(owner, start, end, std::move(onInterval), std::move(onEnd), format,
                                           mostSignificant));
    }

    // False if there is no such timer.
    bool CancelTimer(int id) { return _timers.Cancel(id); }
    // Includes the child containers.
    void CancelAll(const Container& container) { _timers.CancelAll(container); }

    // Fractions of a second are rounded up.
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

        // Set only for timers that count up.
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
