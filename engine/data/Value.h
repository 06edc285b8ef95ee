#pragma once

#include "engine/data/Date.h"

#include <concepts>
#include <cstdint>
#include <string>
#include <type_traits>
#include <variant>
#include <vector>

namespace engine {

using Bytes = std::vector<std::uint8_t>;

// A value of one of these types: nothing, bool, whole number, float, double, text, bytes or date.
class Value {
public:
    Value() = default;
    // Stores a bool as bool and every other integer as std::int64_t.
    template <std::integral T>
    Value(T value) : _content(std::conditional_t<std::is_same_v<T, bool>, bool, std::int64_t>(value))
    {
    }
    Value(float value) : _content(value) {}
    Value(double value) : _content(value) {}
    Value(const char* value) : _content(std::string(value)) {}
    Value(std::string_view value) : _content(std::string(value)) {}
    Value(std::string value) : _content(std::move(value)) {}
    Value(Bytes value) : _content(std::move(value)) {}
    Value(Date value) : _content(value) {}

    bool IsNull() const { return _content.index() == 0; }

    // Null where it is of another kind. Whole numbers are std::int64_t.
    template <class T> const T* Find() const { return std::get_if<T>(&_content); }

    // Throws where it is of another kind: who writes a value knows how it is read. An int is the low 32 bits
    // of a whole number.
    template <class T> T As() const
    {
        if constexpr (std::is_same_v<T, int>) {
            return static_cast<int>(As<std::int64_t>());
        } else {
            if (const T* value = Find<T>())
                return *value;
            FailToRead(Value(T()));
        }
    }

    template <class Visitor> decltype(auto) Visit(Visitor&& visitor) const
    {
        return std::visit(std::forward<Visitor>(visitor), _content);
    }

    // For the log.
    std::string ToText() const;

    bool operator==(const Value&) const = default;

private:
    [[noreturn]] void FailToRead(const Value& wanted) const;

    std::variant<std::monostate, bool, std::int64_t, float, double, std::string, Bytes, Date> _content;
};

} // namespace engine
