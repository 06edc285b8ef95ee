/*
 * Turns the JSON of an animation into the lists that Animation offers, and refuses content that
 * doesn't keep to the format, naming the place by a path that starts with the animation's name.
 * Clips are read first, then parameters, then transitions, because a transition finds both by
 * name. Tracks and events put their channels and methods into lists shared by all clips and keep
 * only the index. Code after an Expect() or Fail() counts on the check having held.
 */
#include "engine/animation/Animation.h"
#include "engine/scene/FieldReader.h"

#include <algorithm>
#include <charconv>
#include <nlohmann/json.hpp>

namespace engine {

using Json = nlohmann::ordered_json;

// Fills an Animation while that one is being constructed, and reads single values through
// FieldReader. Its own Read() hides that of the base, which is why calls to the latter are
// qualified.
class Animation::Reader : FieldReader {
public:
    Reader(Animation& result, AssetSource& assets) : FieldReader(assets), _result(result) {}

    void Read(const Json& json)
    {
        const std::string& where = _result._name;
        ExpectKeys(json, where, {"clips", "parameters", "transitions"});
        // contains() comes first, since operator[] on a const JSON object is undefined for a
        // missing key. The clips keep the order of the text, so the one written first gets index
        // 0.
        Expect(json.contains("clips") && !json["clips"].empty(), where + ".clips", "a list of clips by name");
        for (const auto& [name, clip] : json["clips"].items())
            ReadClip(name, clip, where + ".clips." + name);
        if (json.contains("parameters"))
            for (const auto& [name, value] : json["parameters"].items())
                _result._parameters.push_back(ReadParameter(name, value, where + ".parameters." + name));
        ForEach(json, "transitions", where, [&](const Json& transition, const std::string& at) {
            _result._transitions.push_back(ReadTransition(transition, at));
        });
    }

private:
    // A misspelt key is reported rather than ignored: "lenght" would otherwise quietly leave a
    // clip at its default length.
    static void ExpectKeys(const Json& json, const std::string& where,
                           std::initializer_list<std::string_view> known)
    {
        Expect(json.is_object(), where, "written as {...}");
        for (const auto& [key, value] : json.items())
            if (std::ranges::find(known, key) == known.end())
                Fail(where, "'" + key + "' is unknown here");
    }

    template <class Visit>
    static void ForEach(const Json& json, const char* key, const std::string& where, Visit visit)
    {
        const auto list = json.find(key);
        if (list == json.end())
            return;
        Expect(list->is_array(), where + "." + key, "a list");
        for (std::size_t i = 0; i < list->size(); ++i)
            visit((*list)[i], where + "." + key + "[" + std::to_string(i) + "]");
    }

    // Gives `missing` back unchecked, but refuses a written number below 0.
    static float ReadOptional(const Json& json, const char* key, float missing, const std::string& where)
    {
        const auto found = json.find(key);
        if (found == json.end())
            return missing;
        const float number = ReadNumber(*found, where + "." + key);
        Expect(number >= 0, where + "." + key, "0 or more");
        return number;
    }

    void ReadClip(const std::string& name, const Json& json, const std::string& where)
    {
        ExpectKeys(json, where, {"length", "loop", "mix", "tracks", "events"});
        Clip clip{.Name = name, .Mix = ReadOptional(json, "mix", 0, where)};
        if (const auto loop = json.find("loop"); loop != json.end()) {
            Expect(loop->is_boolean(), where + ".loop", "true or false");
            clip.IsLooping = loop->get<bool>();
        }
        if (const auto tracks = json.find("tracks"); tracks != json.end()) {
            Expect(tracks->is_object(), where + ".tracks", "keys by part and property, like \"lid:scale\"");
            for (const auto& [part, keys] : tracks->items())
                clip.Tracks.push_back(ReadTrack(part, keys, where + ".tracks." + part));
        }
        ForEach(json, "events", where, [&](const Json& event, const std::string& at) {
            Event read = ReadEvent(event, at);
            // Keeps the events in order of time, whatever their order in the text. upper_bound
            // puts an event after those of the same time, so that three at 0.3 stay as written.
            const auto later = std::ranges::upper_bound(clip.Events, read.Time, {}, &Event::Time);
            clip.Events.insert(later, std::move(read));
        });

        // Both lists are sorted by now, and no track is without keys. With keys up to 0.3 and an
        // event at 0.5 the clip is 0.5 long, and a "length" of 0.4 would be refused.
        float end = clip.Events.empty() ? 0 : clip.Events.back().Time;
        for (const Track& track : clip.Tracks)
            end = std::max(end, track.Keys.back().Time);
        clip.Length = ReadOptional(json, "length", end, where);
        if (clip.Length < end)
            Fail(where, "it has keys or events after its end");
        _result._clips.push_back(std::move(clip));
    }

    Track ReadTrack(std::string part, const Json& json, const std::string& where)
    {
        Track track;
        // The sign must go before the channel is read, or it would count as part of the property's
        // name.
        if (part.ends_with('+')) {
            track.IsRelative = true;
            part.pop_back();
        }
        Channel channel = ReadChannel(part, where);
        const std::vector<const engine::Property*> properties = FindProperties(channel);
        if (properties.empty())
            Fail(where, (channel.Component.empty() ? "nothing has a '" : channel.Component + " has no '") +
                            channel.Property + "' that can change");
        // Where several components have the property, the first one found decides for all.
        track.IsStepped = !properties.front()->IsContinuous();
        track.ChannelIndex = IndexOf(_result._channels, std::move(channel));

        Expect(json.is_array() && !json.empty(), where, "a list of keys");
        for (std::size_t i = 0; i < json.size(); ++i) {
            track.Keys.push_back(ReadKey(json[i], properties, where + "[" + std::to_string(i) + "]"));
            // ReadKey() has made sure of the second entry. The shortest list counts: with 1,
            // [1.02, 0.98] and 1 the width is 2, while single numbers alone leave it at 4.
            if (const Json& value = json[i][1]; value.is_array())
                track.Width = std::min(track.Width, static_cast<int>(value.size()));
        }
        // Two keys at one time are allowed and make a jump. Track::At() does a binary search and
        // needs the order.
        if (!std::ranges::is_sorted(track.Keys, {}, &Key::Time))
            Fail(where, "the keys are not in the order of their times");
        return track;
    }

    // Without a component, all properties of that name: the animation doesn't know its object yet.
    static std::vector<const engine::Property*> FindProperties(const Channel& channel)
    {
        if (channel.Component.empty())
            return engine::Property::Named(channel.Property);
        const auto* const property =
            engine::Property::Of(*ComponentClass::Find(channel.Component), channel.Property);
        return property != nullptr ? std::vector{property} : std::vector<const engine::Property*>();
    }

    // "lid:CanvasGroup.alpha" becomes the path "lid", the component "CanvasGroup" and the property
    // "alpha"; "lid:position.y" becomes the path "lid", the property "position" and axis 1.
    static Channel ReadChannel(const std::string& part, const std::string& where)
    {
        const std::size_t colon = part.find(':');
        Expect(colon != std::string::npos, where, "a path and a property, like \"lid:scale\"");
        Channel channel{.Path = part.substr(0, colon), .Property = part.substr(colon + 1)};
        std::string& name = channel.Property;
        // `name` refers to the channel's own Property, so each cut below changes the result. What
        // stands before the first dot is a component only if a class has that name; otherwise it
        // stays for the axis step.
        if (const std::size_t dot = name.find('.'); ComponentClass::Find(name.substr(0, dot)) != nullptr) {
            channel.Component = name.substr(0, dot);
            name.erase(0, dot + 1);
        }
        // "enabled" alone would be ambiguous: every component has it, the transform too.
        Expect(name != "enabled" || !channel.Component.empty(), where,
               "of one component, like \"lid:Image.enabled\"");
        if (const std::size_t dot = name.find('.'); dot != std::string::npos) {
            const std::size_t axis = std::string_view("xyzw").find(name.substr(dot + 1));
            // find() alone would also accept "position." and "position.xy", both at 0; the size
            // allows just one letter after the dot.
            Expect(axis != std::string_view::npos && name.size() == dot + 2, where, "one of .x, .y, .z, .w");
            channel.Axis = static_cast<int>(axis);
            name.resize(dot);
        }
        return channel;
    }

    // Tracks of different clips that change the same thing share one entry. Entries are only
    // appended, so indices given out stay valid. All fields are compared: "lid:position" and
    // "lid:position.y" are two channels.
    template <class Named> static std::size_t IndexOf(std::vector<Named>& list, Named wanted)
    {
        const auto found = std::ranges::find(list, wanted);
        if (found != list.end())
            return static_cast<std::size_t>(found - list.begin());
        list.push_back(std::move(wanted));
        return list.size() - 1;
    }

    Key ReadKey(const Json& json, const std::vector<const engine::Property*>& properties,
                const std::string& where) const
    {
        Expect(json.is_array() && (json.size() == 2 || json.size() == 3), where,
               "a time, a value and perhaps an ease, like [0.5, 1, \"OutQuad\"]");
        // The ease belongs to the way from the key before, so that of a first key has no effect.
        Key key{.Time = ReadNumber(json[0], where), .value = {}, .ease = Ease::InOutSine};
        Expect(key.Time >= 0, where, "at 0 or later");
        key.value = ReadValue(json[1], properties, where);
        if (json.size() == 3)
            key.ease = FieldReader::Read(json[2], {.Name = "", .Kind = FieldKind::Ease}, where).ease;
        return key;
    }

    // The properties may have different types. It is enough if the value fits one of them.
    Value ReadValue(const Json& json, const std::vector<const engine::Property*>& properties,
                    const std::string& where) const
    {
        // The first property that can read the value wins. Failures are dropped until the last
        // property, whose fault is the one reported. ReadTrack() has already refused an empty
        // list.
        for (const engine::Property* property : properties)
            try {
                return ReadValue(json, *property, where);
            } catch (const std::exception&) {
                if (property == properties.back())
                    throw;
            }
        return {};
    }

    Value ReadValue(const Json& json, const engine::Property& property, const std::string& where) const
    {
        FieldNeed need = property.Value();
        if (need.Kind == FieldKind::Record)
            need.Kind = FieldKind::Vector;
        // For a reference, null is a value of its own: the key then holds no asset.
        if (need.Kind == FieldKind::Reference && json.is_null())
            return {};
        const FieldValue value = FieldReader::Read(json, need, where);
        const bool isWhole =
            need.Kind == FieldKind::Bool || need.Kind == FieldKind::Int || need.Kind == FieldKind::Enum;
        // Flags, whole numbers and enums come as integers and are kept as floats, exact up to
        // 16777216. A single number fills all four places, so that it is there whichever axis is
        // read.
        const float number = isWhole ? static_cast<float>(value.Integer) : value.Numbers.x;
        return {.Numbers = need.Kind == FieldKind::Vector ? value.Numbers : Vec4(number),
                .Asset = value.Asset};
    }

    Event ReadEvent(const Json& json, const std::string& where)
    {
        Expect(json.is_array() && (json.size() == 2 || json.size() == 3), where,
               "a time, a name and perhaps a text, like [0.5, \"explode\"]");
        Event event{.Time = ReadNumber(json[0], where), .Name = ReadText(json[1], where)};
        Expect(event.Time >= 0, where, "at 0 or later");
        if (json.size() == 3)
            event.Text = ReadText(json[2], where);
        // "..:OnExplode" gives a method with the path ".." and the name "OnExplode". The event
        // itself keeps the whole text as its name.
        if (const std::size_t colon = event.Name.find(':'); colon != std::string::npos)
            event.Method =
                static_cast<int>(IndexOf(_result._methods, Method{.Path = event.Name.substr(0, colon),
                                                                  .Name = event.Name.substr(colon + 1)}));
        return event;
    }

    static Parameter ReadParameter(const std::string& name, const Json& json, const std::string& where)
    {
        if (json.is_string()) {
            Expect(json == "trigger", where, "\"trigger\", a flag or a number");
            return {.Name = name, .IsTrigger = true};
        }
        return {.Name = name, .Default = json.is_boolean() ? json.get<bool>() : ReadNumber(json, where)};
    }

    // Searches the clips already in the result, so it works only after all of them have been read.
    int ReadClipName(const Json& json, const std::string& where) const
    {
        const int clip = _result.FindClip(ReadText(json, where));
        Expect(clip >= 0, where, "the name of a clip");
        return clip;
    }

    Transition ReadTransition(const Json& json, const std::string& where) const
    {
        ExpectKeys(json, where, {"from", "to", "when", "after", "mix"});
        Expect(json.contains("to"), where + ".to", "the name of a clip");
        Transition transition{
            .From = {}, .To = ReadClipName(json["to"], where + ".to"), .When = {}, .After = std::nullopt};
        const float mix = _result._clips[static_cast<std::size_t>(transition.To)].Mix;
        // Without a "mix" of its own, the transition takes that of the clip it leads to.
        transition.Mix = ReadOptional(json, "mix", mix, where);
        // Asked for separately because 0 is a valid count: "after": 0 sets the optional, a missing
        // key leaves it empty.
        if (json.contains("after"))
            transition.After = ReadOptional(json, "after", 0, where);
        ForOneOrMore(json, "from", [&](const Json& from) {
            transition.From.push_back(ReadClipName(from, where + ".from"));
        });
        ForOneOrMore(json, "when", [&](const Json& when) {
            transition.When.push_back(ReadCondition(ReadText(when, where + ".when"), where + ".when"));
        });
        // With neither, nothing would say when the transition is to be taken. An empty "when" list
        // counts as none.
        if (transition.When.empty() && !transition.After)
            Fail(where, "it needs a \"when\" or an \"after\"");
        return transition;
    }

    // Lets content write "from": "pop" instead of "from": ["pop"]; a missing key visits nothing.
    template <class Visit> static void ForOneOrMore(const Json& json, const char* key, Visit visit)
    {
        const auto found = json.find(key);
        if (found == json.end())
            return;
        if (!found->is_array())
            return visit(*found);
        for (const Json& one : *found)
            visit(one);
    }

    // "Pop", "!IsFull", "Health < 2"
    Condition ReadCondition(std::string text, const std::string& where) const
    {
        // A bare name asks for anything but 0, one with "!" for exactly 0, which suits flags kept
        // as 1 and 0.
        Condition condition{.ParameterIndex = 0, .comparison = Comparison::NotEqual, .Limit = 0};
        if (text.starts_with('!')) {
            condition.comparison = Comparison::Equal;
            text.erase(0, 1);
        } else if (const std::size_t space = text.find(' '); space != std::string::npos) {
            // In "Health < 2" the rest is "< 2" and the sign ends at 1. "<" is sign 0, which makes
            // it Less, and the limit is read from the "2".
            const std::string_view rest = std::string_view(text).substr(space + 1);
            const std::size_t second = std::min(rest.find(' '), rest.size());
            // These must stand in the order of Comparison, as the index is cast to it below.
            constexpr std::string_view signs[] = {"<", "<=", "==", "!=", ">=", ">"};
            const auto sign = std::ranges::find(signs, rest.substr(0, second));
            const char* end = text.data() + text.size();
            // "Health <" fails at the size test, before a number is looked for past the end of the
            // text. "2x" is refused because the number ends before the text does.
            Expect(sign != std::end(signs) && second < rest.size() &&
                       std::from_chars(rest.data() + second + 1, end, condition.Limit).ptr == end,
                   where, "like \"Health < 2\"");
            condition.comparison = static_cast<Comparison>(sign - std::begin(signs));
            // The cut waits until here, as `rest` and `end` point into the text.
            text.resize(space);
        }
        const int parameter = _result.FindParameter(text);
        if (parameter < 0)
            Fail(where, "there is no parameter '" + text + "'");
        condition.ParameterIndex = static_cast<std::size_t>(parameter);
        return condition;
    }

    Animation& _result;
};

// All members are constructed by now, and the name is set, with which the reader begins the places
// in its faults. An exception from it leaves no half-read animation behind.
Animation::Animation(std::string name, const Json& content, AssetSource& assets) : _name(std::move(name))
{
    Reader(*this, assets).Read(content);
}

} // namespace engine
