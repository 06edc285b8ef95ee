#pragma once

#include "engine/container/TypeTag.h"
#include "engine/data/Value.h"

#include <optional>
#include <string>
#include <type_traits>
#include <utility>
#include <vector>

namespace engine {

namespace detail {

// What column() or key() says about a member. RecordClassOf() collects these notes while it constructs a
// record.
struct ColumnNote {
    const char* Name;
    bool IsKey;
    bool IsLeftOut;
    TypeTag Type;
};
inline constinit thread_local std::vector<ColumnNote>* columnNotes = nullptr;

// Stops the notes for as long as it exists: the members of a nested record belong to its own class.
class WithoutNotes {
public:
    WithoutNotes() : _notes(std::exchange(columnNotes, nullptr)) {}
    ~WithoutNotes() { columnNotes = _notes; }
    WithoutNotes(const WithoutNotes&) = delete;
    WithoutNotes& operator=(const WithoutNotes&) = delete;

private:
    std::vector<ColumnNote>* _notes;
};

struct NoDefault {};

template <class T> inline constexpr bool isOptional = false;
template <class T> inline constexpr bool isOptional<std::optional<T>> = true;

// The default nullptr is for optionals only: they are written as null while they are empty.
template <class T, class Default>
concept Initializes =
    std::is_same_v<Default, NoDefault> ||
    (std::is_same_v<Default, std::nullptr_t> ? isOptional<T> : std::is_constructible_v<T, const Default&>);

template <class Default> class ColumnName {
public:
    constexpr ColumnName(const char* name, bool isKey, Default value)
        : _name(name), _isKey(isKey), _default(std::move(value))
    {
    }

    template <class T>
        requires Initializes<T, Default>
    operator T() const
    {
        if (columnNotes != nullptr)
            columnNotes->push_back({_name, _isKey, std::is_same_v<Default, std::nullopt_t>, TagOf<T>()});
        const WithoutNotes quiet;
        if constexpr (std::is_same_v<Default, NoDefault> || std::is_same_v<Default, std::nullptr_t>)
            return T();
        else
            return T(_default);
    }

private:
    const char* _name;
    bool _isKey;
    Default _default;
};

} // namespace detail

// A record is a plain struct whose members all have a name, by which they are known in the database and in
// JSON:
//     struct Reward {
//         int Type = column("reward_type");
//         Value Amount = column("amount", 1);                        with a default
//         std::optional<int> Level = column("level", std::nullopt);  left out of JSON while it is empty,
//         std::optional<int> Place = column("place", nullptr);       or written as null
//     };
// Numbers, enumerations, texts, bytes, dates, values of any kind and other records can be members, and
// vectors, optionals and maps by text of all these.
constexpr auto column(const char* name)
{
    return detail::ColumnName<detail::NoDefault>(name, false, {});
}
template <class Default> constexpr auto column(const char* name, Default value)
{
    return detail::ColumnName<Default>(name, false, std::move(value));
}

// The primary key of the record in the database: a text or a whole number.
constexpr auto key(const char* name)
{
    return detail::ColumnName<detail::NoDefault>(name, true, {});
}
template <class Default> constexpr auto key(const char* name, Default value)
{
    return detail::ColumnName<Default>(name, true, std::move(value));
}

// A piece of JSON that is kept as it came, to be read once its type is known.
struct JsonText {
    std::string Text = "null";

    bool operator==(const JsonText&) const = default;
};

} // namespace engine
