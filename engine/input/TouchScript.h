#pragma once

#include "engine/input/InputQueue.h"

#include <map>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// A player's input as text. Each line says when, what and where:
//
//     # The first match, then a look at the map.
//     120    tap 50%,20%
//     3s     swipe 180,400 240,400
//     +0.5s  swipe 50%,80% 50%,20% in 0.4s
//     +10    tap 270,480 for 1s
//     +10    key Escape
//     +10    type Ratatouille
//
// The moment is a frame, or a time in seconds of 60 frames. With a plus it counts from the end of the line
// above. Places are x,y from the bottom left, in pixels or in parts of the screen. Every line has a finger of
// its own, so two swipes at the same moment are a pinch.
class TouchScript {
public:
    // Returns nothing if a line can't be understood, and logs that line.
    static std::optional<TouchScript> Parse(std::string_view text, std::string_view name);

    // Reports to InputQueue all events up to the given frame that haven't been played yet.
    void Play(int frame, Vec2 screenSize);

    int LastFrame() const { return _events.empty() ? 0 : _events.rbegin()->first; }

private:
    class Reader;

    struct Place {
        Vec2 Pixels{0};
        Vec2 Parts{0};
    };
    struct Event {
        enum class Kind { Press, Move, Release, PressKey, ReleaseKey, Type } What;
        InputQueue::Finger finger = 0;
        Place place{};
        Key key = Key::None;
        std::string Text;
    };

    // The key is the frame. Events of the same frame stay in the order of their lines.
    std::multimap<int, Event> _events;
};

} // namespace engine
