/*
 * Plays clips step by step. Each step looks for the transition that is due first, runs the
 * playhead up to that moment, raises the events on the way and enters the next clip with the time
 * that is left, then shows the pose on the rig. Awake has to run before the other methods, because
 * it sizes the parameters and gives the playhead its first clip. Handlers called in the middle of
 * a step may start another clip or destroy the animator, so the step checks for both.
 */
#include "engine/animation/Animator.h"

#include "engine/Log.h"

#include <algorithm>
#include <limits>

namespace engine {

REGISTER_COMPONENT(Animator);

void Animator::OnDestroy()
{
    if (!object().container().IsClosed())
        _events.HandOver(NextStep());
}

void Animator::Awake()
{
    _rig.Bind(_animation, *this);
    _parameters.resize(_animation.Parameters().size());
    Begin();
}

void Animator::OnEnable()
{
    StartMoving();
}

void Animator::OnDisable()
{
    StopMoving();
}

void Animator::WakeUp()
{
    // While disabled, a change is just stored; OnEnable starts the movement later.
    if (IsEnabledInTree())
        StartMoving();
}

void Animator::Set(std::string_view name, float value)
{
    const int parameter = _animation.FindParameter(name);
    if (parameter < 0)
        return Log::E("Animator", "'{}' has no parameter '{}'.", _animation.Name(), name);
    _parameters[static_cast<std::size_t>(parameter)] = value;
    WakeUp();
}

float Animator::Get(std::string_view name) const
{
    const int parameter = _animation.FindParameter(name);
    return parameter < 0 ? 0 : _parameters[static_cast<std::size_t>(parameter)];
}

void Animator::Play(std::string_view clip, Seconds mix)
{
    const int index = _animation.FindClip(clip);
    if (index < 0)
        return Log::E("Animator", "'{}' has no clip '{}'.", _animation.Name(), clip);
    Enter(index, mix.count());
}

void Animator::Rebind()
{
    _rig.Restore();
    Begin();
}

void Animator::Begin()
{
    // Writes over the existing elements without growing the vector, so Awake has to resize it
    // first.
    std::ranges::transform(_animation.Parameters(), _parameters.begin(), &Animation::Parameter::Default);
    Enter(0, 0);
}

void Animator::Enter(int clip, float mix)
{
    _state = clip;
    // A count shows even that the same clip has begun again, which `_state` would not.
    ++_entered;
    const Animation::Clip& entered = _animation.Clips()[static_cast<std::size_t>(clip)];
    _playhead = Playhead(entered, entered.IsLooping);
    _rig.StartMix(mix);
    WakeUp();
}

void Animator::Move(float delta)
{
    Container& container = object().container();
    if (container.IsClosed())
        return;
    const Container::Running running(&container);

    float left = delta * _speed;
    // Clips without length may lead to each other in a circle.
    for (int i = 0; i < 8; ++i) {
        // FindTransition shortens this to the moment of the transition. With 0.1 s left at 0.35 s
        // of a clip of 0.4 s that ends in a transition, 0.05 s play here and the next clip gets
        // the other 0.05 s.
        float within = left;
        const Animation::Transition* next = FindTransition(within);
        const unsigned entered = _entered;
        if (!Advance(within))
            return;
        left -= within;
        // A clip started by an event replaces the transition.
        if (_entered != entered)
            continue;
        if (next == nullptr)
            break;
        // Triggers are used up here, when the transition is really taken. One that an event's clip
        // has replaced leaves them set.
        for (const Animation::Condition& condition : next->When)
            if (_animation.Parameters()[condition.ParameterIndex].IsTrigger)
                _parameters[condition.ParameterIndex] = 0;
        Enter(next->To, next->Mix);
    }

    _rig.Begin(delta);
    _rig.Lay(_playhead.Clip(), _playhead.Position());
    _rig.Show();

    // With endless time, a transition that is merely waiting for its moment counts too and keeps
    // the animator moving. Otherwise nothing can change until Set or Play wakes it.
    float ever = std::numeric_limits<float>::infinity();
    if (!_playhead.IsLooping() && _playhead.Completed() > 0 && !_rig.IsMixing() && !FindTransition(ever))
        StopMoving();
}

bool Animator::Advance(float delta)
{
    const Handle<Component> self = this;
    const unsigned entered = _entered;
    // Taken before the events, since a handler may replace the playhead while the event still
    // belongs to this clip.
    const std::string_view clip = State();
    return _playhead.Advance(delta, [&](const Animation::Event& event) {
        if (event.Method >= 0)
            _rig.CallMethod(event.Method);
        else
            _events.Raise({.Name = event.Name, .Text = event.Text, .Clip = clip});
        // `self` has to be tested first, as `_entered` is gone with the animator. False skips the
        // old clip's remaining events; the `|| self` below turns it back into true if the animator
        // is still there.
        return self && _entered == entered;
    }) || self;
}

bool Animator::Fits(const Animation::Transition& transition) const
{
    const bool isFromHere = std::ranges::find(transition.From, _state) != transition.From.end();
    if (!transition.From.empty() && !isFromHere)
        return false;
    bool usesTrigger = false;
    for (const Animation::Condition& condition : transition.When) {
        if (!condition.Holds(_parameters[condition.ParameterIndex]))
            return false;
        usesTrigger = usesTrigger || _animation.Parameters()[condition.ParameterIndex].IsTrigger;
    }
    // Without "from", only a trigger restarts the playing clip: a flag would do it in every frame.
    return transition.To != _state || isFromHere || usesTrigger;
}

const Animation::Transition* Animator::FindTransition(float& within) const
{
    const Animation::Transition* next = nullptr;
    for (const Animation::Transition& transition : _animation.Transitions()) {
        if (!Fits(transition))
            continue;
        const float runs = transition.After.value_or(0);
        // `After` counts runs: 1.5 in a looping clip of 0.2 s is due at 0.3 s. A clip that doesn't
        // loop never plays past its length, so more than 1 would never come due.
        const float end = (_playhead.IsLooping() ? runs : std::min(runs, 1.0f)) * _playhead.Clip().Length;
        const float wait = std::max(end - _playhead.Elapsed(), 0.0f);
        // The first one may be due exactly at the end of the time. Later ones have to be earlier
        // than it, so the order in the animation decides between equals.
        if (next == nullptr ? wait <= within : wait < within) {
            next = &transition;
            within = wait;
        }
    }
    return next;
}

} // namespace engine
