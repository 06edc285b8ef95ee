#pragma once

#include "engine/Types.h"

#include <chrono>

namespace engine {

// How fast the frames come, and how much time each of them means for the game.
class FrameClock {
public:
    enum class Mode {
        RealTime,
        // As fast as they go, each as long as it should be.
        Virtual
    };

    explicit FrameClock(Mode mode) : _mode(mode) {}

    bool IsVirtual() const { return _mode == Mode::Virtual; }
    // Frames a second.
    int Rate() const { return _rate; }
    void SetRate(int rate);

    // Waits until the next frame is due. The answer is the time since the last one.
    Seconds Next();

    // The time that a frame gets. Screens and schedulers are a little early or late each time, which would
    // show as trembling: frames that come about on time are spaced evenly, and make up for the difference bit
    // by bit.
    Seconds Even(Seconds elapsed);

private:
    using Real = std::chrono::steady_clock;

    Seconds Period() const { return Seconds(1.0f / static_cast<float>(_rate)); }

    Mode _mode;
    int _rate = 60;
    Real::time_point _last{};
    Real::time_point _due{};
    // Time that has passed and that no frame got yet.
    Seconds _owed{0};
};

} // namespace engine
