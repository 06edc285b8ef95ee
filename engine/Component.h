#pragma once

#include "engine/Field.h"
#include "engine/Handle.h"
#include "engine/Inject.h"
#include "engine/List.h"
#include "engine/Owner.h"
#include "engine/Types.h"

#include <functional>
#include <string>
#include <vector>

namespace engine {

class ComponentClass;

struct StartLink : Link {};
struct TickLink : Link {};

// A part of a scene object. Templates name it by its class, so its source registers it:
//     REGISTER_COMPONENT(ClockWidget);
// Its fields come from the container and from the template; work begins in the hooks. One that derives from
// Tickable ticks while it is enabled. What it has begun, like tasks and subscriptions, goes with it.
class Component : public Referable, public Owner, public StartLink, public TickLink {
public:
    // What its object has to be placed by.
    using TransformType = Transform;

    Component();
    virtual ~Component() = default;

    // When the object is made, also while it is inactive. All parts of the template exist.
    virtual void Awake() {}
    // In the first frame in which it is active, before it ticks.
    virtual void Start() {}
    virtual void OnEnable() {}
    virtual void OnDisable() {}
    virtual void OnDestroy() {}

    Object& object() const { return *_object; }
    Transform& transform() const;

    // Apart from whether the object is active.
    bool IsEnabled() const { return _isEnabled; }
    void SetEnabled(bool isEnabled);
    bool IsEnabledInTree() const { return _isRunning; }

    const ComponentClass& Class() const { return *_class; }

    // Once a frame, by the frame.
    static void StartAndTick();

private:
    friend class Object;

    void UpdateRunning();

    Object* _object;
    const ComponentClass* _class;
    Tickable* _tickable = nullptr;
    bool _isEnabled = true;
    // Enabled, on an object that is active in the tree.
    bool _isRunning = false;
    bool _hasStarted = false;
};

// What templates and the packer know of a component's class.
class ComponentClass {
public:
    // A method that a template may name, for a button's click or an animation's event.
    struct Method {
        std::string Name;
        std::function<void(Component&)> Call;
    };
    struct Base {
        TypeTag Tag;
        void* (*Cast)(void* whole);
    };

    template <class T, class... Bases> static ComponentClass& Register();
    template <class T> ComponentClass& With(std::string name, void (T::*method)())
    {
        _methods.push_back(
            {std::move(name), [method](Component& component) { (static_cast<T&>(component).*method)(); }});
        return *this;
    }

    static const ComponentClass* Find(std::string_view name);
    static const ComponentClass* Find(TypeTag tag);
    static std::vector<const ComponentClass*> All();
    // Whether templates refer to components by this type: a component's class, a base or an interface.
    static bool IsReferredTo(TypeTag tag);

    const ClassInfo& Info() const { return *_info; }
    std::string_view Name() const { return _info->Name; }
    // The class of transform that it needs.
    TypeTag TransformTag() const { return _transformTag; }
    const Method* FindMethod(std::string_view name) const;
    // The object as the given class or interface, or null where it isn't one. It need not be constructed yet,
    // which is why it goes by its memory.
    void* Cast(void* whole, TypeTag tag) const;
    bool Is(TypeTag tag) const;
    Component& ToComponent(void* whole) const
    {
        return *static_cast<Component*>(Cast(whole, TagOf<Component>()));
    }
    // The fields that its templates fill, in order. The class is constructed once to find out.
    const std::vector<FieldNeed>& Fields() const;

private:
    const ClassInfo* _info;
    TypeTag _transformTag;
    std::vector<Base> _bases;
    std::vector<Method> _methods;
    mutable std::vector<FieldNeed> _fields;
    mutable bool _isDescribed = false;

    static ComponentClass& Add(ComponentClass type);
    template <class T, class Wanted> static void* Upcast(void* whole)
    {
        return static_cast<Wanted*>(static_cast<T*>(whole));
    }
};

// A method that a template names. Calling one that is not set does nothing.
//     BoundMethod _onClick = field("onClick", BoundMethod());
class BoundMethod {
public:
    BoundMethod() = default;
    BoundMethod(Component& component, const ComponentClass::Method& method)
        : _component(&component), _method(&method)
    {
    }

    void operator()() const
    {
        if (_method != nullptr)
            _method->Call(*_component);
    }

private:
    Component* _component = nullptr;
    const ComponentClass::Method* _method = nullptr;
};

namespace detail {
template <> struct FieldType<BoundMethod> : PlainType<FieldKind::Method> {
    static BoundMethod Read(FieldSource& fields, const FieldValue* value)
    {
        return {*static_cast<Component*>(fields.Refer(*value, TagOf<Component>())),
                *static_cast<const ComponentClass::Method*>(value->Method)};
    }
};
} // namespace detail

template <class T, class... Bases> ComponentClass& ComponentClass::Register()
{
    ComponentClass type;
    type._info = &ClassOf<T>();
    type._transformTag = TagOf<typename T::TransformType>();
    type._bases = {
        {TagOf<T>(), [](void* whole) { return whole; }},
        {TagOf<Component>(), &Upcast<T, Component>},
        {TagOf<Bases>(), &Upcast<T, Bases>}
        ...
    };
    return Add(std::move(type));
}

// Further arguments are the bases and interfaces under which templates and other components refer to it.
// Methods for templates follow: REGISTER_COMPONENT(InfoPopup, Popup).With("OnClose", &InfoPopup::OnClose);
#define REGISTER_COMPONENT(Type, ...)                                                                        \
    [[maybe_unused]] static const ::engine::ComponentClass& registered##Type =                               \
        ::engine::ComponentClass::Register<Type __VA_OPT__(, ) __VA_ARGS__>()

} // namespace engine
