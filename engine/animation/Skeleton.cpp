/*
 * Plays clips on numbered tracks and shows their combined pose through the rig. A new clip moves
 * the track's old entry to _ended. Each step first resumes the tasks that await ended entries,
 * then advances the playing ones and finally shows the pose. Events, completion actions and
 * resumed tasks may replace entries or destroy the skeleton in the middle of a step, so handles
 * are checked after each of them. A skeleton at rest stops moving until WakeUp().
 */
#include "engine/animation/Skeleton.h"

#include "engine/tasks/Completion.h"

#include <algorithm>
#include <stdexcept>

namespace engine {

REGISTER_COMPONENT(Skeleton);

static const Property tint = property<&Skeleton::Tint, &Skeleton::SetTint>("tint");
static const Property alpha =
    property<[](const Skeleton& it) { return it.Tint().A; },
             [](Skeleton& it, float value) { it.SetTint(it.Tint().WithAlpha(value)); }>("alpha");

void Skeleton::OnDestroy()
{
    if (object().container().IsClosed())
        return;
    // Waits are moved to a completion outside the skeleton, as their own lists are destroyed with
    // it.
    for (const auto* const entries : {&_tracks, &_ended})
        for (const Owned<TrackEntry>& entry : *entries)
            if (entry != nullptr)
                entry->HandOver(NextStep());
    _events.HandOver(NextStep());
}

void Skeleton::Awake()
{
    // Both calls read the parts' first values, so they must come before the tint is written, or it
    // would be multiplied in twice.
    _rig.Bind(_animation, *this);
    _rig.CollectTinted(object(), this);
    if (_tint != White)
        _rig.SetTint(_tint);
    if (!_idle.empty())
        Play(_idle, {.IsLooping = true});
}

void Skeleton::OnEnable()
{
    StartMoving();
}

void Skeleton::OnDisable()
{
    StopMoving();
}

void Skeleton::WakeUp()
{
    if (IsEnabledInTree())
        StartMoving();
}

const Animation::Clip* Skeleton::Find(std::string_view clip) const
{
    const int index = _animation.FindClip(clip);
    return index < 0 ? nullptr : &_animation.Clips()[static_cast<std::size_t>(index)];
}

TrackEntry* Skeleton::Playing(int track) const
{
    // A negative track turns into a huge index and so gives null.
    const auto index = static_cast<std::size_t>(track);
    return index < _tracks.size() ? _tracks[index].get() : nullptr;
}

TrackEntry& Skeleton::Play(std::string_view name, const PlayData& how)
{
    const Animation::Clip* clip = Find(name);
    if (clip == nullptr)
        throw std::logic_error("'" + _animation.Name() + "' has no clip '" + std::string(name) + "'.");
    return PlayOn(Playhead(*clip, how.IsLooping, how.IsReversed), how.Track,
                  how.Mix.value_or(Seconds(clip->Mix)).count());
}

TrackEntry& Skeleton::PlayEmpty(Seconds mix, int track)
{
    // It lays nothing, so parts that no other track sets blend back to their first values. Unlike
    // a cleared track it still counts in Show(), which keeps the rig working.
    static const Animation::Clip empty;
    return PlayOn(Playhead(empty, false), track, mix.count());
}

void Skeleton::Freeze(std::string_view clip, float at, int track)
{
    if (Find(clip) == nullptr)
        return;
    TrackEntry& entry = Play(clip, {.Track = track, .Mix = Seconds(0)});
    // At scale 0 Advance() returns at once, so no time passes and no events are raised. Half of a
    // clip of 0.4 s stays at 0.2 s.
    entry.SetTimeScale(0);
    entry.SetTime(entry.Duration() * at);
}

TrackEntry& Skeleton::PlayOn(const Playhead& playhead, int track, float mix)
{
    const auto index = static_cast<std::size_t>(track);
    while (_tracks.size() <= index)
        _tracks.emplace_back(nullptr, Container::Deleter{});
    End(_tracks[index]);

    _tracks[index] = object().container().CreateOwned<TrackEntry>();
    TrackEntry& entry = *_tracks[index];
    entry._skeleton = this;
    entry._playhead = playhead;
    // The rig has a single mix for all tracks, so a clip on any track restarts the blend from the
    // present pose, and a mix of 0 ends a running one.
    _rig.StartMix(mix);
    WakeUp();
    return entry;
}

void Skeleton::End(Owned<TrackEntry>& entry)
{
    if (entry == nullptr)
        return;
    // The entry is kept until the next step, because Advance() may be running its callback right
    // now.
    _ended.push_back(std::move(entry));
    WakeUp();
}

void Skeleton::ClearTracks()
{
    for (Owned<TrackEntry>& entry : _tracks)
        End(entry);
}

void Skeleton::ResetPose()
{
    // With all tracks empty Show() returns early and can't overwrite the restored pose.
    ClearTracks();
    _rig.Restore();
}

void Skeleton::SetTint(const Color& color)
{
    _tint = color;
    _rig.SetTint(color);
}

Tween Skeleton::FadeTo(float to, Seconds duration, Ease ease)
{
    return Tween::To(this, alpha, Vec4(to, 0, 0, 0), duration, ease);
}

void Skeleton::Move(float delta)
{
    Container& container = object().container();
    if (container.IsClosed())
        return;
    const Container::Running running(&container);
    if (!FinishEnded())
        return;
    // Callbacks may play on a new track and make the vector grow, which would invalidate
    // iterators.
    for (std::size_t i = 0; i < _tracks.size(); ++i)
        if (_tracks[i] != nullptr && !Advance(*_tracks[i], delta))
            return;
    // Entries that ended during this step need one more step to resume their tasks.
    if (!Show(delta) && _ended.empty())
        StopMoving();
}

bool Skeleton::FinishEnded()
{
    if (_ended.empty())
        return true;
    const Handle<Component> self = this;
    // Resumed tasks may end further entries. These go into the emptied member, not into the vector
    // that the loop walks through.
    std::vector<Owned<TrackEntry>> ended = std::exchange(_ended, {});
    for (const Owned<TrackEntry>& entry : ended)
        entry->FinishWaits();
    if (!self)
        return false;
    ended.clear();
    // Keep the vector's memory for the next entries.
    if (_ended.empty())
        _ended.swap(ended);
    return true;
}

bool Skeleton::Advance(TrackEntry& entry, float delta)
{
    if (entry._timeScale == 0)
        return true;
    const Handle<Component> self = this;
    const Handle<TrackEntry> playing = entry;
    // A replaced entry is still alive in _ended, so its handle alone doesn't tell whether it is on
    // a track.
    const auto isPlaying = [&] {
        return self && playing &&
               std::ranges::find(_tracks, &entry, &Owned<TrackEntry>::get) != _tracks.end();
    };

    const int completed = entry._playhead.Completed();
    entry._playhead.Advance(delta * entry._timeScale, [&](const Animation::Event& event) {
        if (event.Method >= 0)
            _rig.CallMethod(event.Method);
        else
            _events.Raise({.Name = event.Name, .Text = event.Text, .Clip = entry.Name()});
        return isPlaying();
    });
    // A replaced entry's tasks resume through FinishEnded() instead.
    if (!isPlaying() || entry._playhead.Completed() == completed)
        return static_cast<bool>(self);
    if (entry._onComplete)
        entry._onComplete();
    if (playing)
        entry.FinishWaits();
    return static_cast<bool>(self);
}

bool Skeleton::Show(float delta)
{
    // After ClearTracks() the parts keep their pose.
    if (std::ranges::all_of(_tracks, [](const auto& entry) { return entry == nullptr; }))
        return false;
    bool isMoving = false;
    _rig.Begin(delta);
    for (const Owned<TrackEntry>& entry : _tracks)
        if (entry != nullptr) {
            _rig.Lay(entry->_playhead.Clip(), entry->_playhead.Position());
            isMoving = isMoving || (entry->_timeScale != 0 && (entry->IsLooping() || !entry->IsComplete()));
        }
    _rig.Show();
    return isMoving || _rig.IsMixing();
}

void TrackEntry::HandOver(Completion& moment)
{
    while (!_waits.IsEmpty())
        moment.Add(_waits.First());
}

// The tasks that go on may destroy this entry.
void TrackEntry::FinishWaits()
{
    // Set first, so that whoever awaits the entry again from a resumed task doesn't wait. The
    // completion is local, so nothing here touches the entry after its tasks ran.
    _wasPlayed = true;
    Completion now;
    HandOver(now);
    now.Complete();
}

void TrackEntry::SetTime(Seconds time)
{
    _playhead.SetTime(time.count());
    _skeleton->WakeUp();
}

void TrackEntry::SetTimeScale(float scale)
{
    // Negative scales become 0, which holds the clip. Only PlayData::IsReversed plays it
    // backwards.
    _timeScale = std::max(scale, 0.0f);
    _skeleton->WakeUp();
}

} // namespace engine
