/*
 * Keeps the list of properties that can be found by name for an object or a component. A property
 * adds itself when it is constructed, so it has to exist before it is looked up, and has to
 * outlive the lookups because the list holds just its address.
 */
#include "engine/animation/Property.h"

#include "engine/scene/Object.h"

#include <algorithm>

namespace engine {

namespace {

// Static objects of other files register themselves, so the list is made when the first one comes.
std::vector<const Property*>& All()
{
    // Never deleted, so the list stays usable while other static objects are being destroyed.
    static auto& all = *new std::vector<const Property*>;
    return all;
}

// Among several matches, the one registered first wins. Null if there is none.
template <class Matches> const Property* FindFirst(std::string_view name, Matches matches)
{
    const auto found = std::ranges::find_if(
        All(), [&](const Property* property) { return property->Name() == name && matches(*property); });
    return found == All().end() ? nullptr : *found;
}

const Property active = property<&Object::IsActive, &Object::SetActive>("active");
const Property enabled = property<&Component::IsEnabled, &Component::SetEnabled>("enabled");

} // namespace

Property::Property(TypeTag owner, FieldNeed value, const Tween::Property& numbers, const AssetAccess& asset)
    : Tween::Property(numbers), _owner(owner), _value(std::move(value)), _asset(asset)
{
    All().push_back(this);
}

const Property* Property::OfObject(std::string_view name)
{
    return FindFirst(name, [](const Property& property) { return property._owner == TagOf<Object>(); });
}

const Property* Property::Of(const ComponentClass& type, std::string_view name)
{
    return FindFirst(name, [&](const Property& property) { return type.Is(property._owner); });
}

std::vector<const Property*> Property::Named(std::string_view name)
{
    std::vector<const Property*> named;
    for (const Property* property : All())
        if (property->Name() == name)
            named.push_back(property);
    return named;
}

void* Property::TargetIn(Component& component) const
{
    // The cast to `void*` gives the address of the whole object, which differs from that of its
    // Component part if this isn't the first base.
    return component.Class().Cast(dynamic_cast<void*>(&component), _owner);
}

} // namespace engine
