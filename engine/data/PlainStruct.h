#pragma once

#include "engine/Enumerators.h"
#include "engine/Types.h"
#include "engine/data/Json.h"

namespace engine {

namespace detail {

void WithJson(std::string_view text, const std::function<void(const Json& json)>& read);
// Null where the object has no such member.
const Json* FindMember(const Json& json, std::string_view name);
void ForEachElement(const Json& json, const std::function<void(const Json& element)>& visit);
int ReadEnumerator(const Json& json, const std::vector<std::string_view>& names);
void RefuseOthers(const Json& json, const std::vector<std::string_view>& names);

template <class T> void ReadPlainStruct(const Json& json, T& value);

template <class T> void ReadPlain(const Json& json, T& value)
{
    constexpr bool isOwnReader = requires { from_json(json, value); };
    if constexpr (std::is_enum_v<T>) {
        value = static_cast<T>(ReadEnumerator(json, EnumeratorsOf<T>()));
    } else if constexpr (std::is_same_v<T, Seconds>) {
        float seconds = 0;
        ReadPlain(json, seconds);
        value = Seconds(seconds);
    } else if constexpr (isList<T>) {
        value.clear();
        ForEachElement(json, [&](const Json& element) { ReadPlain(element, value.emplace_back()); });
    } else if constexpr (std::is_aggregate_v<T> && !isOwnReader) {
        ReadPlainStruct(json, value);
    } else if constexpr (KindOf<T>() != ValueKind::Record || isOwnReader) {
        ReadJson(ValueTypeOf<T>(), json, &value, JsonForm::Usual);
    } else {
        throw JsonError("JSON can't say this");
    }
}

template <class T> void ReadPlainStruct(const Json& json, T& record)
{
    const auto members = MembersOf(record);
    [&]<std::size_t... i>(std::index_sequence<i...>) {
        RefuseOthers(json, {NameOfMember<T, i>()...});
        const auto read = [&](std::string_view name, auto& member) {
            try {
                if (const Json* found = FindMember(json, name))
                    ReadPlain(*found, member);
            } catch (const JsonError& error) {
                throw error.Within(std::string(name));
            }
        };
        (read(NameOfMember<T, i>(), std::get<i>(members)), ...);
    }(std::make_index_sequence<CountMembers<T>()>());
}

} // namespace detail

// Reads a plain struct from JSON by the names of its members, for developers who try something out:
//     ParsePlainStruct<InfoPopupData>(R"({"Title": "Hello", "Icon": "NoConnection"})")
// Members that aren't mentioned keep their defaults, as functions and pointers always do. Throws a JsonError.
// Data that is stored or sent has columns instead (see Record.h), so that members can be renamed.
template <class T> T ParsePlainStruct(std::string_view text)
{
    T record{};
    detail::WithJson(text, [&](const Json& json) { detail::ReadPlainStruct(json, record); });
    return record;
}

} // namespace engine
