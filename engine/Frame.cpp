#include "engine/Frame.h"

#include "engine/Time.h"
#include "engine/container/Container.h"
#include "engine/input/Input.h"
#include "engine/scene/Object.h"

#include <array>
#include <vector>

namespace engine {

namespace {

struct State {
    std::array<List<Wait, SourceLink>, 6> Waits;
    std::array<std::vector<void (*)()>, 7> Work;
    Seconds UntilFixedStep{0};
    Frame::Picture Picture = Frame::Picture::Shown;
};

// Never destroyed: static containers may end their waits after it would.
State& Shared()
{
    static auto& state = *new State;
    return state;
}

void RunWaits(Phase phase)
{
    Shared().Waits[static_cast<std::size_t>(phase)].ForEach([](Wait& wait) {
        if (wait.IsOver())
            wait.Resume();
    });
}

void RunWork(FrameStep step)
{
    for (void (*work)() : Shared().Work[static_cast<std::size_t>(step)])
        work();
}

void RunFixedSteps()
{
    Seconds& left = Shared().UntilFixedStep;
    left += Time::Delta();
    while (left >= Time::FixedStep) {
        left -= Time::FixedStep;
        RunWaits(Phase::FixedStep);
    }
}

} // namespace

bool Frame::IsShown()
{
    return Shared().Picture == Picture::Shown;
}

void Frame::Run(Seconds elapsed, Picture picture)
{
    Shared().Picture = picture;
    Time::Advance(elapsed);
    Input::Sample();
    RunWork(FrameStep::Input);
    RunFixedSteps();
    RunWaits(Phase::PreUpdate);

    RunWaits(Phase::Update);
    Container::TickAll();
    RunWork(FrameStep::Components);
    RunWork(FrameStep::Tweens);

    RunWaits(Phase::EndOfUpdate);
    RunWork(FrameStep::Animation);
    RunWork(FrameStep::Effects);
    RunWaits(Phase::LateUpdate);
    RunWork(FrameStep::Layout);
    if (IsShown())
        RunWork(FrameStep::Drawing);
    RunWaits(Phase::EndOfFrame);
    Object::FreeDestroyed();
    Container::FreeAllClosed();
}

bool Frame::Attach(FrameStep step, void (*work)())
{
    Shared().Work[static_cast<std::size_t>(step)].push_back(work);
    return true;
}

void Frame::Add(Wait& wait, Phase phase)
{
    Shared().Waits[static_cast<std::size_t>(phase)].Add(wait);
}

Frames::Frames(int count, Phase phase, const Cancellation& cancellation)
    : PhaseWait(phase, cancellation), _lastFrame(Time::FrameCount() + count)
{
}

bool Frames::IsOver()
{
    return Time::FrameCount() >= _lastFrame;
}

static constexpr int countsSteps = -1;

Delay::Delay(Seconds duration, const Cancellation& cancellation, Phase phase)
    : PhaseWait(phase, cancellation), _duration(duration),
      _firstFrame(phase == Phase::FixedStep ? countsSteps : Time::FrameCount())
{
}

bool Delay::IsOver()
{
    if (Time::FrameCount() == _firstFrame)
        return false;
    _elapsed += _firstFrame == countsSteps ? Time::FixedStep : Time::Delta();
    return _elapsed >= _duration;
}

} // namespace engine
