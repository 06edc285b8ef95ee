#pragma once

#include "engine/scene/FieldType.h"

#include <utility>

namespace engine {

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

template <class T> struct FieldType<KeyOf<T>> : PlainType<FieldKind::Text> {
    static KeyOf<T> Read(FieldSource&, const FieldValue* value) { return KeyOf<T>(value->Text); }
};
template <class T> struct NamedType<KeyOf<T>> : std::type_identity<T> {};

FieldSource& CurrentFields();
[[noreturn]] void FailOnMissing(const char* name);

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
