#include "engine/runtime/FrameClock.h"

#include <algorithm>
#include <thread>

namespace engine {

void FrameClock::SetRate(int rate)
{
    _rate = std::clamp(rate, 1, 240);
}

Seconds FrameClock::Next()
{
    if (_mode == Mode::Virtual)
        return Period();
    // The screen has kept us waiting already where it is as slow as the game. To sleep for less than this
    // would miss its next picture.
    constexpr auto nearly = 1ms;
    const auto period = std::chrono::duration_cast<Real::duration>(Period());
    auto now = Real::now();
    // The beat goes on, however late the last frame was. After a longer stall it begins anew.
    _due = now - _due < period ? _due + period : now;
    if (_due - now > nearly) {
        std::this_thread::sleep_until(_due);
        now = Real::now();
    }
    const Seconds elapsed = _last == Real::time_point() ? Period() : Seconds(now - _last);
    _last = now;
    return Even(elapsed);
}

Seconds FrameClock::Even(Seconds elapsed)
{
    _owed += elapsed;
    const Seconds lateness = elapsed - Period();
    const bool isOnTime = std::max(lateness, -lateness) < Period() / 2;
    const Seconds given = isOnTime ? Period() + (_owed - Period()) / 10 : _owed;
    _owed -= given;
    return given;
}

} // namespace engine
