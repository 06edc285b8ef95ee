/*
 * Puts a Value into words, for the error that a wrong read throws and for the log.
 */
#include "engine/data/Value.h"

#include <array>
#include <fmt/format.h>
#include <stdexcept>

namespace engine {

void Value::FailToRead(const Value& wanted) const
{
    // One name for each alternative of the variant, in the same order, because index() picks the
    // name. As<float>() on a text says "Asked for a float, but the value is a text."
    constexpr std::array names{"nothing",  "a bool", "a whole number", "a float",
                               "a double", "a text", "bytes",          "a date"};
    throw std::logic_error(fmt::format("Asked for {}, but the value is {}.", names[wanted._content.index()],
                                       names[_content.index()]));
}

std::string Value::ToText() const
{
    return Visit([](const auto& value) -> std::string {
        using T = std::remove_cvref_t<decltype(value)>;
        if constexpr (std::is_same_v<T, std::monostate>)
            return "null";
        else if constexpr (std::is_same_v<T, Bytes>)
            return fmt::format("{} bytes", value.size());
        else if constexpr (std::is_same_v<T, Date>)
            return FormatDate(value);
        else
            return fmt::format("{}", value);
    });
}

} // namespace engine
