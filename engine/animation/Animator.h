#pragma once

#include "engine/animation/Animated.h"
#include "engine/animation/AnimationEvents.h"
#include "engine/animation/Playhead.h"
#include "engine/animation/Rig.h"

namespace engine {

// Plays the clips of an animation on the parts of its object, and goes from one to the next by the
// animation's transitions. It keeps its state while it is disabled or its object inactive.
class Animator : public Component, public Animated {
public:
    void Awake() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override;

    // The trigger stays set until a transition uses it.
    void SetTrigger(std::string_view name) { Set(name, 1); }
    // Sets any parameter. Flags are 0 or 1.
    void Set(std::string_view name, float value);
    float Get(std::string_view name) const;

    // The clip that plays, and how often it has run: 1.5 is the middle of the second time.
    std::string_view State() const { return _playhead.Clip().Name; }
    float Progress() const { return _playhead.Progress(); }
    const Animation& animation() const { return _animation; }
    // Switches to the clip immediately, without a transition.
    void Play(std::string_view clip, Seconds mix = Seconds(0));
    // Starts again with the first clip, the parameters' defaults and the parts' first values.
    void Rebind();

    // `co_await _animator.Raised(_exploded);` goes on when a clip raises the event next. Where it may come
    // before anybody waits, let the clip call a method that completes a Completion.
    AnimationEvents::Waiter Raised(const AwaitedEvent& event,
                                   const Cancellation& cancellation = Cancellation::None())
    {
        return {_events, event.Name, event.Clip, cancellation};
    }
    template <class Owner, class Class>
    void Subscribe(Owner* owner, void (Class::*handler)(const AnimationEvent&))
    {
        _events.Subscribe(owner, handler);
    }

private:
    void Move(float delta) override;
    // False if an event's handler has destroyed this animator.
    bool Advance(float delta);
    void Begin();
    void Enter(int clip, float mix);
    // The first transition that is due within the time, or null. Shortens `within` to the moment when it is
    // due.
    const Animation::Transition* FindTransition(float& within) const;
    bool Fits(const Animation::Transition& transition) const;
    void WakeUp();

    Animation& _animation = field("animation");
    float _speed = field("speed", 1.0f);

    Rig _rig;
    AnimationEvents _events;
    std::vector<float> _parameters;
    Playhead _playhead;
    int _state = 0;
    // Counts the clips that have begun, to notice when an event's handler begins another one.
    unsigned _entered = 0;
};

} // namespace engine
