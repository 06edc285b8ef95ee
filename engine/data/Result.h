#pragma once

#include <optional>
#include <string>
#include <utility>

namespace engine {

// A value, or what went wrong on the way to it: `if (!level) Log::E(Tag, level.Error());`
template <class T> class [[nodiscard]] Result {
public:
    Result(T value) : _value(std::move(value)) {}
    static Result Failed(std::string error)
    {
        Result result;
        result._error = std::move(error);
        return result;
    }

    explicit operator bool() const { return _value.has_value(); }
    T& operator*() { return *_value; }
    const T& operator*() const { return *_value; }
    T* operator->() { return &*_value; }
    const T* operator->() const { return &*_value; }

    const std::string& Error() const { return _error; }

private:
    Result() = default;

    std::optional<T> _value;
    std::string _error;
};

} // namespace engine
