/*
 * Small helpers for lists that are reached by index or iterator. Positions are returned as int so
 * that -1 can stand for nothing found.
 */
#pragma once

#include "engine/Random.h"

#include <algorithm>
#include <cstddef>
#include <map>
#include <ranges>

namespace game {

// A random element, or `otherwise` if the list is empty.
template <class List, class T = typename List::value_type> T PickRandom(const List& list, T otherwise = {})
{
    // An empty list has no index to draw, so this comes first.
    if (std::ranges::empty(list))
        return otherwise;
    return list[static_cast<std::size_t>(engine::Random::Range(0, static_cast<int>(std::size(list))))];
}

// Makes `multiplier` random swaps for each element.
template <class List> void Shuffle(List& list, int multiplier = 5)
{
    const int count = static_cast<int>(std::size(list));
    // Ten elements get 50 swaps by default. Both indices may be equal, which changes nothing, and
    // an empty list never enters the loop.
    for (int i = 0; i < count * multiplier; ++i) {
        const int a = engine::Random::Range(0, count);
        const int b = engine::Random::Range(0, count);
        std::swap(list[static_cast<std::size_t>(a)], list[static_cast<std::size_t>(b)]);
    }
}

// A stable sort for short lists.
template <class List, class Before> void SortInPlace(List& list, const Before& isBefore)
{
    // What lies before `next` is sorted already. The element is rotated to the place behind its
    // equals, which keeps the sort stable: 3 1 2 becomes 1 3 2, then 1 2 3.
    for (auto next = std::begin(list); next != std::end(list); ++next)
        std::rotate(std::upper_bound(std::begin(list), next, *next, isBefore), next, next + 1);
}

// -1 where none fits.
template <class List, class Predicate> int FirstIndexOf(const List& list, const Predicate& predicate)
{
    const auto found = std::ranges::find_if(list, predicate);
    return found != std::ranges::end(list) ? static_cast<int>(found - std::ranges::begin(list)) : -1;
}
template <class List, class Predicate> int LastIndexOf(const List& list, const Predicate& predicate)
{
    // The index is signed because the loop ends by going below 0.
    for (int i = static_cast<int>(std::size(list)) - 1; i >= 0; --i)
        if (predicate(list[static_cast<std::size_t>(i)]))
            return i;
    return -1;
}

} // namespace game
