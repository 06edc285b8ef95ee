#include "engine/runtime/FrameClock.h"

#include <algorithm>
#include <cmath>
#include <thread>

namespace engine {

void FrameClock::SetRate(int rate)
{
    _rate = std::clamp(rate, 1, 240);
}

int FrameClock::Next()
{
    if (_mode == Mode::Virtual)
        return CountFrames(Period());
    // If the screen is as slow as the game, showing the last picture has waited already. A sleep shorter than
    // this could miss the screen's next refresh.
    constexpr auto nearly = 1ms;
    const auto period = std::chrono::duration_cast<Real::duration>(Period());
    auto now = Real::now();
    // Pictures stay due at regular times, even if the last one was late. After a stall of a whole period, the
    // times begin anew.
    _due = now - _due < period ? _due + period : now;
    if (_due - now > nearly) {
        std::this_thread::sleep_until(_due);
        now = Real::now();
    }
    const Seconds elapsed = _last == Real::time_point() ? Time::FrameLength : Seconds(now - _last);
    _last = now;
    return CountFrames(elapsed);
}

int FrameClock::CountFrames(Seconds elapsed)
{
    elapsed = std::min(elapsed, Time::LongestDelta);
    // After a single long wait, as for a scene, the game goes on almost where it stood: what has begun
    // meanwhile would be over before it is seen. Only a device that is often slow has to keep up.
    const float frames = std::min(elapsed, 2 * std::max(_usual, Time::FrameLength)) / Time::FrameLength;
    _usual += (elapsed - _usual) / 4;

    // Screens and schedulers are a little early or late each time, which would show as trembling. Only a
    // whole frame of difference counts.
    _owedFrames += frames;
    int count = static_cast<int>(std::lround(frames));
    if (_owedFrames - static_cast<float>(count) >= 1)
        ++count;
    else if (_owedFrames - static_cast<float>(count) <= -1)
        --count;
    _owedFrames -= static_cast<float>(count);
    return count;
}

} // namespace engine
