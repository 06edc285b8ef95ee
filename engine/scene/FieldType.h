#pragma once

#include "engine/Enumerators.h"
#include "engine/Types.h"
#include "engine/container/ClassInfo.h"
#include "engine/tweens/Ease.h"

#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

namespace engine {

// Field types and how templates write them.
enum class FieldKind {
    Bool,      // true
    Int,       // 3
    Float,     // 0.5, also for times in seconds
    Text,      // "text"
    Vector,    // [1, 2], [1, 2, 3], 1 for all the same, or for a colour "#RRGGBB" or "#RRGGBBAA"
    Enum,      // "Ceiling": the name of an enumerator
    Ease,      // "OutQuad", "InBack(1.15)"
    Reference, // a part of the same template by its path, or an asset by its key
    Record,    // {...}: a struct whose members are fields themselves
    Method,    // "path:Method"
    Event,     // nothing: the code waits for an event that the animation's clips have to raise
};

// A field as its class declares it. Templates are checked against it.
struct FieldNeed {
    std::string Name;
    FieldKind Kind;
    // The T of a T&, T* or KeyOf<T>, else the type of the field itself.
    TypeTag Type = nullptr;
    std::string_view TypeName;
    bool IsList = false;
    // The field has a default or may be null.
    bool IsOptional = false;
    // For Enum: the names of the values, from 0 on.
    std::vector<std::string_view> Enumerators;
    // For Record: its own fields.
    std::vector<FieldNeed> Members;
};

// A value as a template holds it, ready to be copied into a new object.
struct FieldValue {
    bool IsGiven = false;
    int Integer = 0;
    Vec4 Numbers{0};
    std::string Text;
    Ease ease;
    // The asset that a reference names. If it is null, Integer is the index of a component in
    // Template::Parts() or, for an Object, -1 minus the index in Template::Nodes().
    void* Asset = nullptr;
    const void* Method = nullptr;
    // Elements of a list, or members of a record in the order of their declaration.
    std::vector<FieldValue> Parts;
    // For a field of type shared_ptr<const T>: the first copy of the template makes the record, later ones
    // share it.
    mutable std::shared_ptr<const void> Shared;
};

// Gives a component under construction its template's values, in the order in which its fields ask.
class FieldSource {
public:
    using Describe = FieldNeed (*)(const char* name);

    // The value of the next field. Null while a class is only described.
    virtual const FieldValue* Next(const char* name, Describe describe) = 0;
    // The component, object or asset that the value refers to, as a pointer to that type.
    virtual void* Refer(const FieldValue& value, TypeTag type) = 0;
    // Between Enter() and Leave(), Next() returns the members of the record. It is null while a class is only
    // described.
    virtual void Enter(const FieldValue* record) = 0;
    virtual void Leave() = 0;

protected:
    ~FieldSource() = default;
};

namespace detail {

// How the values of a type are described and read.
template <class T> struct FieldType {
    static constexpr FieldKind Kind = std::is_enum_v<T> ? FieldKind::Enum : FieldKind::Record;

    static T Read(FieldSource& fields, const FieldValue* value)
    {
        if constexpr (std::is_enum_v<T>) {
            return static_cast<T>(value->Integer);
        } else {
            // The members ask for their values while the record is made.
            struct Inside {
                FieldSource& fields;
                Inside(FieldSource& source, const FieldValue* record) : fields(source)
                {
                    fields.Enter(record);
                }
                ~Inside() { fields.Leave(); }
            } inside(fields, value);
            return T{};
        }
    }
};

template <FieldKind kind> struct PlainType {
    static constexpr FieldKind Kind = kind;
};
template <> struct FieldType<bool> : PlainType<FieldKind::Bool> {
    static bool Read(FieldSource&, const FieldValue* value) { return value->Integer != 0; }
};
template <> struct FieldType<int> : PlainType<FieldKind::Int> {
    static int Read(FieldSource&, const FieldValue* value) { return value->Integer; }
};
template <> struct FieldType<float> : PlainType<FieldKind::Float> {
    static float Read(FieldSource&, const FieldValue* value) { return value->Numbers.x; }
};
template <> struct FieldType<Seconds> : PlainType<FieldKind::Float> {
    static Seconds Read(FieldSource&, const FieldValue* value) { return Seconds(value->Numbers.x); }
};
template <> struct FieldType<std::string> : PlainType<FieldKind::Text> {
    static std::string Read(FieldSource&, const FieldValue* value) { return value->Text; }
};
template <> struct FieldType<Vec2> : PlainType<FieldKind::Vector> {
    static Vec2 Read(FieldSource&, const FieldValue* value) { return Vec2(value->Numbers); }
};
template <> struct FieldType<Vec3> : PlainType<FieldKind::Vector> {
    static Vec3 Read(FieldSource&, const FieldValue* value) { return Vec3(value->Numbers); }
};
template <> struct FieldType<Vec4> : PlainType<FieldKind::Vector> {
    static Vec4 Read(FieldSource&, const FieldValue* value) { return value->Numbers; }
};
template <> struct FieldType<Color> : PlainType<FieldKind::Vector> {
    static Color Read(FieldSource&, const FieldValue* value)
    {
        const Vec4& c = value->Numbers;
        return {.R = c.x, .G = c.y, .B = c.z, .A = c.w};
    }
};
template <> struct FieldType<Ease> : PlainType<FieldKind::Ease> {
    static Ease Read(FieldSource&, const FieldValue* value) { return value->ease; }
};
template <class T> struct FieldType<T*> : PlainType<FieldKind::Reference> {
    static T* Read(FieldSource& fields, const FieldValue* value)
    {
        return value->IsGiven ? static_cast<T*>(fields.Refer(*value, TagOf<std::remove_const_t<T>>()))
                              : nullptr;
    }
};

// The type that FieldNeed::Type names for a field of type T.
template <class T> struct NamedType : std::type_identity<T> {};
template <class T> struct NamedType<T*> : std::type_identity<std::remove_const_t<T>> {};

template <class T> FieldNeed DescribeField(const char* name)
{
    using Named = typename NamedType<T>::type;
    FieldNeed need{
        .Name = name, .Kind = FieldType<T>::Kind, .Type = TagOf<Named>(), .TypeName = NameOf<Named>()};
    if constexpr (std::is_enum_v<T>)
        need.Enumerators = EnumeratorsOf<T>();
    return need;
}

template <class T> FieldNeed DescribeOptional(const char* name)
{
    FieldNeed need = DescribeField<T>(name);
    need.IsOptional = true;
    return need;
}

template <class T> FieldNeed DescribeList(const char* name)
{
    FieldNeed need = DescribeOptional<T>(name);
    need.IsList = true;
    return need;
}

} // namespace detail

} // namespace engine
