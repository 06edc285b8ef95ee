/*
 * SetActive starts a task that alternates between a random frame rate and the default one until it
 * is cancelled. The limits are read from GlobalPrefs for each phase, so a changed setting takes
 * effect without a restart. Draws come from SideRandom, not from the Random that AutoLevelPlayer
 * uses.
 */
#include "devtools/FPSDestabilizer.h"

#include "app/persistence/Prefs.h"
#include "engine/Frame.h"
#include "engine/Random.h"
#include "engine/runtime/FrameClock.h"

#include <algorithm>

namespace game {

namespace {

// If Min is above Max, Max counts.
Seconds DrawFrom(const FPSDestabilizer::Range& range)
{
    return Seconds(SideRandom::Range(std::min(range.Min, range.Max).count(), range.Max.count()));
}

} // namespace

void FPSDestabilizer::SetActive(bool isActive)
{
    // Ends a task that still runs, so that two never set the rate against each other. The token
    // must be taken after Renew, or the new task would begin cancelled.
    _end.Cancel();
    _end.Renew();
    _isActive = isActive;
    _frameClock.SetRate(DefaultFPS);
    if (isActive)
        Launch(Destabilize(_end.Token()));
}

Task<> FPSDestabilizer::Destabilize(Cancellation end)
{
    while (!end.IsCancelled()) {
        const int lowest = MinUnstableFPS();
        // The added 1 lets the highest rate itself be drawn. If the stored limits are crossed, the
        // lower one counts: 30 and 20 give a range from 30 to 30.
        _frameClock.SetRate(SideRandom::Range(lowest, std::max(MaxUnstableFPS() + 1, lowest)));
        co_await Delay(DrawFrom(UnstableDuration()), end);
        const Seconds stable = DrawFrom(StableDuration());
        // Without a stable phase the next unstable one follows directly. After cancelling, the
        // rate is left alone, since SetActive has already set it.
        if (end.IsCancelled() || stable <= 0s)
            continue;
        _frameClock.SetRate(DefaultFPS);
        co_await Delay(stable, end);
    }
}

int FPSDestabilizer::MinUnstableFPS() const
{
    return std::clamp(_globalPrefs.GetInt("MinUnstableFPS", 1), 1, DefaultFPS);
}

int FPSDestabilizer::MaxUnstableFPS() const
{
    return std::clamp(_globalPrefs.GetInt("MaxUnstableFPS", DefaultFPS), 1, DefaultFPS);
}

void FPSDestabilizer::SetUnstableFPS(int min, int max)
{
    // Each limit is bounded on one side here; the getters clamp both to 1 to DefaultFPS.
    _globalPrefs.SetInt("MinUnstableFPS", std::max(min, 1));
    _globalPrefs.SetInt("MaxUnstableFPS", std::min(max, DefaultFPS));
}

FPSDestabilizer::Range FPSDestabilizer::UnstableDuration() const
{
    return GetRange("MinUnstableDuration", "MaxUnstableDuration");
}

FPSDestabilizer::Range FPSDestabilizer::StableDuration() const
{
    return GetRange("MinStableDuration", "MaxStableDuration");
}

void FPSDestabilizer::SetUnstableDuration(Range range)
{
    SetRange("MinUnstableDuration", "MaxUnstableDuration", range);
}

void FPSDestabilizer::SetStableDuration(Range range)
{
    SetRange("MinStableDuration", "MaxStableDuration", range);
}

FPSDestabilizer::Range FPSDestabilizer::GetRange(std::string_view minKey, std::string_view maxKey) const
{
    // With its arguments in this order, std::max turns NaN into 0.
    const auto get = [this](std::string_view key) {
        // Keeps a stored duration between zero and an hour: -5 becomes 0 and 7200 becomes 3600.
        return std::min(std::max(Seconds(0), Seconds(_globalPrefs.GetFloat(key))), Seconds(3600));
    };
    return {.Min = get(minKey), .Max = get(maxKey)};
}

void FPSDestabilizer::SetRange(std::string_view minKey, std::string_view maxKey, Range range)
{
    _globalPrefs.SetFloat(minKey, std::max(range.Min, Seconds(0)).count());
    _globalPrefs.SetFloat(maxKey, std::max(range.Max, Seconds(0)).count());
}

} // namespace game
