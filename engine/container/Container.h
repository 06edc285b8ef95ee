#pragma once

#include "engine/List.h"
#include "engine/container/Arena.h"
#include "engine/container/ClassInfo.h"
#include "engine/container/Inject.h"
#include "engine/container/Owner.h"
#include "engine/tasks/Completion.h"

#include <functional>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

namespace engine {

class TaskFrame;

// Base of what ends with a container: after Own() when the container is closed, after Hold() when it is
// destroyed.
class Bound : public Link {
public:
    virtual void End() = 0;

protected:
    ~Bound() = default;
};

// Of two services, the hooks of the one with the lower order run first.
struct Order {
    int Value = 0;
};

// Makes objects, gives them their collaborators and ends them:
//
//     class Waiter : public Initializable {            // Hooks.h has the hooks
//     public:
//         void Initialize() override { _kitchen.Order("soup"); }
//
//     private:
//         Kitchen& _kitchen = inject;                  // whoever lives in this container or one above it
//         Piano* _piano = inject;                      // null where there is none
//     };
//
//     Container restaurant("restaurant");
//     restaurant.Add<Kitchen>();                       // in any order: they only meet in Open()
//     restaurant.Add<Waiter, IService>();              // other classes may ask for an IService, too
//     restaurant.Open();
//     restaurant.Get<Kitchen>().Clean();
//
//     Container& table = restaurant.AddChild("table"); // its objects also find Kitchen and Waiter
//
// A constructor may keep references to its collaborators but not call them, since they may not be made yet.
// Work begins in the hooks.
class Container {
public:
    explicit Container(std::string name = "container");
    Container(Container& parent, std::string name);
    // Destroys all objects immediately, so none of their code may be running. End a child container that may
    // be running with Close().
    ~Container();

    Container(const Container&) = delete;
    Container& operator=(const Container&) = delete;

    // A service: one object for all who ask for its class or for one of the interfaces. Open() makes it;
    // until then the reference may be kept but not used. Hooks run by their order, lower ones first, and
    // those of equal order as they were added.
    template <class T, class... Interfaces> T& Add(Order order = {});
    // A service that is made when somebody first asks for it.
    template <class T, class... Interfaces> void AddLazy();
    // A service that somebody else owns. It has to live as long as this container.
    template <class T, class As = T> void AddExisting(T& object)
    {
        Bind(TagOf<As>(), {static_cast<As*>(&object)});
    }

    // Makes all services, then calls `beforeHooks`, then initializes the services.
    void Open(const std::function<void()>& beforeHooks = {});

    template <class T> T* Find() { return static_cast<T*>(Resolve(TagOf<T>())); }
    template <class T> T& Get() { return *static_cast<T*>(Require(TagOf<T>(), NameOf<T>())); }

    // Makes an object that gets its collaborators from here and lives as long as the container. Its hooks
    // aren't called.
    template <class T> T& Create() { return *static_cast<T*>(Create(ClassOf<T>())); }
    void* Create(const ClassInfo& type);

    struct Deleter {
        Container* container;
        const ClassInfo* type;
        void operator()(void* object) const { container->Destroy(*type, object); }
    };
    template <class T> using Owned = std::unique_ptr<T, Deleter>;

    // Like Create(), but the returned pointer owns the object. It must not outlive the container.
    template <class T>
        requires std::is_base_of_v<Owner, T>
    Owned<T> CreateOwned()
    {
        return Owned<T>(static_cast<T*>(Construct(ClassOf<T>())), Deleter{this, &ClassOf<T>()});
    }

    // A container whose objects also find the services of this one. This container owns it.
    Container& AddChild(std::string name);

    // Ends all tasks of this container and of those below where they wait. No error, no cancellation: they
    // simply never go on.
    void Stop();

    // Ends the tasks, tweens, ticks and subscriptions of this container and of those below at once. The
    // objects live until the end of the frame, when the parent destroys the container; a task elsewhere waits
    // for that with `co_await container.Closed()`. A container without a parent is destroyed instead.
    void Close();
    bool IsClosed() const { return _state == State::Closed; }
    Completion& Closed() { return _closed; }

    bool IsWithin(const Container& other) const;
    Container* Parent() const { return _parent; }
    const std::string& Name() const { return _name; }
    SignalBus& Signals() { return *_signals; }

    // The container whose task, tick or hook is running right now. Null while none of them is.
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

    // For the engine only.

    // Gives new objects a dummy in place of every collaborator, for tools that only read template fields.
    // Hooks and methods that use a collaborator must not be called on such objects.
    void GiveNoCollaborators() { _givesCollaborators = false; }
    void Own(Wait& wait) { _waits.Add(wait); }
    void Own(TaskFrame& task);
    void Own(Bound& bound) { _bound.Add(bound); }
    // The object ends when the container is destroyed: after the services were disposed, before they are
    // destroyed.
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
        // Set for a service that may still have to be made.
        Service* Lazy = nullptr;
    };

    Service& AddService(const ClassInfo& type, Order order);
    void Bind(TypeTag tag, Binding binding);
    // Finds a binding here or above. A lazy service is requested, but not made yet.
    void* Ask(TypeTag tag);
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
    bool _givesCollaborators = true;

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

} // namespace engine
