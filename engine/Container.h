#pragma once

#include "engine/Arena.h"
#include "engine/ClassInfo.h"
#include "engine/Completion.h"
#include "engine/Inject.h"
#include "engine/List.h"
#include "engine/Owner.h"

#include <functional>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

namespace engine {

class TaskFrame;

// Something that ends at once when its container is closed: a tween, a subscription.
class Bound : public Link {
public:
    virtual void End() = 0;

protected:
    ~Bound() = default;
};

struct Order {
    int Value = 0;
};

// Makes objects, gives them their collaborators and ends them. Containers nest: an object also gets what the
// containers above have. Bind everything first, then Open().
class Container {
public:
    explicit Container(std::string name = "container");
    Container(Container& parent, std::string name);
    // Tears down at once, so only for containers whose tasks don't run now. Others are closed.
    ~Container();

    Container(const Container&) = delete;
    Container& operator=(const Container&) = delete;

    // One object, made by Open(); until then only its address may be used. It answers to its own class and to
    // the given interfaces. Hooks run in order, equal ones as they were added.
    template <class T, class... Interfaces> T& Add(Order order = {});
    // Made when it is first asked for.
    template <class T, class... Interfaces> void AddLazy();
    // Made anew for each field that asks for it.
    template <class T> void AddTransient();
    // An object that lives elsewhere, at least as long as this container.
    template <class T, class As = T> void AddExisting(T& object)
    {
        Bind(TagOf<As>(), {static_cast<As*>(&object)});
    }

    // Constructs everything, then runs the initialize hooks. Between the two comes what else has to be ready
    // for them.
    void Open(const std::function<void()>& beforeHooks = {});

    template <class T> T* Find() { return static_cast<T*>(Resolve(TagOf<T>())); }
    template <class T> T& Get() { return *static_cast<T*>(Require(TagOf<T>(), NameOf<T>())); }

    // Makes an object that lives as long as the container. It has no hooks.
    template <class T> T& Create() { return *static_cast<T*>(Create(ClassOf<T>())); }
    void* Create(const ClassInfo& type);

    struct Deleter {
        Container* container;
        const ClassInfo* type;
        void operator()(void* object) const { container->Destroy(*type, object); }
    };
    template <class T> using Owned = std::unique_ptr<T, Deleter>;

    // Makes an object that its holder may end earlier.
    template <class T>
        requires std::is_base_of_v<Owner, T>
    Owned<T> CreateOwned()
    {
        return Owned<T>(static_cast<T*>(Construct(ClassOf<T>())), Deleter{this, &ClassOf<T>()});
    }

    // A container below this one, which owns it.
    Container& AddChild(std::string name);

    // Drops what the tasks of this container and those below wait for. They never go on, and nobody is told.
    void Stop();

    // Ends waits, tweens, ticks and subscriptions at once, also below. The objects go at the end of the
    // frame. For children only: the parent frees the container then. `co_await container.Closed()` waits for
    // it.
    void Close();
    bool IsClosed() const { return _state == State::Closed; }
    Completion& Closed() { return _closed; }

    bool IsWithin(const Container& other) const;
    Container* Parent() const { return _parent; }
    const std::string& Name() const { return _name; }
    SignalBus& Signals() { return *_signals; }

    // The container whose code is running: that of the task, tick or hook on the stack.
    static Container* Current() { return _current; }
    class Running {
    public:
        explicit Running(Container* container) : _outer(_current) { _current = container; }
        ~Running() { _current = _outer; }
        Running(const Running&) = delete;
        Running& operator=(const Running&) = delete;

    private:
        Container* _outer;
    };

    // For the engine's own parts.
    void Own(Wait& wait) { _waits.Add(wait); }
    void Own(TaskFrame& task);
    void Own(Bound& bound) { _bound.Add(bound); }
    // Ends when the container is torn down, after the services were disposed and before they are destroyed.
    void Hold(Bound& object) { _held.Add(object); }
    void* Allocate(std::size_t size) { return _arena.Allocate(size); }
    void Free(void* memory, std::size_t size) { _arena.Free(memory, size); }
    void ConstructAt(void* memory, const ClassInfo& type, FieldSource* fields);
    static void TickAll();
    static void FreeAllClosed();

private:
    friend class Construction;

    enum class State { Binding, Open, Closed };

    struct Service {
        const ClassInfo* Type;
        void* Memory;
        int HookOrder;
        std::size_t Index;
        bool IsRequested = false;
    };
    struct Binding {
        void* Object = nullptr;
        // Set where asking may have to make the object first.
        Service* Lazy = nullptr;
        const ClassInfo* Transient = nullptr;
    };

    Service& AddService(const ClassInfo& type, Order order);
    Service& NewService(const ClassInfo& type, Order order);
    void Bind(TypeTag tag, Binding binding);
    struct Answer {
        void* Object = nullptr;
        bool IsSameEachTime = true;
    };

    Answer Ask(TypeTag tag);
    void* Resolve(TypeTag tag);
    void* Require(TypeTag tag, std::string_view name);
    void* Construct(const ClassInfo& type);
    void Destroy(const ClassInfo& type, void* object);
    void Request(Service& service);
    void MakeRequested(const std::function<void()>& beforeHooks = {});
    void TickServices();
    void FreeClosedChildren();
    void EndAll();
    void TearDown();

    static Container* _current;

    std::string _name;
    Container* _parent = nullptr;
    State _state = State::Binding;
    Arena _arena{*this};

    std::unordered_map<TypeTag, Binding> _bindings;
    std::unordered_map<TypeTag, Construction::Plan> _plans;
    std::vector<std::unique_ptr<Service>> _services;
    std::vector<Service*> _requested;
    std::vector<std::pair<const ClassInfo*, void*>> _made;
    std::vector<Tickable*> _ticked;
    bool _isMaking = false;

    std::vector<std::unique_ptr<Container>> _children;
    List<Wait, OwnedLink> _waits;
    List<TaskFrame> _tasks;
    List<Bound> _bound;
    List<Bound> _held;
    std::unique_ptr<SignalBus> _signals;
    Completion _closed;
};

template <class T> using Owned = Container::Owned<T>;

template <class T, class... Interfaces> T& Container::Add(Order order)
{
    Service& service = AddService(ClassOf<T>(), order);
    T* object = static_cast<T*>(service.Memory);
    Bind(TagOf<T>(), {object});
    (Bind(TagOf<Interfaces>(), {static_cast<Interfaces*>(object)}), ...);
    Request(service);
    return *object;
}

template <class T, class... Interfaces> void Container::AddLazy()
{
    Service& service = AddService(ClassOf<T>(), {});
    T* object = static_cast<T*>(service.Memory);
    Bind(TagOf<T>(), {.Object = object, .Lazy = &service});
    (Bind(TagOf<Interfaces>(), {.Object = static_cast<Interfaces*>(object), .Lazy = &service}), ...);
}

template <class T> void Container::AddTransient()
{
    Bind(TagOf<T>(), {.Transient = &ClassOf<T>()});
}

} // namespace engine
