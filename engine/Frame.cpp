/*
 * Runs a frame as a fixed sequence in which the engine's own steps alternate with the waits of
 * tasks. Frame::Add() files a wait under its phase, and when Run() reaches that phase, it resumes
 * those whose IsOver() holds. The others stay listed and are asked again next time.
 */
#include "engine/Frame.h"

#include "engine/Time.h"
#include "engine/animation/Animated.h"
#include "engine/container/Container.h"
#include "engine/graphics/Particles.h"
#include "engine/graphics/Screen.h"
#include "engine/graphics/TrailRenderer.h"
#include "engine/input/Input.h"
#include "engine/scene/Component.h"
#include "engine/scene/Object.h"
#include "engine/tweens/TweenRunner.h"
#include "engine/ui/Canvas.h"

#include <array>

namespace engine {

namespace {

struct FrameState {
    // Indexed by Phase, so the size has to match its enumerators.
    std::array<List<Wait, SourceLink>, 6> Waits;
    Seconds UntilFixedStep{0};
    Frame::Picture Picture = Frame::Picture::Shown;
};

// Never destroyed: static containers may end their waits after it would.
FrameState& Current()
{
    static auto& state = *new FrameState;
    return state;
}

void RunWaits(Phase phase)
{
    // A wait added meanwhile to this phase is first asked on the phase's next run.
    Current().Waits[static_cast<std::size_t>(phase)].ForEach([](Wait& wait) {
        if (wait.IsOver())
            wait.Resume();
    });
}

void RunFixedSteps()
{
    Seconds& left = Current().UntilFixedStep;
    left += Time::Delta();
    // The remainder carries over: with steps of 1/120 s, a first frame of 20 ms runs two and keeps
    // about 3.3 ms.
    while (left >= Time::FixedStep) {
        left -= Time::FixedStep;
        RunWaits(Phase::FixedStep);
    }
}

} // namespace

bool Frame::IsShown()
{
    return Current().Picture == Picture::Shown;
}

void Frame::Run(Seconds elapsed, Picture picture)
{
    Current().Picture = picture;
    Time::Advance(elapsed);
    Input::Sample();
    Screen::FollowWindow();
    RunFixedSteps();
    RunWaits(Phase::PreUpdate);

    RunWaits(Phase::Update);
    Container::TickAll();
    Component::StartAndTick();
    TweenRunner::Get().Step();

    RunWaits(Phase::EndOfUpdate);
    Animated::MoveAll();
    Particles::AdvanceAll();
    TrailRenderer::AdvanceAll();
    RunWaits(Phase::LateUpdate);
    Canvas::Prepare();
    if (IsShown())
        Screen::DrawFrame();
    RunWaits(Phase::EndOfFrame);
    // Freeing comes last, after the frame's final waits have run.
    Object::FreeDestroyed();
    Container::FreeAllClosed();
}

void Frame::Add(Wait& wait, Phase phase)
{
    Current().Waits[static_cast<std::size_t>(phase)].Add(wait);
}

Frames::Frames(int count, Phase phase, const Cancellation& cancellation)
    : PhaseWait(phase, cancellation), _lastFrame(Time::FrameCount() + count)
{
}

bool Frames::IsOver()
{
    // With a count of 1, a wait begun in frame 10 is over from frame 11.
    return Time::FrameCount() >= _lastFrame;
}

Delay::Delay(Seconds duration, const Cancellation& cancellation, Phase phase)
    : PhaseWait(phase, cancellation), _duration(duration), _firstFrame(Time::FrameCount())
{
}

bool Delay::IsOver()
{
    // This frame's delta covers time before the wait began, so it isn't counted.
    if (!IsInSteps() && Time::FrameCount() == _firstFrame)
        return false;
    // Each call adds time, so asking twice in one phase run would shorten the delay.
    _elapsed += IsInSteps() ? Time::FixedStep : Time::Delta();
    return _elapsed >= _duration;
}

} // namespace engine
