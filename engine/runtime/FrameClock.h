#pragma once

#include "engine/Time.h"

#include <chrono>

namespace engine {

// Cuts time into the frames of the game. They are all equally long, so that the same touches make the same
// game on every device: a slow one shows only the last of several, and a fast screen waits for the next.
class FrameClock {
public:
    enum class Mode {
        RealTime,
        // As fast as they go.
        Virtual
    };

    explicit FrameClock(Mode mode) : _mode(mode) {}

    bool IsVirtual() const { return _mode == Mode::Virtual; }
    // Pictures a second. The game takes the same course at any rate.
    int Rate() const { return _rate; }
    void SetRate(int rate);

    // Waits until the next picture is due. The answer is how many frames lead to it, which may be none.
    int Next();

    // The frames that belong to a picture for which the player has waited so long.
    int CountFrames(Seconds elapsed);

private:
    using Real = std::chrono::steady_clock;

    Seconds Period() const { return Seconds(1.0f / static_cast<float>(_rate)); }

    Mode _mode;
    int _rate = 60;
    Real::time_point _last{};
    Real::time_point _due{};
    // For how long the player has waited for the last pictures, on average.
    Seconds _usual = Time::FrameLength;
    // By how many frames the player's time is ahead of the game, or behind it.
    float _owedFrames = 0;
};

} // namespace engine
