#pragma once

#include "engine/Types.h"
#include "engine/container/Inject.h"
#include "engine/tweens/Ease.h"

#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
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

// The key of something in content that is only looked up when it is needed, since its bundle may come later:
//     KeyOf<Sound> _hitSound = field("hitSound", "");
// The packer refuses a key that no bundle has. T is the class of an asset, a component that the template of
// that name has, or Term for a text in all languages. An empty key means nothing.
template <class T> struct KeyOf : std::string {
    using std::string::string;
    using std::string::operator=;
    explicit KeyOf(std::string key) : std::string(std::move(key)) {}
};

namespace detail {

FieldSource& CurrentFields();
[[noreturn]] void FailOnMissing(const char* name);

template <class E, E value> constexpr std::string_view SpelledEnumerator()
{
    std::string_view name = __PRETTY_FUNCTION__;
    name = name.substr(name.rfind("value = ") + 8);
    name.remove_suffix(1);
    // A value without a name is spelled as a cast.
    return name.front() == '(' ? std::string_view() : name.substr(name.rfind("::") + 2);
}

template <class E, int... values>
std::vector<std::string_view> Enumerators(std::integer_sequence<int, values...>)
{
    std::vector<std::string_view> names{SpelledEnumerator<E, static_cast<E>(values)>()...};
    while (!names.empty() && names.back().empty())
        names.pop_back();
    return names;
}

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
template <class T> struct FieldType<KeyOf<T>> : PlainType<FieldKind::Text> {
    static KeyOf<T> Read(FieldSource&, const FieldValue* value) { return KeyOf<T>(value->Text); }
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
template <class T> struct NamedType<KeyOf<T>> : std::type_identity<T> {};

template <class T> FieldNeed DescribeField(const char* name)
{
    using Named = typename NamedType<T>::type;
    FieldNeed need{
        .Name = name, .Kind = FieldType<T>::Kind, .Type = TagOf<Named>(), .TypeName = NameOf<Named>()};
    if constexpr (std::is_enum_v<T>)
        need.Enumerators = Enumerators<T>(std::make_integer_sequence<int, 64>());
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

// The result of `field("name")`. The type of the member that it initializes decides what is read.
class RequiredField {
public:
    explicit constexpr RequiredField(const char* name) : _name(name) {}

    template <class T>
        requires std::is_class_v<T>
    operator T&() const
    {
        T* object = Read<T*>(&detail::DescribeField<T*>);
        if (object == nullptr)
            detail::FailOnMissing(_name);
        return *object;
    }
    template <class T> operator T*() const { return Read<T*>(&detail::DescribeOptional<T*>); }

    // Template copies share the record.
    template <class T> operator std::shared_ptr<const T>() const
    {
        FieldSource& fields = detail::CurrentFields();
        const FieldValue* value = fields.Next(_name, &detail::DescribeField<T>);
        if (value == nullptr || !value->IsGiven)
            return std::make_shared<T>(detail::FieldType<T>::Read(fields, value));
        if (value->Shared == nullptr)
            value->Shared = std::make_shared<T>(detail::FieldType<T>::Read(fields, value));
        return std::static_pointer_cast<const T>(value->Shared);
    }

    template <class T> operator std::vector<T>() const
    {
        FieldSource& fields = detail::CurrentFields();
        const FieldValue* value = fields.Next(_name, &detail::DescribeList<T>);
        std::vector<T> list;
        if (value == nullptr) {
            // While the class is described, one element tells what all of them ask for.
            if constexpr (detail::FieldType<T>::Kind == FieldKind::Record)
                detail::FieldType<T>::Read(fields, nullptr);
            return list;
        }
        list.reserve(value->Parts.size());
        for (const FieldValue& part : value->Parts)
            list.push_back(detail::FieldType<T>::Read(fields, &part));
        return list;
    }

private:
    template <class Pointer> Pointer Read(FieldSource::Describe describe) const
    {
        FieldSource& fields = detail::CurrentFields();
        const FieldValue* value = fields.Next(_name, describe);
        // While the class is only described, its references refer to nobody.
        static const FieldValue nobody{.IsGiven = true};
        return detail::FieldType<Pointer>::Read(fields, value != nullptr ? value : &nobody);
    }

    const char* _name;
};

// The result of `field("name", value)`.
template <class Default> class DefaultedField {
public:
    constexpr DefaultedField(const char* name, Default value) : _name(name), _default(std::move(value)) {}

    template <class T> operator T() const
    {
        FieldSource& fields = detail::CurrentFields();
        const FieldValue* value = fields.Next(_name, &detail::DescribeOptional<T>);
        return value != nullptr && value->IsGiven ? detail::FieldType<T>::Read(fields, value) : T(_default);
    }

private:
    const char* _name;
    Default _default;
};

// Initializes a member of a component from its template. Every construction of a class has to make the same
// calls in the same order, or it throws: never put one into a branch.
//
//     Label& _title = field("title");                     // a component of the same template, or an asset
//     Sprite* _badge = field("badge");                    // null where the template has none
//     std::vector<Image*> _stars = field("stars");        // empty where the template has none
//     Seconds _duration = field("duration", 0.25s);       // values have a default
//     KeyOf<Sound> _sound = field("sound", "");           // something that is only looked up later
//     std::shared_ptr<const Path> _path = field("path");  // a struct that all copies share; it may refer to
//                                                         // assets, but not to parts of the template
// The members of such structs are fields in the same way.
constexpr RequiredField field(const char* name)
{
    return RequiredField(name);
}
template <class Default> constexpr DefaultedField<Default> field(const char* name, Default value)
{
    return {name, std::move(value)};
}

// The name of an enumerator whose value is from 0 to 63, for logs and reports.
template <class E>
    requires std::is_enum_v<E>
std::string_view NameOf(E value)
{
    static const std::vector<std::string_view> names =
        detail::Enumerators<E>(std::make_integer_sequence<int, 64>());
    return names.at(static_cast<std::size_t>(value));
}

// An event of an animation for which the component's code waits without a time limit:
//     AwaitedEvent _exploded = awaited("explode");    // raised by any clip
//     AwaitedEvent _popped = awaited("pop:explode");  // raised by the clip "pop"
// The packer refuses a template whose clips don't raise the event, since the code would wait for ever.
struct AwaitedEvent {
    std::string_view Name;
    std::string_view Clip;
};

AwaitedEvent awaited(const char* name);

} // namespace engine
