/*
 * Describes types at run time, so that a record can be walked through by untyped pointers.
 * ValueTypeOf makes a constant for a type, with its kind and the functions to handle it.
 * RecordClassOf constructs a record once while notes are taken, then pairs the notes with the
 * members by order. The two refer to each other through function pointers, so a class is described
 * only when it is asked for. Both return statics, which makes it possible to keep their addresses.
 */
#pragma once

#include "engine/container/ClassInfo.h"
#include "engine/data/Members.h"
#include "engine/data/Record.h"

#include <functional>
#include <map>
#include <nlohmann/json_fwd.hpp>
#include <string_view>
#include <unordered_map>

namespace engine {

struct RecordClass;

enum class ValueKind {
    Bool,
    Int, // also an enumeration
    Long,
    Float,
    Double,
    Text,
    Bytes,
    Date,
    Any,
    Json,
    List,
    Map,
    Optional,
    Record
};

// How to handle a member of a record without knowing its type.
struct ValueType {
    using Visitor = std::function<void(const std::string& key, const void* element)>;

    // Decides which of the pointers below can be set. The others stay null, so look at the kind
    // before calling one.
    ValueKind Kind;

    // For lists, maps, optionals. Only maps have keys.
    const ValueType& (*Element)() = nullptr;
    // The key is empty for lists and optionals. An empty optional gets no visit.
    void (*ForEach)(const void* whole, const Visitor& visit) = nullptr;
    // Returns the address of an element for the caller to fill. A list may move its elements as it
    // grows, so fill one before adding the next.
    void* (*Add)(void* whole, const std::string& key) = nullptr;
    void (*Clear)(void* whole) = nullptr;

    // A function and not a reference, so that a record can hold a list of its own type without
    // describing itself forever.
    const RecordClass& (*Class)() = nullptr;

    // Set if the type has its own to_json() or from_json().
    void (*ToJson)(const void* value, nlohmann::ordered_json& json) = nullptr;
    void (*FromJson)(const nlohmann::ordered_json& json, void* value) = nullptr;
};

// Describes the columns of a record (see Record.h) to JSON and the database.
struct RecordClass {
    struct Column {
        std::string_view Name;
        const ValueType* Type;
        // In bytes from the start of the record.
        std::size_t Offset;
        // An empty optional isn't written to JSON.
        bool IsLeftOut = false;
    };

    std::string_view Name;
    // In the order of the members.
    std::vector<Column> Columns;
    // The index of the column with the primary key.
    std::optional<std::size_t> Key;
};

namespace detail {

template <class T> inline constexpr bool isList = false;
template <class T> inline constexpr bool isList<std::vector<T>> = true;
template <class T> inline constexpr bool isMap = false;
// Only maps with std::string as the key count; a map by numbers falls through to Record in KindOf
// and is refused by ValueTypeOf.
template <class T, class... Rest> inline constexpr bool isMap<std::map<std::string, T, Rest...>> = true;
template <class T, class... Rest>
inline constexpr bool isMap<std::unordered_map<std::string, T, Rest...>> = true;

// The order matters where a type fits twice: Bytes is asked for before lists, so it stays one
// value even if it is a vector. An enumeration must have the size of an int, because it is read
// through an int pointer; a smaller one ends up as Record.
template <class T> consteval ValueKind KindOf()
{
    if constexpr (std::is_same_v<T, bool>)
        return ValueKind::Bool;
    else if constexpr (std::is_same_v<T, int> || (std::is_enum_v<T> && sizeof(T) == sizeof(int)))
        return ValueKind::Int;
    else if constexpr (std::is_same_v<T, std::int64_t>)
        return ValueKind::Long;
    else if constexpr (std::is_same_v<T, float>)
        return ValueKind::Float;
    else if constexpr (std::is_same_v<T, double>)
        return ValueKind::Double;
    else if constexpr (std::is_same_v<T, std::string>)
        return ValueKind::Text;
    else if constexpr (std::is_same_v<T, Bytes>)
        return ValueKind::Bytes;
    else if constexpr (std::is_same_v<T, Date>)
        return ValueKind::Date;
    else if constexpr (std::is_same_v<T, Value>)
        return ValueKind::Any;
    else if constexpr (std::is_same_v<T, JsonText>)
        return ValueKind::Json;
    else if constexpr (isList<T>)
        return ValueKind::List;
    else if constexpr (isMap<T>)
        return ValueKind::Map;
    else if constexpr (isOptional<T>)
        return ValueKind::Optional;
    else
        return ValueKind::Record;
}

template <class T> void ForEachElement(const void* whole, const ValueType::Visitor& visit)
{
    const T& elements = *static_cast<const T*>(whole);
    if constexpr (isMap<T>) {
        for (const auto& [key, element] : elements)
            visit(key, &element);
    } else if constexpr (isList<T>) {
        for (const auto& element : elements)
            visit({}, &element);
    } else if (elements.has_value()) {
        visit({}, &*elements);
    }
}

template <class T> void* AddElement(void* whole, const std::string& key)
{
    T& elements = *static_cast<T*>(whole);
    // A key that is already there gives its existing element, so a repeated key overwrites and
    // doesn't add. An optional starts anew with a fresh value.
    if constexpr (isMap<T>)
        return &elements[key];
    else if constexpr (isList<T>)
        return &elements.emplace_back();
    else
        return &elements.emplace();
}

// Assigns an empty T, which suits all three kinds, while an optional has no clear().
template <class T> void ClearElements(void* whole)
{
    *static_cast<T*>(whole) = T();
}

// Left undefined for other types, so that a requires expression can ask whether a type has
// elements.
template <class T> struct ElementOf;
template <class T> struct ElementOf<std::vector<T>> : std::type_identity<T> {};
template <class T> struct ElementOf<std::optional<T>> : std::type_identity<T> {};
template <class T, class... Rest>
struct ElementOf<std::map<std::string, T, Rest...>> : std::type_identity<T> {};
template <class T, class... Rest>
struct ElementOf<std::unordered_map<std::string, T, Rest...>> : std::type_identity<T> {};

} // namespace detail

template <class T> const RecordClass& RecordClassOf();

template <class T> const ValueType& ValueTypeOf()
{
    using Json = nlohmann::ordered_json;
    // Made at compile time. It holds only addresses of functions and runs none of them, so types
    // that contain each other come to an end.
    static constexpr ValueType type = [] {
        ValueType made{.Kind = detail::KindOf<T>()};
        if constexpr (detail::KindOf<T>() == ValueKind::Record) {
            if constexpr (std::is_aggregate_v<T>)
                made.Class = &RecordClassOf<T>;
            // The casts in these lambdas undo the untyped pointers, so the caller has to pass an
            // object of exactly this type.
            if constexpr (requires(Json& json, const T& value) { to_json(json, value); })
                made.ToJson = [](const void* value, Json& json) {
                    to_json(json, *static_cast<const T*>(value));
                };
            if constexpr (requires(const Json& json, T& value) { from_json(json, value); })
                made.FromJson = [](const Json& json, void* value) {
                    from_json(json, *static_cast<T*>(value));
                };
            // Stops the build for types that no kind fits, such as a class with constructors or an
            // enumeration of one byte, even if they have a to_json.
            static_assert(std::is_aggregate_v<T>, "Records can't have members of this type.");
        } else if constexpr (requires { typename detail::ElementOf<T>::type; } && !std::is_same_v<T, Bytes>) {
            made.Element = &ValueTypeOf<typename detail::ElementOf<T>::type>;
            made.ForEach = &detail::ForEachElement<T>;
            made.Add = &detail::AddElement<T>;
            made.Clear = &detail::ClearElements<T>;
        }
        return made;
    }();
    return type;
}

namespace detail {

// Throws where a member of the struct has no column.
void Name(RecordClass& record, const std::vector<ColumnNote>& notes, const std::vector<TypeTag>& members);

} // namespace detail

template <class T> const RecordClass& RecordClassOf()
{
    // Runs once for each T, at the first call. If it throws, nothing is kept and the next call
    // tries again.
    static const RecordClass described = [] {
        std::vector<detail::ColumnNote> notes;
        // While this is set, each member initialized by column() or key() leaves a note as it is
        // constructed, in the order of declaration. The pointer belongs to the thread, so records
        // described on other threads don't mix in. It is reset right after, as it points to a
        // local.
        detail::columnNotes = &notes;
        T whole;
        detail::columnNotes = nullptr;

        RecordClass record{.Name = NameOf<T>()};
        std::vector<TypeTag> types;
        const auto add = [&]<class Member>(const Member& member) {
            // The distance between the member and the whole object is the offset. It holds for
            // every other object of T as well.
            const auto offset =
                reinterpret_cast<const char*>(&member) - reinterpret_cast<const char*>(&whole);
            record.Columns.push_back(
                {.Type = &ValueTypeOf<Member>(), .Offset = static_cast<std::size_t>(offset)});
            types.push_back(TagOf<Member>());
        };
        // Visits the members in the order of declaration, the same as that of the notes, which
        // lets Name pair them by index. Until then the columns have no names.
        std::apply([&](const auto&... members) { (add(members), ...); }, detail::MembersOf(whole));
        detail::Name(record, notes, types);
        return record;
    }();
    return described;
}

} // namespace engine
