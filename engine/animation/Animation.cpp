/*
 * Looks things up in an animation once it has been read: the value of a track at a time, the
 * property a channel means, the index of a clip or parameter. A file is parsed and handed on to
 * the constructor that reads JSON. Nothing else here changes an animation.
 */
#include "engine/animation/Animation.h"

#include "engine/data/Json.h"

#include <algorithm>
#include <nlohmann/json.hpp>

namespace engine {

REGISTER_ASSET(Animation, ".animation.json");

Animation::Animation(AssetFile file, AssetSource& assets)
    : Animation(file.Key, ParseJson(file.Content), assets)
{
}

const Property* Animation::Channel::In(const ComponentClass& type) const
{
    // Where no class has the name in Component, whatever class is offered may have the property.
    const ComponentClass* wanted = ComponentClass::Find(Component);
    return wanted == nullptr || type.Is(wanted->Info().Tag) ? Property::Of(type, Property) : nullptr;
}

const Property* Animation::Channel::InObject() const
{
    return Component.empty() ? Property::OfObject(Property) : nullptr;
}

Animation::Value Animation::Track::At(float time) const
{
    // The first key after `time`. Of several keys at one time the last thus counts, and the two
    // times subtracted below always differ. The reader makes sure that there is a key at all.
    const auto next = std::ranges::upper_bound(Keys, time, {}, &Key::Time);
    if (next == Keys.begin())
        return next->value;
    const Key& last = *(next - 1);
    if (next == Keys.end() || IsStepped)
        return last.value;
    // Between [0.1, 20] and [0.3, -20], time 0.2 gives part 0.5; InOutSine keeps it at 0.5, so the
    // value is 20 - 40 * 0.5 = 0.
    const float part = (time - last.Time) / (next->Time - last.Time);
    return {.Numbers = last.value.Numbers + (next->value.Numbers - last.value.Numbers) * next->ease(part)};
}

bool Animation::Condition::Holds(float value) const
{
    switch (comparison) {
    case Comparison::Less:
        return value < Limit;
    case Comparison::LessOrEqual:
        return value <= Limit;
    case Comparison::Equal:
        return value == Limit;
    case Comparison::NotEqual:
        return value != Limit;
    case Comparison::GreaterOrEqual:
        return value >= Limit;
    case Comparison::Greater:
        return value > Limit;
    }
    return false;
}

int Animation::FindClip(std::string_view name) const
{
    const auto found = std::ranges::find(_clips, name, &Clip::Name);
    return found == _clips.end() ? -1 : static_cast<int>(found - _clips.begin());
}

int Animation::FindParameter(std::string_view name) const
{
    const auto found = std::ranges::find(_parameters, name, &Parameter::Name);
    return found == _parameters.end() ? -1 : static_cast<int>(found - _parameters.begin());
}

bool Animation::RaisesEvent(std::string_view name, std::string_view inClip) const
{
    return std::ranges::any_of(_clips, [&](const Clip& clip) {
        return (inClip.empty() || inClip == clip.Name) &&
               std::ranges::any_of(clip.Events, [&](const Event& event) {
                   // An event that calls a method is known by the method's name without the path:
                   // "..:OnExplode" answers to "OnExplode".
                   return name == (event.Method < 0 ? event.Name
                                                    : _methods[static_cast<std::size_t>(event.Method)].Name);
               });
    });
}

} // namespace engine
