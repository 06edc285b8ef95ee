#pragma once

#include "engine/scene/Component.h"
#include "engine/tweens/Tween.h"

#include <cstring>
#include <functional>

namespace engine {

// A value of a component that clips and tweens change. A line in the component's source offers it:
//     static const Property tint = property<&Graphic::Tint, &Graphic::SetTint>("tint");
//     static const Property alpha =
//         property<[](const Graphic& it) { return it.Tint().A; }, &Graphic::SetAlpha>("alpha");
// Clips then name it ("lid/shine:tint"), and tweens take it: `Tween::To(this, tint, ...)`. Classes that name
// the owner as a base in REGISTER_COMPONENT have it too. It may be a number, a flag, an enumerator, a struct
// of up to four floats, or a pointer to an asset, which clips switch but nothing can tween.
class Property : public Tween::Property {
public:
    using Asset = void*;

    // Reads and writes a pointer to an asset. Such a property has no numeric Read and Write.
    struct AssetAccess {
        Asset (*Read)(void* target) = nullptr;
        void (*Write)(void* target, Asset asset) = nullptr;
    };

    Property(TypeTag owner, FieldNeed value, const Tween::Property& numbers, const AssetAccess& asset);
    Property(const Property&) = delete;
    Property& operator=(const Property&) = delete;

    const std::string& Name() const { return _value.Name; }
    // Describes how clips write the value.
    const FieldNeed& Value() const { return _value; }
    bool IsAsset() const { return _asset.Read != nullptr; }
    // Whether clips interpolate the value instead of switching it at each key.
    bool IsContinuous() const
    {
        return _value.Kind == FieldKind::Float || _value.Kind == FieldKind::Vector ||
               _value.Kind == FieldKind::Record;
    }
    const AssetAccess& ForAsset() const { return _asset; }

    // Null where the object itself, or a component of that class, has none of that name.
    static const Property* OfObject(std::string_view name);
    static const Property* Of(const ComponentClass& type, std::string_view name);
    // The properties of that name of all classes.
    static std::vector<const Property*> Named(std::string_view name);
    // The `target` that Read and Write expect for this component.
    void* TargetIn(Component& component) const;

private:
    TypeTag _owner;
    FieldNeed _value;
    AssetAccess _asset;
};

namespace detail {

template <class OwnerType, class ValueType> struct PropertyTypes {
    using Owner = std::remove_const_t<OwnerType>;
    using Value = std::remove_cvref_t<ValueType>;
};
template <class T, class Value> PropertyTypes<T, Value> TypesOf(Value (T::*)() const);
template <class Lambda, class T, class Value> PropertyTypes<T, Value> TypesOf(Value (Lambda::*)(T&) const);

template <auto get> auto TypesOfGetter()
{
    if constexpr (std::is_class_v<decltype(get)>)
        return decltype(TypesOf(&decltype(get)::operator())){};
    else
        return decltype(TypesOf(get)){};
}

template <class Value> Vec4 ToNumbers(const Value& value)
{
    Vec4 numbers{0};
    if constexpr (std::is_class_v<Value>) {
        static_assert(std::is_standard_layout_v<Value> && sizeof(Value) <= sizeof(Vec4));
        std::memcpy(&numbers.x, &value, sizeof(Value));
    } else {
        numbers.x = static_cast<float>(value);
    }
    return numbers;
}

template <class Value> Value FromNumbers(const Vec4& numbers)
{
    if constexpr (std::is_class_v<Value>) {
        Value value;
        std::memcpy(static_cast<void*>(&value), &numbers.x, sizeof(Value));
        return value;
    } else if constexpr (std::is_same_v<Value, bool>) {
        return numbers.x >= 0.5f;
    } else {
        return static_cast<Value>(numbers.x);
    }
}

} // namespace detail

// A property for tweens only, since clips need a name.
template <auto get, auto set> Tween::Property property()
{
    using Types = decltype(detail::TypesOfGetter<get>());
    using Owner = typename Types::Owner;
    using Value = typename Types::Value;
    return {.Read =
                [](void* target) {
                    return detail::ToNumbers<Value>(std::invoke(get, *static_cast<Owner*>(target)));
                },
            .Write =
                [](void* target, const Vec4& numbers) {
                    std::invoke(set, *static_cast<Owner*>(target), detail::FromNumbers<Value>(numbers));
                }};
}

template <auto get, auto set> Property property(const char* name)
{
    using Types = decltype(detail::TypesOfGetter<get>());
    using Owner = typename Types::Owner;
    using Value = typename Types::Value;
    if constexpr (std::is_pointer_v<Value>) {
        using Asset = std::remove_const_t<std::remove_pointer_t<Value>>;
        return Property(TagOf<Owner>(), detail::DescribeField<Asset*>(name), {},
                        {.Read = [](void* target) -> void* {
                             return const_cast<Asset*>(std::invoke(get, *static_cast<Owner*>(target)));
                         },
                         .Write =
                             [](void* target, void* asset) {
                                 std::invoke(set, *static_cast<Owner*>(target), static_cast<Asset*>(asset));
                             }});
    } else {
        return Property(TagOf<Owner>(), detail::DescribeField<Value>(name), property<get, set>(), {});
    }
}

} // namespace engine
