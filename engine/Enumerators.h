#pragma once

#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

namespace engine {

namespace detail {

template <class E, E value> constexpr std::string_view SpelledEnumerator()
{
    std::string_view name = __PRETTY_FUNCTION__;
    name = name.substr(name.rfind("value = ") + 8);
    name.remove_suffix(1);
    // A value without a name is spelled as a cast.
    return name.front() == '(' ? std::string_view() : name.substr(name.rfind("::") + 2);
}

template <class E, int... values>
std::vector<std::string_view> SpellEnumerators(std::integer_sequence<int, values...>)
{
    std::vector<std::string_view> names{SpelledEnumerator<E, static_cast<E>(values)>()...};
    while (!names.empty() && names.back().empty())
        names.pop_back();
    return names;
}

} // namespace detail

// The names of an enumeration's values, from 0 to 63 at most. Empty where a value has no name.
template <class E> const std::vector<std::string_view>& EnumeratorsOf()
{
    static const std::vector<std::string_view> names =
        detail::SpellEnumerators<E>(std::make_integer_sequence<int, 64>());
    return names;
}

// For logs and reports.
template <class E>
    requires std::is_enum_v<E>
std::string_view NameOf(E value)
{
    return EnumeratorsOf<E>().at(static_cast<std::size_t>(value));
}

} // namespace engine
