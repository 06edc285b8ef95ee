#pragma once

#include "engine/container/Hooks.h"
#include "engine/container/TypeTag.h"

#include <cstddef>
#include <new>
#include <string_view>

namespace engine {

namespace detail {
template <class T> constexpr std::string_view SpelledType()
{
    return __PRETTY_FUNCTION__;
}
} // namespace detail

// The name of a type without its namespaces. The type may be incomplete.
template <class T> constexpr std::string_view NameOf()
{
    std::string_view name = detail::SpelledType<T>();
    name = name.substr(name.find("T = ") + 4);
    name = name.substr(0, name.rfind(']'));
    const std::size_t arguments = name.find('<');
    const std::size_t colon = name.substr(0, arguments).rfind("::");
    return colon == std::string_view::npos ? name : name.substr(colon + 2);
}

// How to make and destroy an object of a class that is only known while the program runs.
struct ClassInfo {
    TypeTag Tag;
    std::string_view Name;
    std::size_t Size;
    void (*Construct)(void* memory);
    void (*Destroy)(void* object);

    // Null where the class doesn't have the hook.
    Initializable* (*AsInitializable)(void* object);
    Tickable* (*AsTickable)(void* object);
    Disposable* (*AsDisposable)(void* object);
};

template <class T, class Hook> Hook* AsHook(void* object)
{
    if constexpr (std::is_base_of_v<Hook, T>)
        return static_cast<T*>(object);
    else
        return nullptr;
}

template <class T> const ClassInfo& ClassOf()
{
    static_assert(alignof(T) <= alignof(std::max_align_t));
    static const ClassInfo info{
        .Tag = TagOf<T>(),
        .Name = NameOf<T>(),
        .Size = sizeof(T),
        .Construct = [](void* memory) { ::new (memory) T(); },
        .Destroy = [](void* object) { static_cast<T*>(object)->T::~T(); },
        .AsInitializable = &AsHook<T, Initializable>,
        .AsTickable = &AsHook<T, Tickable>,
        .AsDisposable = &AsHook<T, Disposable>,
    };
    return info;
}

} // namespace engine
