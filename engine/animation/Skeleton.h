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
    // How long the clip blends in. By default the clip's own "mix".
    std::optional<Seconds> Mix;
};

// A figure of ordinary parts, sprites in the world or pictures on a canvas, whose clips code plays by name.
// Later tracks lie above earlier ones. It is at rest when all of them have ended.
class Skeleton : public Component, public Animated {
public:
    void Awake() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override;

    // Replaces the clip on the track. Throws if there is no such clip. A replaced or cleared entry is
    // destroyed in the next frame, so keep entries only as Handle<TrackEntry>.
    //     co_await _ladle.Play("stir");
    TrackEntry& Play(std::string_view clip, const PlayData& how = {});
    // Blends the track out, so that the lower tracks or the first pose show.
    TrackEntry& PlayEmpty(Seconds mix = 200ms, int track = 0);
    // Shows a still pose of the clip, from 0 for its start to 1 for its end. Does nothing if there is no such
    // clip.
    void Freeze(std::string_view clip, float at, int track = 0);

    // Ends the clips of all tracks. The parts keep their pose.
    void ClearTracks();
    // Clears the tracks and puts all parts back to their first values.
    void ResetPose();

    // Null where nothing plays.
    TrackEntry* Playing(int track = 0) const;
    // Null where there is none.
    const Animation::Clip* Find(std::string_view clip) const;
    const Animation& animation() const { return _animation; }

    // Multiplies the parts' own tints.
    const Color& Tint() const { return _tint; }
    void SetTint(const Color& tint);
    Tween FadeTo(float alpha, Seconds duration, Ease ease = {});

    // `co_await` resumes when the clip, or any clip if none is named, raises the event next.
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
    // These return false if a callback has destroyed the skeleton.
    bool FinishEnded();
    bool Advance(TrackEntry& entry, float delta);
    // Returns whether the skeleton is still moving.
    bool Show(float delta);
    TrackEntry& PlayOn(const Playhead& playhead, int track, float mix);
    void End(Owned<TrackEntry>& entry);
    void WakeUp();

    Animation& _animation = field("animation");
    // The clip that loops from the start, or empty.
    std::string _idle = field("idle", std::string());
    Color _tint = field("tint", White);

    Rig _rig;
    AnimationEvents _events;
    std::vector<Owned<TrackEntry>> _tracks;
    // Replaced and cleared entries. Tasks that await them resume in the next step.
    std::vector<Owned<TrackEntry>> _ended;
};

// A clip as it plays on a track. Awaiting it ends in the frame in which it has run once, or was replaced or
// cleared, and also when the skeleton is destroyed, unless its whole container closes.
class TrackEntry : public Referable, public Owner {
public:
    // The name of the clip. Empty after PlayEmpty().
    const std::string& Name() const { return _playhead.Clip().Name; }
    Seconds Duration() const { return Seconds(_playhead.Clip().Length); }
    bool IsEmpty() const { return Name().empty(); }
    // Whether the clip has run through at least once.
    bool IsComplete() const { return _playhead.Completed() > 0; }
    bool IsLooping() const { return _playhead.IsLooping(); }

    Seconds Time() const { return Seconds(_playhead.Elapsed()); }
    void SetTime(Seconds time);
    void SetTimeScale(float scale);

    // The action is called at the end of each run.
    void OnComplete(std::function<void()> action) { _onComplete = std::move(action); }

    class Awaiter : public Wait {
    public:
        Awaiter(TrackEntry& entry, const Cancellation& cancellation) : Wait(cancellation), _entry(entry) {}
        bool await_ready() const { return _entry._wasPlayed || IsCancelled(); }
        void await_resume() const {}

    private:
        void Begin() override { _entry._waits.Add(*this); }

        TrackEntry& _entry;
    };
    Awaiter operator co_await() { return {*this, Cancellation::None()}; }
    Awaiter Or(const Cancellation& cancellation) { return {*this, cancellation}; }

private:
    friend class Skeleton;

    // Lets the awaiting tasks go on when `moment` completes.
    void HandOver(Completion& moment);
    void FinishWaits();

    Skeleton* _skeleton = nullptr;
    Playhead _playhead;
    float _timeScale = 1;
    List<Wait, SourceLink> _waits;
    bool _wasPlayed = false;
    std::function<void()> _onComplete;
};

} // namespace engine
