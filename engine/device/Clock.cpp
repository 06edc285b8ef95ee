/*
 * Reads the system's clocks and moves the virtual one. In SystemClock, one offset, _ahead, shifts
 * both the date and the time since boot.
 */
#include "engine/device/Clock.h"

#include <ctime>

namespace engine {

using namespace std::chrono;

Date SystemClock::Now() const
{
    return floor<Ticks>(system_clock::now()) + _ahead;
}

milliseconds SystemClock::SinceBoot() const
{
    timespec time;
    clock_gettime(CLOCK_BOOTTIME, &time);
    return seconds(time.tv_sec) + duration_cast<milliseconds>(nanoseconds(time.tv_nsec) + _ahead);
}

LocalDate SystemClock::ToLocal(Date date) const
{
    // tm_gmtoff is the offset from UTC that holds at this very date, so daylight saving counts.
    // With 3600, 10:00 becomes 11:00.
    const std::time_t time = floor<seconds>(date).time_since_epoch().count();
    std::tm local{};
    localtime_r(&time, &local);
    return LocalDate(date.time_since_epoch() + seconds(local.tm_gmtoff));
}

milliseconds VirtualClock::SinceBoot() const
{
    // What is left below a millisecond stays in _sinceBoot, so many small steps still add up.
    return floor<milliseconds>(_sinceBoot);
}

LocalDate VirtualClock::ToLocal(Date date) const
{
    return LocalDate(date.time_since_epoch() + _offset);
}

void VirtualClock::Advance(Ticks elapsed)
{
    _now += elapsed;
    _sinceBoot += elapsed;
}

} // namespace engine
