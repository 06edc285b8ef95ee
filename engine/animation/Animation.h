#pragma once

#include "engine/Types.h"
#include "engine/animation/Property.h"
#include "engine/assets/AssetType.h"
#include "engine/tweens/Ease.h"

#include <nlohmann/json_fwd.hpp>

#include <optional>
#include <span>
#include <string>
#include <vector>

namespace engine {

// How the parts of an object move: clips, and for an Animator how one leads to the next. In content:
//
//     {
//         "clips": {
//             "idle": {"loop": true, "tracks": {"body:scale": [[0, 1], [1, [1.02, 0.98]], [2, 1]]}},
//             "pop": {
//                 "tracks": {
//                     "body:rotation+": [[0, 0], [0.1, 20, "OutQuad"], [0.3, -20]],
//                     "body:tint": [[0, "#FFFFFF"], [0.3, "#FF4000"]],
//                     "halves:active": [[0, false], [0.3, true]]
//                 },
//                 "events": [[0.3, "explode"], [0.3, "sound", "sfx_pop"], [0.3, "..:OnExplode"]]
//             }
//         },
//         "parameters": {"Pop": "trigger", "IsFull": false, "Health": 3, "Mood": 0.5},
//         "transitions": [
//             {"to": "pop", "when": "Pop", "mix": 0.1},
//             {"from": "pop", "to": "idle", "after": 1},
//             {"from": "idle", "to": "shake", "when": ["!IsFull", "Health < 2"]}
//         ]
//     }
//
// A track is a part's path and property, perhaps with an axis ("lid:position.y") or, where several components
// have one, with the component's name ("lid:CanvasGroup.alpha"); a "+" counts from the value that the part
// had at first. Its keys are a time, a value and how it gets there from the key before: "InOutSine" where
// nothing is said; flags, whole numbers and assets switch at their key. Events are a time, a name and perhaps
// a text; with a colon they call a component's method. A clip is as long as its "length", else as its last
// key or event. "mix" is how long a clip takes over from the last one.
//
// An Animator begins with the first clip. A transition without "from" comes from everywhere; "after" lets the
// clip run that many times before. The first one that fits is taken.
class Animation {
public:
    Animation(std::string name, const nlohmann::ordered_json& content, AssetSource& assets);
    Animation(AssetFile file, AssetSource& assets);

    struct Value {
        Vec4 Numbers{0};
        Property::Asset Asset = nullptr;
    };
    struct Key {
        float Time;
        Value value;
        Ease ease;
    };
    // A property that clips change. Tracks refer to it by its index in Channels().
    struct Channel {
        // Component is empty unless the track names one. Axis is -1 for the whole value.
        std::string Path, Component, Property;
        int Axis = -1;

        bool operator==(const Channel&) const = default;
        // Null if the channel means another component or the class has no such property.
        const engine::Property* In(const ComponentClass& type) const;
        const engine::Property* InObject() const;
    };
    struct Track {
        std::size_t ChannelIndex;
        bool IsRelative = false;
        bool IsStepped = false;
        // How many numbers of a vector it changes: [1, 2] leaves the third.
        int Width = 4;
        std::vector<Key> Keys;

        Value At(float time) const;
    };
    struct Event {
        float Time;
        std::string Name, Text;
        // The index in Methods() of the method to call, or -1.
        int Method = -1;
    };
    struct Clip {
        std::string Name;
        float Length = 0;
        bool IsLooping = false;
        float Mix = 0;
        std::vector<Track> Tracks;
        std::vector<Event> Events;
    };
    struct Method {
        std::string Path, Name;

        bool operator==(const Method&) const = default;
    };

    struct Parameter {
        std::string Name;
        float Default = 0;
        bool IsTrigger = false;
    };
    enum class Comparison { Less, LessOrEqual, Equal, NotEqual, GreaterOrEqual, Greater };
    struct Condition {
        std::size_t ParameterIndex;
        Comparison comparison;
        float Limit;

        bool Holds(float value) const;
    };
    struct Transition {
        // Indices of clips. Empty for all clips.
        std::vector<int> From;
        int To;
        std::vector<Condition> When;
        std::optional<float> After;
        float Mix = 0;
    };

    const std::string& Name() const { return _name; }
    std::span<const Clip> Clips() const { return _clips; }
    std::span<const Channel> Channels() const { return _channels; }
    std::span<const Method> Methods() const { return _methods; }
    std::span<const Parameter> Parameters() const { return _parameters; }
    std::span<const Transition> Transitions() const { return _transitions; }

    // -1 where there is none.
    int FindClip(std::string_view name) const;
    int FindParameter(std::string_view name) const;
    // Whether any clip, or only `inClip`, has an event of this name or one that calls a method of this name.
    bool RaisesEvent(std::string_view name, std::string_view inClip = {}) const;

private:
    class Reader;

    std::string _name;
    std::vector<Clip> _clips;
    std::vector<Channel> _channels;
    std::vector<Method> _methods;
    std::vector<Parameter> _parameters;
    std::vector<Transition> _transitions;
};

} // namespace engine
