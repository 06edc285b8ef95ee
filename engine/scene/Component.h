#pragma once

#include "engine/List.h"
#include "engine/Types.h"
#include "engine/container/Inject.h"
#include "engine/container/Owner.h"
#include "engine/scene/Field.h"
#include "engine/scene/Handle.h"

#include <functional>
#include <string>
#include <vector>

namespace engine {

class ComponentClass;
class ContentCheck;

struct StartLink : Link {};
struct TickLink : Link {};

// A part of a scene object:
//
//     class ClockWidget : public Component, public Tickable {   // ticks while it is enabled
//     private:
//         void Tick() override;
//
//         Clock& _clock = inject;                               // a service, see Container.h
//         Label& _label = field("label");                       // filled by the template, see Field.h
//     };
//
// Its source registers the class, so that templates can name it: REGISTER_COMPONENT(ClockWidget);
//
// Work begins in the hooks, not in the constructor. What a component has begun, like tasks and subscriptions,
// ends with it.
class Component : public Referable, public Owner, public StartLink, public TickLink {
public:
    // The kind of transform that the object needs: Transform in the world, RectTransform under a canvas.
    using TransformType = Transform;

    Component();
    virtual ~Component() = default;

    // Called when the object is made, even if it is inactive. All other parts of its template exist by then.
    virtual void Awake() {}
    // Called in the first frame in which the component is enabled and its object active, before the tick.
    virtual void Start() {}
    virtual void OnEnable() {}
    virtual void OnDisable() {}
    virtual void OnDestroy() {}
    // Called by the packer for each template that has this component, to refuse what would fail or hang in
    // the game. The fields are filled, but there are no collaborators. See engine/assets/ContentCheck.h.
    virtual void CheckContent(ContentCheck&) {}

    Object& object() const { return *_object; }
    Transform& transform() const;

    // The component's own switch, whether or not its object is active.
    bool IsEnabled() const { return _isEnabled; }
    void SetEnabled(bool isEnabled);
    // Whether the component is enabled and its object active, with all objects above.
    bool IsEnabledInTree() const { return _isRunning; }

    const ComponentClass& Class() const { return *_class; }

    // Called once a frame by Frame::Run().
    static void StartAndTick();

private:
    friend class Object;

    void UpdateRunning();

    Object* _object;
    const ComponentClass* _class;
    Tickable* _tickable = nullptr;
    bool _isEnabled = true;
    bool _isRunning = false;
    bool _hasStarted = false;
};

// Describes a component class to templates and the packer.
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
    // The class of transform that the component needs.
    TypeTag TransformTag() const { return _transformTag; }
    const Method* FindMethod(std::string_view name) const;
    // The component at this address as the given class or interface, or null where it isn't one. Works also
    // before the component is constructed.
    void* Cast(void* whole, TypeTag tag) const;
    bool Is(TypeTag tag) const;
    Component& ToComponent(void* whole) const
    {
        return *static_cast<Component*>(Cast(whole, TagOf<Component>()));
    }
    // The fields that templates fill, in declaration order. The first call constructs a throw-away component
    // to find them.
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

// A component's method that a template names. Calling it does nothing if the template names none.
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

// Further arguments are the bases and interfaces by which fields of other components may refer to this one.
// Methods that templates may name follow:
//     REGISTER_COMPONENT(InfoPopup, Popup).With("OnClose", &InfoPopup::OnClose);
#define REGISTER_COMPONENT(Type, ...)                                                                        \
    [[maybe_unused]] static const ::engine::ComponentClass& registered##Type =                               \
        ::engine::ComponentClass::Register<Type __VA_OPT__(, ) __VA_ARGS__>()

} // namespace engine
