#pragma once

#include "engine/animation/Animation.h"

#include <algorithm>

namespace engine {

// The position in a playing clip.
class Playhead {
public:
    Playhead() = default;
    explicit Playhead(const Animation::Clip& clip, bool isLooping, bool isReversed = false)
        : _clip(&clip), _isLooping(isLooping), _isReversed(isReversed)
    {
    }

    const Animation::Clip& Clip() const { return *_clip; }
    bool IsLooping() const { return _isLooping; }

    // The time in the clip. It runs backwards if the clip is reversed.
    float Position() const { return _isReversed ? _clip->Length - _time : _time; }
    // The time played, all runs included.
    float Elapsed() const { return static_cast<float>(_runs) * _clip->Length + _time; }
    // How often it has reached the end.
    int Completed() const { return _runs + (_hasBegun && _time >= _clip->Length ? 1 : 0); }
    // 1.5 in the middle of the second run.
    float Progress() const
    {
        return _clip->Length > 0 ? static_cast<float>(_runs) + _time / _clip->Length
                                 : static_cast<float>(Completed());
    }
    // Jumps to a time in the clip without raising the events on the way.
    void SetTime(float time)
    {
        _time = std::clamp(time, 0.0f, _clip->Length);
        _hasBegun = _time > 0;
    }

    // Calls `visit` for each event on the way. Returns false as soon as `visit` does, without touching this
    // playhead, which the event may have destroyed.
    template <class Visit> bool Advance(float delta, Visit visit)
    {
        const float length = _clip->Length;
        do {
            if (_isLooping && _time >= length && length > 0) {
                _time = 0;
                _hasBegun = false;
                ++_runs;
            }
            const float from = _hasBegun ? _time : -1;
            _hasBegun = true;
            float to = std::min(_time + delta, length);
            delta -= to - _time;
            // A sum of times may end a hair too early, which must not cost the events at the end.
            if (length - to < 1e-5f)
                to = length;
            _time = to;
            if (!VisitEvents(from, to, visit))
                return false;
        } while (delta > 0 && _isLooping && length > 0 && _time >= length);
        return true;
    }

private:
    template <class Visit> bool VisitEvents(float from, float to, Visit& visit) const
    {
        const std::vector<Animation::Event>& events = _clip->Events;
        const bool isReversed = _isReversed;
        const float length = _clip->Length;
        for (std::size_t i = 0; i < events.size(); ++i) {
            const Animation::Event& event = events[isReversed ? events.size() - 1 - i : i];
            const float time = isReversed ? length - event.Time : event.Time;
            if (time > from && time <= to && !visit(event))
                return false;
        }
        return true;
    }

    const Animation::Clip* _clip = nullptr;
    float _time = 0;
    int _runs = 0;
    bool _isLooping = false;
    bool _isReversed = false;
    bool _hasBegun = false;
};

} // namespace engine
