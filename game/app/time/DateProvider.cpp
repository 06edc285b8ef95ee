/*
 * Derives the game's time from an anchor, which pairs a date with the time since boot at that
 * date, by adding what has passed since. Initialize restores the anchor from GlobalPrefs and moves
 * it to the device's clock unless IsDeviceClockWrong objects. After that the two server signals
 * move it through SetAnchor, which changes the field and the prefs together. The flag IsConsistent
 * is stored too, because the next start depends on it.
 */
#include "app/time/DateProvider.h"

#include "app/Signals.h"
#include "app/persistence/Prefs.h"
#include "engine/Log.h"
#include "engine/Types.h"
#include "engine/container/SignalBus.h"
#include "engine/device/Clock.h"

#include <cstdlib>

namespace game {

namespace {

using std::chrono::milliseconds;

constexpr std::string_view DateProviderTag = "DateProvider";

// Clocks that differ by less count as inexact, not as set by the player.
constexpr milliseconds Tolerance = 10min;

// A stored time after this one counts as damaged.
constexpr milliseconds LastTime = std::chrono::sys_days(std::chrono::year(2200) / 1 / 1).time_since_epoch();

milliseconds Whole(Ticks time)
{
    return std::chrono::duration_cast<milliseconds>(time);
}

} // namespace

void DateProvider::Initialize()
{
    const milliseconds time(_globalPrefs.GetLong("Time")), sinceBoot(_globalPrefs.GetLong("MonotonicTime"));
    // A time of 0 counts as unknown, and so does a value out of range, which would otherwise shift
    // the game's time for good.
    const bool isKnown = time > 0ms && time < LastTime && sinceBoot >= 0ms && sinceBoot < LastTime;
    if (isKnown)
        _anchor = {.Time = Date(time),
                   .SinceBoot = sinceBoot,
                   .IsConsistent = _globalPrefs.GetBool("IsConsistent", true)};
    // Without a known anchor there is nothing to compare, so the check is skipped and the device's
    // clock is taken. If that clock is found wrong, the old anchor stays and the game's time runs
    // on from it.
    if (!isKnown || !IsDeviceClockWrong())
        SetAnchor(_clock.Now(), _anchor.IsConsistent, "LastFetchedTime was updated!\n\n");

    _bus.Subscribe(this, &DateProvider::OnServerTimeReceived);
    _bus.Subscribe(this, &DateProvider::ForceUpdateServerTime);
}

std::string DateProvider::Anchor::ToString() const
{
    return fmt::format("-Time: {} \n-MonotonicTime(Sec): {} \n-IsConsistent:{}", FormatDate(Time),
                       SinceBoot / 1s, IsConsistent ? "True" : "False");
}

Date DateProvider::Now() const
{
    return _anchor.Time + SinceAnchor();
}

milliseconds DateProvider::SinceAnchor() const
{
    return _clock.SinceBoot() - _anchor.SinceBoot;
}

// Compares how far the device's clock and the time since boot have come since the anchor. If the device was
// restarted since, the time since boot says nothing, and the device's clock has to be believed.
bool DateProvider::IsDeviceClockWrong() const
{
    const milliseconds sinceBoot = _clock.SinceBoot();
    const milliseconds elapsed = SinceAnchor();
    const milliseconds shown = Whole(_clock.Now() - _anchor.Time);

    // While the flag is false, even a plausible device clock isn't believed, until a time since
    // boot below the anchor's shows a restart.
    if (!_anchor.IsConsistent && elapsed >= 0ms) {
        Log::I(DateProviderTag, "Abuse Detected! Inconsistent time data.");
        return true;
    }
    if (shown < 0ms && elapsed > 0ms) {
        Log::I(DateProviderTag, "Abuse Detected! UTC now should not be lower than _LastFetchedTime.");
        return true;
    }
    if (elapsed < 0ms) {
        Log::I(DateProviderTag,
               "Unreliable TimeData. CurrentMonotonic time should be higher than LastMonotonic time.");
        return false;
    }
    if (std::abs((shown - elapsed).count()) <= Tolerance.count())
        return false;
    // Asks whether the span shown by the device's clock fits into the present uptime, so that no
    // restart can explain the difference. With 4 h shown, 3 h elapsed and 27 h since boot, 4 h 10
    // min is less than 27 h: the clock was set. With only 4 h since boot it isn't less, and the
    // clock is believed.
    if (std::abs((shown + Tolerance).count()) < sinceBoot.count()) {
        Log::I(DateProviderTag, "Abuse detected!!!");
        return true;
    }
    Log::I(DateProviderTag,
           "Unreliable TimeData. CurrentMonotonic time should be lower than TimeDifference.");
    return false;
}

void DateProvider::OnServerTimeReceived(const ServerTimeReceivedSignal& signal)
{
    const auto latency = std::chrono::duration_cast<milliseconds>(Seconds(signal.ResponseLatency));
    const auto isRight = [&](Date time) {
        // The latency widens the limit: at 2 s, a difference of 10 min 1 s passes and one of 10
        // min 2 s doesn't.
        return Tolerance + latency > std::chrono::abs(Whole(signal.ServerTime - time));
    };
    const bool isConsistent = isRight(_clock.Now());
    // The game's own time can be wrong although the device's is right: the player has corrected his clock.
    if (!isConsistent || !isRight(Now())) {
        SetAnchor(signal.ServerTime, isConsistent,
                  fmt::format("LastFetchedTime was updated using server time!\n\nResponse Latency: {}\n",
                              signal.ResponseLatency));
    } else if (!_anchor.IsConsistent) {
        // Both times are right, so the anchor stays where it is. Storing the flag lets the next
        // start go by the device's clock again.
        _anchor.IsConsistent = true;
        _globalPrefs.SetBool("IsConsistent", true);
    }
}

void DateProvider::ForceUpdateServerTime(const ForceUpdateServerTimeSignal& signal)
{
    // With false, the next start keeps this time instead of taking the device's, unless the device
    // was restarted.
    SetAnchor(signal.ServerTime, false, "LastFetchedTime was updated by refresh progress.\n\n");
}

void DateProvider::SetAnchor(Date time, bool isConsistent, std::string_view reason)
{
    const std::string before = _anchor.ToString();
    _anchor = {.Time = time, .SinceBoot = _clock.SinceBoot(), .IsConsistent = isConsistent};
    _globalPrefs.SetLong("Time", Whole(time.time_since_epoch()).count());
    _globalPrefs.SetLong("MonotonicTime", _anchor.SinceBoot.count());
    _globalPrefs.SetBool("IsConsistent", isConsistent);
    Log::I(DateProviderTag, "{}Before: \n{}\nAfter: \n{}\n", reason, before, _anchor.ToString());
}

} // namespace game
