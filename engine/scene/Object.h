#pragma once

#include "engine/container/Container.h"
#include "engine/scene/Component.h"

#include <stdexcept>
#include <string>
#include <vector>

namespace engine {

// Each camera shows the objects of one layer.
enum class ObjectLayer { Default, UI };

// A thing in the scene: a transform and other components. It is destroyed with its parent object, or with the
// container in which it was made. Most objects are copies of templates (see Template.h):
//     auto& bubble = bubbleTemplate.Make<SpeechBubble>(_container, &parent);
//     bubble.object().SetActive(false);
class Object final : public Referable, public Bound {
public:
    // An empty object, with the same kind of transform as its parent.
    static Object& Make(Container& container, std::string name, Transform* parent = nullptr);
    // An object with one component and the transform that this needs.
    template <class T> static T& Make(Container& container, std::string name, Transform* parent = nullptr)
    {
        return Make(container, std::move(name), parent, TagOf<typename T::TransformType>()).template Add<T>();
    }

    const std::string& Name() const { return _name; }
    void SetName(std::string name) { _name = std::move(name); }
    Container& container() const { return _container; }
    Transform& transform() const { return *_transform; }

    // The object's own switch, whether or not its parents are active.
    bool IsActive() const { return _isActive; }
    // Whether the object and all its parents are active. Only then it is seen and ticks.
    bool IsActiveInTree() const { return _isActiveInTree; }
    void SetActive(bool isActive);

    // Null for a root.
    Object* Parent() const;

    ObjectLayer Layer() const { return _layer; }
    // Sets the layer of this object and all its descendants.
    void SetLayer(ObjectLayer layer);

    // The first component that is a T, which may be an interface. Null where there is none.
    template <class T> T* Find() const;
    template <class T> T& Get() const;
    // Searches this object, then its descendants depth-first.
    template <class T> T* FindBelow(bool alsoInactive = false) const;
    template <class T> std::vector<T*> AllBelow(bool alsoInactive = false) const;
    // Searches from this object upwards.
    template <class T> T* FindAbove() const;
    // The new component's fields have their defaults.
    template <class T> T& Add() { return static_cast<T&>(Add(ClassOf<T>())); }
    const std::vector<Component*>& Components() const { return _components; }

    // Deactivates the object now and destroys it at the end of the frame.
    void Destroy();
    void DestroyNow();

    // For the engine only.
    void End() override { DestroyNow(); }
    static void FreeDestroyed();

    // Allocate() makes an object without components. Reserve() takes the memory of a component, so that
    // others can refer to it before Construct() makes it.
    static Object& Allocate(Container& container, std::string name);
    void* Reserve(const ComponentClass& type);
    // Constructs a reserved component. If its constructor throws, calls GiveUp() and passes the exception on.
    void Construct(void* reserved, const ComponentClass& type, FieldSource& fields);
    // Removes a reserved component that wasn't constructed and frees its memory.
    void GiveUp(void* reserved, const ComponentClass& type);
    // Discard() frees an object without children, DiscardTree() one with all its descendants. Neither calls a
    // hook.
    void Discard();
    void DiscardTree();
    void SetInitialState(bool isActive, ObjectLayer layer)
    {
        _isActive = isActive;
        _layer = layer;
    }
    // Calls the hooks of this object and those below it, which are complete now.
    void Awake();

    // The component that is being constructed gets its object and class from here.
    struct PartUnderConstruction {
        Object* Owner = nullptr;
        const ComponentClass* Class = nullptr;
    };
    static PartUnderConstruction UnderConstruction;

private:
    friend class Component;
    friend class Transform;

    Object(Container& container, std::string name) : _name(std::move(name)), _container(container) {}
    ~Object() = default;

    static Object& Make(Container& container, std::string name, Transform* parent, TypeTag transform);
    Component& Add(const ClassInfo& type);
    void CallAwake();
    void CallOnDestroy();
    void Free(Component& component);
    void UpdateActiveInTree();
    const std::vector<Transform*>& ChildTransforms() const;
    static const Object& ObjectOf(const Transform& transform);
    template <class T> void Collect(std::vector<T*>& found, bool alsoInactive, bool onlyFirst) const;

    std::string _name;
    Container& _container;
    Transform* _transform = nullptr;
    std::vector<Component*> _components;
    ObjectLayer _layer = ObjectLayer::Default;
    bool _isActive = true;
    bool _isActiveInTree = false;
    bool _isAwake = false;
};

template <class T> T* Object::Find() const
{
    for (Component* component : _components)
        if (T* found = dynamic_cast<T*>(component))
            return found;
    return nullptr;
}

template <class T> T& Object::Get() const
{
    if (T* found = Find<T>())
        return *found;
    throw std::logic_error("'" + _name + "' has no " + std::string(NameOf<T>()) + ".");
}

template <class T> void Object::Collect(std::vector<T*>& found, bool alsoInactive, bool onlyFirst) const
{
    if (!alsoInactive && !_isActiveInTree)
        return;
    for (Component* component : _components)
        if (T* match = dynamic_cast<T*>(component))
            found.push_back(match);
    for (const Transform* child : ChildTransforms()) {
        if (onlyFirst && !found.empty())
            return;
        ObjectOf(*child).Collect(found, alsoInactive, onlyFirst);
    }
}

template <class T> T* Object::FindBelow(bool alsoInactive) const
{
    std::vector<T*> found;
    Collect(found, alsoInactive, true);
    return found.empty() ? nullptr : found.front();
}

template <class T> std::vector<T*> Object::AllBelow(bool alsoInactive) const
{
    std::vector<T*> found;
    Collect(found, alsoInactive, false);
    return found;
}

template <class T> T* Object::FindAbove() const
{
    for (const Object* object = this; object != nullptr; object = object->Parent())
        if (T* found = object->Find<T>())
            return found;
    return nullptr;
}

} // namespace engine
