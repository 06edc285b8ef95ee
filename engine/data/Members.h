/*
 * Finds out at compile time how many members a plain struct has, where they are and how their
 * names are spelled. CountMembers tries how many initializers the struct takes, MembersOf unpacks
 * that many with a structured binding, and NameOfMember cuts the name from the compiler's spelling
 * of a member's address. The last two go by the order of declaration, so an index means the same
 * member in both.
 */
#pragma once

#include <cstddef>
#include <string_view>
#include <tuple>

namespace engine::detail {

// Stands in for an initializer of whatever type a member needs. The conversion has no body, as it
// is only used where nothing is evaluated.
struct Anything {
    template <class T> operator T() const;
};

// How many members a plain struct has: as many as it can be made of.
template <class T, class... Given> consteval std::size_t CountMembers()
{
    // Adds one initializer at a time until the struct refuses: with two members, the third
    // Anything fails and the count is 2.
    if constexpr (requires { T{Given()..., Anything()}; })
        return CountMembers<T, Given..., Anything>();
    else
        return sizeof...(Given);
}

// References to all members of a plain struct.
template <class T> constexpr auto MembersOf(T& record)
{
    constexpr std::size_t count = CountMembers<T>();
    static_assert(count <= 24, "Add lines below for records with more members.");

    // A structured binding needs at least one name.
    if constexpr (count == 0)
        return std::tuple<>();

// A structured binding must list exactly as many names as there are members, so each count has its
// own line, and only the matching one is instantiated. The tuple refers into the record and must
// not outlive it.
#define ENGINE_TIE(number, ...)                                                                              \
    if constexpr (count == number) {                                                                         \
        auto& [__VA_ARGS__] = record;                                                                        \
        return std::tie(__VA_ARGS__);                                                                        \
    }
    // clang-format off
    ENGINE_TIE(1, a)
    ENGINE_TIE(2, a, b)
    ENGINE_TIE(3, a, b, c)
    ENGINE_TIE(4, a, b, c, d)
    ENGINE_TIE(5, a, b, c, d, e)
    ENGINE_TIE(6, a, b, c, d, e, f)
    ENGINE_TIE(7, a, b, c, d, e, f, g)
    ENGINE_TIE(8, a, b, c, d, e, f, g, h)
    ENGINE_TIE(9, a, b, c, d, e, f, g, h, i)
    ENGINE_TIE(10, a, b, c, d, e, f, g, h, i, j)
    ENGINE_TIE(11, a, b, c, d, e, f, g, h, i, j, k)
    ENGINE_TIE(12, a, b, c, d, e, f, g, h, i, j, k, l)
    ENGINE_TIE(13, a, b, c, d, e, f, g, h, i, j, k, l, m)
    ENGINE_TIE(14, a, b, c, d, e, f, g, h, i, j, k, l, m, n)
    ENGINE_TIE(15, a, b, c, d, e, f, g, h, i, j, k, l, m, n, o)
    ENGINE_TIE(16, a, b, c, d, e, f, g, h, i, j, k, l, m, n, o, p)
    ENGINE_TIE(17, a, b, c, d, e, f, g, h, i, j, k, l, m, n, o, p, q)
    ENGINE_TIE(18, a, b, c, d, e, f, g, h, i, j, k, l, m, n, o, p, q, r)
    ENGINE_TIE(19, a, b, c, d, e, f, g, h, i, j, k, l, m, n, o, p, q, r, s)
    ENGINE_TIE(20, a, b, c, d, e, f, g, h, i, j, k, l, m, n, o, p, q, r, s, t)
    ENGINE_TIE(21, a, b, c, d, e, f, g, h, i, j, k, l, m, n, o, p, q, r, s, t, u)
    ENGINE_TIE(22, a, b, c, d, e, f, g, h, i, j, k, l, m, n, o, p, q, r, s, t, u, v)
    ENGINE_TIE(23, a, b, c, d, e, f, g, h, i, j, k, l, m, n, o, p, q, r, s, t, u, v, w)
    ENGINE_TIE(24, a, b, c, d, e, f, g, h, i, j, k, l, m, n, o, p, q, r, s, t, u, v, w, x)
    // clang-format on
#undef ENGINE_TIE
}

#pragma clang diagnostic push
#pragma clang diagnostic ignored "-Wundefined-var-template"
#pragma clang diagnostic ignored "-Wundefined-internal"

// Never constructed: it only lets the compiler spell the names of T's members.
template <class T> struct Specimen {
    // Declared but not defined: only addresses within it are used, at compile time, so T needn't
    // be constructible here.
    static const Specimen example;
    T Record;
};

template <auto* member> consteval std::string_view SpelledMember()
{
    // The spelling ends in something like "example.Record.Title]". Cutting after the last point
    // leaves "Title]", and the next step drops the bracket.
    std::string_view name = __PRETTY_FUNCTION__;
    name.remove_prefix(name.rfind('.') + 1);
    return name.substr(0, name.size() - 1);
}

template <class T, std::size_t index> consteval std::string_view NameOfMember()
{
    // The address has to be a template argument, as that puts the member's name into the
    // function's spelling.
    return SpelledMember<&std::get<index>(MembersOf(Specimen<T>::example.Record))>();
}

#pragma clang diagnostic pop

} // namespace engine::detail
