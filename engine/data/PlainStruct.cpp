/*
 * Holds the steps of reading a plain struct that don't depend on its type, to be called by the
 * templates of the header. JSON that doesn't fit ends in a JsonError that says what was expected.
 */
#include "engine/data/PlainStruct.h"

#include <algorithm>
#include <fmt/format.h>
#include <nlohmann/json.hpp>

namespace engine::detail {

void WithJson(std::string_view text, const std::function<void(const Json& json)>& read)
{
    read(ParseJson(text));
}

const Json* FindMember(const Json& json, std::string_view name)
{
    const auto found = json.find(name);
    return found != json.end() ? &*found : nullptr;
}

void ForEachElement(const Json& json, const std::function<void(const Json& element)>& visit)
{
    // The library can iterate over objects and single values too, so the kind is checked first.
    if (!json.is_array())
        throw JsonError("a list was expected");
    std::ranges::for_each(json, visit);
}

int ReadEnumerator(const Json& json, const std::vector<std::string_view>& names)
{
    const auto found = std::ranges::find(names, json.is_string() ? json.get<std::string>() : "");
    if (found == names.end())
        throw JsonError(fmt::format("one of {} was expected", fmt::join(names, ", ")));
    // The place in the list is the result: "Large" in Small, Large gives 1. That fits enumerations
    // that count from 0 without gaps.
    return static_cast<int>(found - names.begin());
}

void RefuseOthers(const Json& json, const std::vector<std::string_view>& names)
{
    if (!json.is_object())
        throw JsonError("an object was expected");
    for (const auto& [name, value] : json.items())
        if (std::ranges::find(names, name) == names.end())
            throw JsonError(fmt::format("there is no '{}', only {}", name, fmt::join(names, ", ")));
}

} // namespace engine::detail
