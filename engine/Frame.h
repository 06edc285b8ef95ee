#pragma once

#include "engine/Types.h"
#include "engine/tasks/Completion.h"

#include <exception>
#include <utility>

namespace engine {

// The moments of a frame in which tasks go on, in their order. FixedStep comes once for each 1/120 s of game
// time, so several times in a frame or not at all.
enum class Phase { FixedStep, PreUpdate, Update, EndOfUpdate, LateUpdate, EndOfFrame };

// A frame of the main loop. Game code only needs the waits below.
class Frame {
public:
    // A frame that is LeftOut does everything except drawing, so that a slow device catches up.
    enum class Picture { Shown, LeftOut };

    // Runs a whole frame; its body lists all that happens, in order. The elapsed time is real time since the
    // last frame.
    static void Run(Seconds elapsed, Picture picture = Picture::Shown);
    static bool IsShown();

    static void Add(Wait& wait, Phase phase);
};

// Base of the waits for a phase of a frame.
class PhaseWait : public Wait {
public:
    PhaseWait(Phase phase, const Cancellation& cancellation) : Wait(cancellation), _phase(phase) {}

    bool await_ready() const { return IsCancelled(); }
    void await_resume() const {}

protected:
    ~PhaseWait() = default;

    bool IsInSteps() const { return _phase == Phase::FixedStep; }

private:
    void Begin() override { Frame::Add(*this, _phase); }

    Phase _phase;
};

// Waits for a phase of a later frame: `co_await NextFrame();`, `co_await Frames(3, Phase::LateUpdate);`
class [[nodiscard]] Frames final : public PhaseWait {
public:
    explicit Frames(int count, Phase phase = Phase::Update,
                    const Cancellation& cancellation = Cancellation::None());
    bool IsOver() override;

private:
    int _lastFrame;
};

inline Frames NextFrame(Phase phase = Phase::Update, const Cancellation& cancellation = Cancellation::None())
{
    return Frames(1, phase, cancellation);
}

// Waits for the next fixed step, which may still come in this frame.
class [[nodiscard]] NextFixedStep final : public PhaseWait {
public:
    explicit NextFixedStep(const Cancellation& cancellation = Cancellation::None())
        : PhaseWait(Phase::FixedStep, cancellation)
    {
    }
};

// Waits for some game time: `co_await Delay(0.5s);`. The frame in which the wait begins doesn't count, unless
// the wait is for fixed steps, and a delay of 0 s is still a wait.
class [[nodiscard]] Delay final : public PhaseWait {
public:
    explicit Delay(Seconds duration, const Cancellation& cancellation = Cancellation::None(),
                   Phase phase = Phase::Update);
    bool IsOver() override;

private:
    Seconds _duration;
    Seconds _elapsed{0};
    int _firstFrame;
};

// Waits for a condition: `co_await Until([this] { return _isReady; });`. If the condition holds already, the
// task goes straight on; else the condition is tested once a frame. What the condition throws, the wait
// throws in the task.
template <class Condition> class [[nodiscard]] Until final : public PhaseWait {
public:
    explicit Until(Condition condition, Phase phase = Phase::Update,
                   const Cancellation& cancellation = Cancellation::None())
        : PhaseWait(phase, cancellation), _condition(std::move(condition))
    {
    }

    bool await_ready() { return PhaseWait::await_ready() || _condition(); }
    void await_resume() const
    {
        if (_error != nullptr)
            std::rethrow_exception(_error);
    }
    bool IsOver() override
    {
        try {
            return _condition();
        } catch (...) {
            _error = std::current_exception();
            return true;
        }
    }

private:
    Condition _condition;
    std::exception_ptr _error;
};

} // namespace engine
