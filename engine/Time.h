#pragma once

#include "engine/Types.h"

namespace engine {

// The clock of the game: it stands still while the scale is 0 and never jumps, however long a frame took.
class Time {
public:
    static int FrameCount();
    // Game time since the start: scaled, as are the delays and tweens that follow it.
    static Seconds Now();
    // Game time since the last frame.
    static Seconds Delta();
    static Seconds UnscaledDelta();
    static Seconds UnscaledNow();

    static float Scale();
    static void SetScale(float scale);

    // The length of each frame of the game, whatever the screen's refresh rate (see FrameClock).
    static constexpr Seconds FrameLength = Seconds(1.0f / 60.0f);
    static constexpr Seconds FixedStep = Seconds(1.0f / 120.0f);
    static constexpr Seconds LongestDelta = 100ms;

private:
    friend class Frame;
    static void Advance(Seconds elapsed);
};

} // namespace engine
