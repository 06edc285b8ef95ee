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

    // It stays set until a transition uses it.
    void SetTrigger(std::string_view name) { Set(name, 1); }
    void ResetTrigger(std::string_view name) { Set(name, 0); }
    // Flags are 0 and 1.
    void Set(std::string_view name, float value);
    float Get(std::string_view name) const;

    // The clip that plays, and how often it has run: 1.5 is the middle of the second time.
    std::string_view State() const { return _playhead.Clip().Name; }
    float Progress() const { return _playhead.Progress(); }
    const Animation& animation() const { return _animation; }
    // Whatever the transitions say.
    void Play(std::string_view clip, Seconds mix = Seconds(0));
    // The first clip, the parameters' defaults, and all parts as they were at first.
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
    // False where it isn't there any more.
    bool Advance(float delta);
    void Begin();
    void Enter(int clip, float mix);
    // The next one to come within the time, which is cut to when it does.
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
    // Grows with every clip that begins.
    unsigned _entered = 0;
};

} // namespace engine
