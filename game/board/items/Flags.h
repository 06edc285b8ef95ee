#pragma once

#include <type_traits>

namespace game {

// Enumerations whose values are combined say so beside their definition:
//     void AreFlags(ItemFeatures);
template <class E>
concept Flags = std::is_enum_v<E> && requires(E flags) { AreFlags(flags); };

template <Flags E> constexpr E operator|(E a, E b)
{
    return static_cast<E>(static_cast<std::underlying_type_t<E>>(a) |
                          static_cast<std::underlying_type_t<E>>(b));
}
template <Flags E> constexpr E operator&(E a, E b)
{
    return static_cast<E>(static_cast<std::underlying_type_t<E>>(a) &
                          static_cast<std::underlying_type_t<E>>(b));
}

// Whether the set contains all wanted flags.
template <Flags E> constexpr bool Has(E set, E wanted)
{
    return (set & wanted) == wanted;
}
template <Flags E> constexpr E Without(E set, E removed)
{
    return static_cast<E>(static_cast<std::underlying_type_t<E>>(set) &
                          ~static_cast<std::underlying_type_t<E>>(removed));
}

} // namespace game
