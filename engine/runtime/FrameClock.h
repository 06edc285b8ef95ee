#pragma once

#include "engine/Time.h"

#include <chrono>

namespace engine {

// Decides how many frames of the game run before each picture. All frames are equally long, so that the same
// touches give the same game on every device: a slow device shows only the last of several frames, a fast
// screen waits for the next one.
class FrameClock {
public:
    enum class Mode {
        RealTime,
        // Frames run without waiting.
        Virtual
    };

    explicit FrameClock(Mode mode) : _mode(mode) {}

    bool IsVirtual() const { return _mode == Mode::Virtual; }
    // Pictures a second. The game takes the same course at any rate.
    int Rate() const { return _rate; }
    void SetRate(int rate);

    // Waits until the next picture is due. Returns how many frames of the game to run for it, which may be 0.
    int Next();

    // How many frames of the game to run when this time has passed since the last picture.
    int CountFrames(Seconds elapsed);

private:
    using Real = std::chrono::steady_clock;

    Seconds Period() const { return Seconds(1.0f / static_cast<float>(_rate)); }

    Mode _mode;
    int _rate = 60;
    Real::time_point _last{};
    Real::time_point _due{};
    // The average time between the last pictures.
    Seconds _usual = Time::FrameLength;
    // How many frames the player's time is ahead of the game. Can be negative.
    float _owedFrames = 0;
};

} // namespace engine
