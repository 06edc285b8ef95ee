#include "engine/Time.h"

#include <algorithm>

namespace engine {

namespace {

int frameCount = 0;
float scale = 1;
Seconds delta{0};
Seconds unscaledDelta{0};
// Summed up in double precision: after hours of play a float would lose whole frames.
double now = 0;
double unscaledNow = 0;

} // namespace

int Time::FrameCount()
{
    return frameCount;
}

Seconds Time::Now()
{
    return Seconds(static_cast<float>(now));
}

Seconds Time::Delta()
{
    return delta;
}

Seconds Time::UnscaledDelta()
{
    return unscaledDelta;
}

Seconds Time::UnscaledNow()
{
    return Seconds(static_cast<float>(unscaledNow));
}

float Time::Scale()
{
    return scale;
}

void Time::SetScale(float newScale)
{
    scale = std::max(newScale, 0.0f);
}

void Time::Advance(Seconds elapsed)
{
    ++frameCount;
    unscaledDelta = std::clamp(elapsed, Seconds(0), LongestDelta);
    delta = unscaledDelta * scale;
    now += delta.count();
    unscaledNow += unscaledDelta.count();
}

} // namespace engine
