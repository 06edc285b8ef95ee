/*
 * Binds the channels and methods of an animation to the components below an object, then composes
 * the clips' values in each step and writes them. Each part keeps its value from binding in First,
 * the composed one in Now and the start of a blend in Before. All three stay free of the rig's
 * tint, which is multiplied in only on writing, so a new tint can be applied at any time without
 * adding up.
 */
#include "engine/animation/Rig.h"

#include "engine/Log.h"
#include "engine/scene/Transform.h"

#include <algorithm>

namespace engine {

namespace {

// ".." leads to the parent, "" to the object itself.
Object* FindObject(Object& from, std::string_view path)
{
    Object* object = &from;
    // Each turn strips ".." and the slash after it, so "../../arm" climbs twice and leaves "arm".
    // The minimum covers a bare "..", which has no slash. Climbing past the root gives null.
    while (path.starts_with("..") && object != nullptr) {
        object = object->Parent();
        path.remove_prefix(std::min<std::size_t>(path.size(), 3));
    }
    if (object == nullptr || path.empty())
        return object;
    Transform* found = object->transform().Find(path);
    return found != nullptr ? &found->object() : nullptr;
}

Vec4 Multiply(const Vec4& color, const Color& tint)
{
    return color * Vec4(tint.R, tint.G, tint.B, tint.A);
}

} // namespace

void Rig::Bind(const Animation& animation, Component& owner)
{
    _animation = &animation;
    _parts.clear();
    _methods.clear();
    _parts.reserve(animation.Channels().size());
    // A channel without a target still takes a place, because Lay() finds its part by the
    // channel's index.
    for (const Animation::Channel& channel : animation.Channels())
        _parts.push_back(BindPart(channel, owner));
    for (const Animation::Method& method : animation.Methods())
        _methods.push_back(BindMethod(method, owner));
}

Rig::Part Rig::BindPart(const Animation::Channel& channel, Component& owner) const
{
    Part part{.Axis = channel.Axis};
    if (Object* object = FindObject(owner.object(), channel.Path)) {
        part.object = object;
        part.Target = object;
        part.property = channel.InObject();
        // The object's own property wins, then the first component that has one. The owner is
        // skipped, so that a clip's "tint" on the owner's object reaches a picture there and not
        // the skeleton's own tint.
        for (Component* component : object->Components()) {
            if (part.property != nullptr)
                break;
            part.property = component != &owner ? channel.In(component->Class()) : nullptr;
            if (part.property != nullptr)
                part.Target = part.property->TargetIn(*component);
        }
    }
    if (part.property == nullptr) {
        Log::E("Animation", "'{}' moves '{}:{}', which '{}' doesn't have.", _animation->Name(), channel.Path,
               channel.Property, owner.object().Name());
        return {};
    }
    part.IsStepped = !part.property->IsContinuous();
    part.tinting = channel.Property == "tint"    ? Tinting::Color
                   : channel.Property == "alpha" ? Tinting::Alpha
                                                 : Tinting::None;
    part.First = Read(part);
    return part;
}

Rig::Method Rig::BindMethod(const Animation::Method& method, Component& owner) const
{
    if (const Object* object = FindObject(owner.object(), method.Path))
        for (Component* component : object->Components())
            if (const ComponentClass::Method* found = component->Class().FindMethod(method.Name))
                return {component, found};
    Log::E("Animation", "'{}' calls '{}:{}', which '{}' doesn't have.", _animation->Name(), method.Path,
           method.Name, owner.object().Name());
    return {};
}

Animation::Value Rig::Read(const Part& part)
{
    if (part.property->IsAsset())
        return {.Asset = part.property->ForAsset().Read(part.Target)};
    const Vec4 numbers = part.property->Read(part.Target);
    return {.Numbers = part.Axis < 0 ? numbers : Vec4(numbers[part.Axis])};
}

void Rig::Write(const Part& part, const Animation::Value& value) const
{
    if (part.property->IsAsset())
        return part.property->ForAsset().Write(part.Target, value.Asset);
    Vec4 numbers = value.Numbers;
    // The other axes are read back, so that only one changes: 9 on axis 1 turns (3, 7, 0, 0) into
    // (3, 9, 0, 0).
    if (part.Axis >= 0) {
        numbers = part.property->Read(part.Target);
        numbers[part.Axis] = value.Numbers.x;
    }
    if (part.tinting != Tinting::None)
        numbers = part.tinting == Tinting::Color ? Multiply(numbers, _tint) : numbers * _tint.A;
    part.property->Write(part.Target, numbers);
}

void Rig::StartMix(float duration)
{
    _mixed = 0;
    _mixDuration = duration;
    // Without a duration IsMixing() is false and Show() never uses Before.
    if (duration <= 0)
        return;
    // A shown part goes on from Now, which is the blended value if a mix is interrupted. A tinted
    // part must not be read from its component, since that value already contains the tint and
    // Write() would multiply it in again.
    for (Part& part : _parts)
        if (part.object)
            part.Before = part.IsShown ? part.Now : part.tinting != Tinting::None ? part.First : Read(part);
}

void Rig::Begin(float delta)
{
    _mixed += delta;
    for (Part& part : _parts)
        part.IsLaid = false;
}

void Rig::Lay(const Animation::Clip& clip, float time)
{
    for (const Animation::Track& track : clip.Tracks) {
        Part& part = _parts[track.ChannelIndex];
        const Animation::Value value = track.At(time);
        // The first clip in a step starts from the first value, so numbers that no track sets keep
        // it. Higher clips then overwrite only the numbers within their own width.
        if (!part.IsLaid)
            part.Now = part.First;
        part.IsLaid = true;
        part.Now.Asset = value.Asset;
        for (int i = 0; i < track.Width; ++i)
            part.Now.Numbers[i] = value.Numbers[i] + (track.IsRelative ? part.First.Numbers[i] : 0);
    }
}

void Rig::Show()
{
    const float t = IsMixing() ? _mixed / _mixDuration : 1;
    // Eases in and out: a quarter of the time gives 0.156 of the way, half gives 0.5.
    const float mix = t * t * (3 - 2 * t);
    for (Part& part : _parts) {
        // A part that clips have dropped is still shown once, or until the mix ends, to bring it
        // back to its first value.
        if ((!part.IsLaid && !part.IsShown) || !part.object)
            continue;
        if (!part.IsLaid)
            part.Now = part.First;
        if (t < 1 && !part.IsStepped)
            part.Now.Numbers = part.Before.Numbers + (part.Now.Numbers - part.Before.Numbers) * mix;
        // Parts that no clip sets are left alone after the mix.
        part.IsShown = part.IsLaid || t < 1;
        Write(part, part.Now);
    }
}

void Rig::Restore()
{
    _mixDuration = 0;
    for (Part& part : _parts)
        if (part.object) {
            part.IsShown = false;
            Write(part, part.First);
        }
}

void Rig::CollectTinted(Object& object, const Component* owner)
{
    for (Component* component : object.Components()) {
        // The owner must be left out, because writing its tint would call SetTint() here again
        // without end.
        const Property* property = component != owner ? Property::Of(component->Class(), "tint") : nullptr;
        if (property == nullptr)
            continue;
        void* target = property->TargetIn(*component);
        _tinted.push_back(
            {.object = object, .property = property, .Target = target, .First = property->Read(target)});
        // Another skeleton colours its own parts.
        if (component->Class().Is(TagOf<Skeleton>()))
            return;
    }
    for (Transform* child : object.transform().Children())
        CollectTinted(child->object(), owner);
}

void Rig::SetTint(const Color& tint)
{
    _tint = tint;
    for (const Tinted& tinted : _tinted)
        if (tinted.object)
            tinted.property->Write(tinted.Target, Multiply(tinted.First, tint));
    // Parts that clips are showing come last, since the clip's value replaces the first one that
    // was just written.
    for (const Part& part : _parts)
        if (part.IsShown && part.tinting != Tinting::None && part.object)
            Write(part, part.Now);
}

void Rig::CallMethod(int method) const
{
    const Method& called = _methods[static_cast<std::size_t>(method)];
    // The handle is empty if binding found no such method.
    if (Component* component = called.component.Get())
        called.method->Call(*component);
}

} // namespace engine
