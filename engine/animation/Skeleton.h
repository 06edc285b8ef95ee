#pragma once

#include "engine/animation/Animated.h"
#include "engine/animation/AnimationEvents.h"
#include "engine/animation/Playhead.h"
#include "engine/animation/Rig.h"

#include <optional>

namespace engine {

class TrackEntry;

// How a skeleton plays a clip.
struct PlayData {
    bool IsLooping = false;
    int Track = 0;
    bool IsReversed = false;
    // How long it takes over from what is seen now. The clip's own time where nothing is said.
    std::optional<Seconds> Mix;
};

// A figure of ordinary parts, sprites on the board or pictures on a canvas, whose clips code plays by name.
// Later tracks lie above earlier ones. It is at rest when all of them have ended.
class Skeleton : public Component, public Animated {
public:
    void Awake() override;
    void OnEnable() override;
    void OnDisable() override;

    // Throws where there is no such clip. What played on the track has ended then, but its entry stays until
    // the next frame, as do those of the other ways to end one. Who keeps an entry longer does it by a
    // handle.
    //     co_await _ladle.Play("stir");
    TrackEntry& Play(std::string_view clip, const PlayData& how = {});
    // Back to the lower tracks or the first pose.
    TrackEntry& PlayEmpty(Seconds mix = 200ms, int track = 0);
    // The pose at a part of the clip, from 0 to 1, where it stays. Nothing happens where there is no such
    // clip.
    void Freeze(std::string_view clip, float at, int track = 0);

    // The pose stays.
    void ClearTracks();
    // Clears the tracks, and all parts are as they were at first.
    void ResetPose();

    // Null where nothing plays.
    TrackEntry* Playing(int track = 0) const;
    // Null where there is none.
    const Animation::Clip* Find(std::string_view clip) const;
    const Animation& animation() const { return _animation; }

    // On top of the parts' own colours.
    const Color& Tint() const { return _tint; }
    void SetTint(const Color& tint);
    Tween TintTo(const Color& tint, Seconds duration, Ease ease = {});
    Tween FadeTo(float alpha, Seconds duration, Ease ease = {});

    // `co_await` goes on when the clip, or any where none is named, raises the event next.
    AnimationEvents::Waiter Raised(const AwaitedEvent& event, std::string_view inClip = {},
                                   const Cancellation& cancellation = Cancellation::None())
    {
        return {_events, event.Name, inClip.empty() ? event.Clip : inClip, cancellation};
    }
    template <class T, class Class> void Subscribe(T* owner, void (Class::*handler)(const AnimationEvent&))
    {
        _events.Subscribe(owner, handler);
    }

private:
    friend class TrackEntry;

    void Move(float delta) override;
    // These answer false where the skeleton isn't there any more.
    bool FinishEnded();
    bool Advance(TrackEntry& entry, float delta);
    // Whether it goes on moving.
    bool Show(float delta);
    TrackEntry& PlayOn(const Playhead& playhead, int track, float mix);
    void End(Owned<TrackEntry>& entry);
    void WakeUp();

    Animation& _animation = field("animation");
    // Loops from the beginning.
    std::string _idle = field("idle", std::string());
    Color _tint = field("tint", White);

    Rig _rig;
    AnimationEvents _events;
    std::vector<Owned<TrackEntry>> _tracks;
    // Who waits for them goes on in the next step.
    std::vector<Owned<TrackEntry>> _ended;
};

// A clip as it plays on a track. Awaiting it ends in the frame in which it has run once, or was replaced or
// cleared.
class TrackEntry : public Referable, public Owner {
public:
    // Empty for the empty one.
    const std::string& Name() const { return _playhead.Clip().Name; }
    Seconds Duration() const { return Seconds(_playhead.Clip().Length); }
    bool IsEmpty() const { return Name().empty(); }
    // Once it has run through; a looping one stays so.
    bool IsComplete() const { return _playhead.Completed() > 0; }
    bool IsLooping() const { return _playhead.IsLooping(); }
    bool IsReversed() const { return _playhead.IsReversed(); }

    Seconds Time() const { return Seconds(_playhead.Elapsed()); }
    void SetTime(Seconds time);
    float TimeScale() const { return _timeScale; }
    void SetTimeScale(float scale);

    // At the end of each run.
    void OnComplete(std::function<void()> action) { _onComplete = std::move(action); }
    // When it was replaced or cleared.
    void OnEnd(std::function<void()> action) { _onEnd = std::move(action); }

    Completion::Awaiter operator co_await() { return {_played, Cancellation::None()}; }
    Completion::Awaiter Or(const Cancellation& cancellation) { return {_played, cancellation}; }

private:
    friend class Skeleton;

    Skeleton* _skeleton = nullptr;
    Playhead _playhead;
    float _timeScale = 1;
    Completion _played;
    std::function<void()> _onComplete, _onEnd;
};

} // namespace engine
