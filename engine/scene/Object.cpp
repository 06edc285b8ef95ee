/*
 * Builds scene objects, runs their components' hooks and takes them apart again. A component comes
 * about in two steps: Reserve() takes its memory and lists it, then Construct() fills that memory,
 * with `UnderConstruction` telling the new part its object and class. Awake() wakes the whole tree
 * before it works out which objects are active. Destroy() only switches an object off and queues
 * it, and FreeDestroyed() later calls DestroyNow(), which runs the hooks top-down and then frees
 * the tree from the leaves up.
 */
#include "engine/scene/Object.h"

#include "engine/scene/Transform.h"

namespace engine {

namespace {

// Objects that are destroyed at the end of the frame.
std::vector<Handle<Object>>& Destroyed()
{
    static auto& objects = *new std::vector<Handle<Object>>;
    return objects;
}

// For components that no template fills: every field keeps its default.
class Defaults final : public FieldSource {
public:
    const FieldValue* Next(const char*, Describe) override
    {
        static const FieldValue missing;
        return &missing;
    }
    void* Refer(const FieldValue&, TypeTag) override { return nullptr; }
    void Enter(const FieldValue*) override {}
    void Leave() override {}
};

} // namespace

Object::PartUnderConstruction Object::UnderConstruction;

Object& Object::Allocate(Container& container, std::string name)
{
    Object* object = ::new (container.Allocate(sizeof(Object))) Object(container, std::move(name));
    container.Hold(*object);
    return *object;
}

void* Object::Reserve(const ComponentClass& type)
{
    void* whole = _container.Allocate(type.Info().Size);
    // From here until Construct() has run, this entry points to raw memory, so nothing may call
    // the component yet.
    _components.push_back(&type.ToComponent(whole));
    if (void* transform = type.Cast(whole, TagOf<Transform>()))
        _transform = static_cast<Transform*>(transform);
    return whole;
}

void Object::Construct(void* reserved, const ComponentClass& type, FieldSource& fields)
{
    UnderConstruction = {.Owner = this, .Class = &type};
    try {
        _container.ConstructAt(reserved, type.Info(), &fields);
    } catch (...) {
        GiveUp(reserved, type);
        throw;
    }
    type.ToComponent(reserved)._tickable = type.Info().AsTickable(reserved);
}

void Object::GiveUp(void* reserved, const ComponentClass& type)
{
    std::erase(_components, &type.ToComponent(reserved));
    _container.Free(reserved, type.Info().Size);
}

Object& Object::Make(Container& container, std::string name, Transform* parent)
{
    return Make(container, std::move(name), parent,
                parent != nullptr ? parent->Class().Info().Tag : TagOf<Transform>());
}

Object& Object::Make(Container& container, std::string name, Transform* parent, TypeTag transform)
{
    Object& object = Allocate(container, std::move(name));
    Defaults defaults;
    const ComponentClass& type = *ComponentClass::Find(transform);
    object.Construct(object.Reserve(type), type, defaults);
    object.transform().SetParent(parent, Placement::KeepLocal);
    object.Awake();
    return object;
}

Component& Object::Add(const ClassInfo& info)
{
    const ComponentClass* type = ComponentClass::Find(info.Tag);
    if (type == nullptr)
        throw std::logic_error(std::string(info.Name) + " is not registered as a component.");
    Defaults defaults;
    void* whole = Reserve(*type);
    Construct(whole, *type, defaults);
    Component& component = type->ToComponent(whole);
    // An object that isn't awake yet calls the hook later, in CallAwake(), with those of its other
    // components.
    if (_isAwake) {
        component.Awake();
        component.UpdateRunning();
    }
    return component;
}

void Object::Free(Component& component)
{
    Tween::LoseTarget(&component);
    const ClassInfo& info = component.Class().Info();
    // Gives the start of the whole object, the address that Reserve() got, even where Component is
    // a later base. It has to be read before Destroy() ends the object.
    void* memory = dynamic_cast<void*>(&component);
    info.Destroy(memory);
    _container.Free(memory, info.Size);
}

void Object::Awake()
{
    CallAwake();
    UpdateActiveInTree();
}

void Object::CallAwake()
{
    // The flag is set before the hooks run, so a nested or second call returns at once.
    if (std::exchange(_isAwake, true))
        return;
    const Container::Running running(&_container);
    for (std::size_t i = 0; i < _components.size(); ++i)
        _components[i]->Awake();
    for (std::size_t i = 0; i < ChildTransforms().size(); ++i)
        ChildTransforms()[i]->object().CallAwake();
}

void Object::SetActive(bool isActive)
{
    if (_isActive == isActive)
        return;
    _isActive = isActive;
    UpdateActiveInTree();
}

// A hook may switch this object or others on and off again, so each step looks at how things are now.
void Object::UpdateActiveInTree()
{
    const Object* parent = Parent();
    _isActiveInTree = _isActive && (parent == nullptr || parent->_isActiveInTree);
    // Counts by index because a hook may add a component, and a growing vector would invalidate
    // iterators.
    for (std::size_t i = 0; i < _components.size(); ++i)
        _components[i]->UpdateRunning();
    for (std::size_t i = 0; i < ChildTransforms().size(); ++i) {
        Object& child = ChildTransforms()[i]->object();
        // Once this object is awake, a child whose state is already right is skipped with all
        // below it. For example, a child with its own switch off stays inactive when this object
        // becomes active.
        if (child._isActiveInTree != (child._isActive && _isActiveInTree) || !_isAwake)
            child.UpdateActiveInTree();
    }
}

void Object::SetLayer(ObjectLayer layer)
{
    _layer = layer;
    for (const Transform* child : ChildTransforms())
        child->object().SetLayer(layer);
}

Object* Object::Parent() const
{
    const Transform* parent = _transform->Parent();
    return parent != nullptr ? &parent->object() : nullptr;
}

const std::vector<Transform*>& Object::ChildTransforms() const
{
    return _transform->Children();
}

const Object& Object::ObjectOf(const Transform& transform)
{
    return transform.object();
}

void Object::Destroy()
{
    SetActive(false);
    // Stored as a handle, so an object that is freed earlier, say with its parent, leaves an empty
    // entry that FreeDestroyed() passes over.
    Destroyed().push_back(this);
}

void Object::FreeDestroyed()
{
    // A destroy hook may destroy more.
    for (std::size_t i = 0; i < Destroyed().size(); ++i)
        if (Object* object = Destroyed()[i].Get())
            object->DestroyNow();
    Destroyed().clear();
}

void Object::DestroyNow()
{
    // Switched off first, then told, then freed: the OnDestroy hooks still find the whole tree in
    // place.
    SetActive(false);
    CallOnDestroy();
    DiscardTree();
}

void Object::CallOnDestroy()
{
    const Container::Running running(&_container);
    for (std::size_t i = 0; i < _components.size(); ++i)
        _components[i]->OnDestroy();
    for (std::size_t i = 0; i < ChildTransforms().size(); ++i)
        ChildTransforms()[i]->object().CallOnDestroy();
}

void Object::DiscardTree()
{
    // Counts on a child leaving this list when it is freed, else the loop wouldn't end.
    while (!ChildTransforms().empty())
        ChildTransforms().back()->object().DiscardTree();
    Discard();
}

void Object::Discard()
{
    // Handles are emptied first, so that they no longer lead here while the components are torn
    // down.
    Forget();
    while (!_components.empty()) {
        Component& component = *_components.back();
        _components.pop_back();
        Free(component);
    }
    // Copied out, because the member is gone after the destructor call.
    Container& container = _container;
    this->~Object();
    container.Free(this, sizeof(Object));
}

} // namespace engine
