/*
 * Runs the life of a container: services are bound, constructed, given their hooks, ticked and at
 * last torn down. A service has its memory from the moment it is added, so its address can be
 * handed out before its constructor runs. Asking for a lazy service only queues it, and
 * MakeRequested() works off the queue. Ending has two steps: EndAll() stops the activity at once,
 * and TearDown() destroys the objects, for a closed child when FreeAllClosed() reaches it. The
 * static functions start at the containers without a parent and go down from there.
 */
#include "engine/container/Container.h"

#include "engine/Guarded.h"
#include "engine/container/SignalBus.h"
#include "engine/tasks/Task.h"

#include <algorithm>
#include <stdexcept>
#include <utility>

namespace engine {

namespace {

// Never destroyed: static containers leave it when they end.
std::vector<Container*>& Roots()
{
    static auto& roots = *new std::vector<Container*>;
    return roots;
}

void EndFirst(List<Bound>& list)
{
    Bound& bound = list.First();
    // The object leaves the list before End() runs, so the loops that call this get on whatever
    // End() does to it.
    bound.Leave();
    bound.End();
}

} // namespace

Container* Container::_current = nullptr;

Container::Container(std::string name) : _name(std::move(name)), _signals(std::make_unique<SignalBus>(*this))
{
    AddExisting(*this);
    AddExisting(*_signals);
    Roots().push_back(this);
}

Container::Container(Container& parent, std::string name)
    : _name(std::move(name)), _parent(&parent), _signals(std::make_unique<SignalBus>(*this))
{
    AddExisting(*this);
    AddExisting(*_signals);
}

Container::~Container()
{
    EndAll();
    TearDown();
    std::erase(Roots(), this);
}

Container::Service& Container::AddService(const ClassInfo& type, Order order)
{
    if (_state != State::Binding)
        throw std::logic_error("'" + _name + "' is open: " + std::string(type.Name) + " comes too late.");
    // Each service has its own allocation because bindings and the queue keep pointers to it while
    // the vector grows. Index is the count before this one is added, so the first service gets 0.
    return *_services.emplace_back(std::make_unique<Service>(Service{.Type = &type,
                                                                     .Memory = _arena.Allocate(type.Size),
                                                                     .HookOrder = order.Value,
                                                                     .Index = _services.size()}));
}

void Container::Bind(TypeTag tag, Binding binding)
{
    _bindings[tag] = binding;
}

void Container::Request(Service& service)
{
    // The mark is never taken back, so a service is queued and made at most once, however many ask
    // for it.
    if (std::exchange(service.IsRequested, true))
        return;
    _requested.push_back(&service);
}

// The nearest binding wins, so a child can replace what its parent offers. The object behind the
// address may not be constructed yet, which is what lets two services refer to each other.
void* Container::Ask(TypeTag tag)
{
    for (Container* container = this; container != nullptr; container = container->_parent) {
        const auto found = container->_bindings.find(tag);
        if (found == container->_bindings.end())
            continue;
        const Binding& binding = found->second;
        if (binding.Lazy != nullptr)
            container->Request(*binding.Lazy);
        return binding.Object;
    }
    return nullptr;
}

void* Container::Resolve(TypeTag tag)
{
    void* object = Ask(tag);
    // Ask() may have queued a lazy service here or further up. A container that is not open yet
    // keeps its queue until Open().
    for (Container* container = this; container != nullptr; container = container->_parent)
        if (container->_state == State::Open)
            container->MakeRequested();
    return object;
}

void* Container::Require(TypeTag tag, std::string_view name)
{
    if (void* object = Resolve(tag))
        return object;
    throw MissingCollaborator("Neither '" + _name + "' nor a container above it has a " + std::string(name) +
                              ".");
}

void Container::ConstructAt(void* memory, const ClassInfo& type, FieldSource* fields)
{
    // Has to live until the constructor returns, since the fields get their collaborators through
    // it. The plan is shared by all objects of the class that this container makes.
    const Construction construction(type, _givesCollaborators ? this : nullptr, &_plans[type.Tag], fields);
    type.Construct(memory);
}

void* Container::Construct(const ClassInfo& type)
{
    void* memory = _arena.Allocate(type.Size);
    ConstructAt(memory, type, nullptr);
    for (Container* container = this; container != nullptr; container = container->_parent)
        if (container->_state == State::Open)
            container->MakeRequested();
    return memory;
}

void* Container::Create(const ClassInfo& type)
{
    void* object = Construct(type);
    // From here on TearDown() ends the object along with the services. What CreateOwned() makes
    // isn't recorded, because its pointer destroys it.
    _made.emplace_back(&type, object);
    return object;
}

void Container::Destroy(const ClassInfo& type, void* object)
{
    type.Destroy(object);
    _arena.Free(object, type.Size);
}

void Container::Open(const std::function<void()>& beforeHooks)
{
    // The state changes first, so that a hook which asks for a lazy service gets it made by
    // Resolve().
    _state = State::Open;
    MakeRequested(beforeHooks);
}

// Constructs what was asked for, which may ask for more, then runs the hooks of all that is new.
void Container::MakeRequested(const std::function<void()>& beforeHooks)
{
    if (_isMaking || (_requested.empty() && !beforeHooks))
        return;
    _isMaking = true;

    const Running running(this);
    std::vector<Service*> made;
    // Goes by index and reads the size again each time, as a constructor may queue more services
    // and so move the vector's elements.
    for (std::size_t i = 0; i < _requested.size(); ++i) {
        Service& service = *_requested[i];
        ConstructAt(service.Memory, *service.Type, nullptr);
        _made.emplace_back(service.Type, service.Memory);
        made.push_back(&service);
    }
    _requested.clear();
    _isMaking = false;
    if (beforeHooks)
        beforeHooks();

    // Services with the orders 0, -1 and 0, added in that sequence, get their hooks as second,
    // first, third. This leaves _made in the order of construction.
    std::ranges::sort(made, {},
                      [](const Service* service) { return std::pair(service->HookOrder, service->Index); });
    for (const Service* service : made)
        if (Tickable* tickable = service->Type->AsTickable(service->Memory))
            _ticked.push_back(tickable);
    for (const Service* service : made)
        if (Initializable* initializable = service->Type->AsInitializable(service->Memory))
            initializable->Initialize();
}

Container& Container::AddChild(std::string name)
{
    return *_children.emplace_back(std::make_unique<Container>(*this, std::move(name)));
}

void Container::Own(TaskFrame& task)
{
    _tasks.Add(task);
}

// A container counts as being within itself.
bool Container::IsWithin(const Container& other) const
{
    for (const Container* container = this; container != nullptr; container = container->_parent)
        if (container == &other)
            return true;
    return false;
}

// The state stays as it is, so an open container still ticks afterwards.
void Container::Stop()
{
    while (!_waits.IsEmpty())
        _waits.First().Drop();
    for (const auto& child : _children)
        child->Stop();
}

void Container::Close()
{
    if (_parent == nullptr)
        throw std::logic_error("'" + _name + "' has no parent that could free it: destroy it instead.");
    EndAll();
}

// First the waits, everywhere below, so that nothing goes on when the tweens end.
void Container::EndAll()
{
    Stop();
    _state = State::Closed;
    for (const auto& child : _children)
        child->EndAll();
    while (!_bound.IsEmpty())
        EndFirst(_bound);
}

// A closed child comes here twice, the second time from its destructor, which finds only what was
// added in between.
void Container::TearDown()
{
    // Code that was running during Close() may have added tweens and subscriptions.
    while (!_bound.IsEmpty())
        EndFirst(_bound);
    // Children go while the services here still exist, since their objects may refer to them. The
    // youngest goes first.
    while (!_children.empty())
        _children.pop_back();
    while (!_tasks.IsEmpty())
        _tasks.First().Destroy();

    const Running running(this);
    // Backwards in the order of construction, not of the hooks. Nothing is destroyed until all
    // have been disposed, so Dispose() can still use other services.
    for (auto made = _made.rbegin(); made != _made.rend(); ++made)
        if (Disposable* disposable = made->first->AsDisposable(made->second))
            disposable->Dispose();
    while (!_held.IsEmpty())
        EndFirst(_held);
    while (!_made.empty()) {
        const auto [type, object] = _made.back();
        _made.pop_back();
        type->Destroy(object);
    }
}

void Container::TickAll()
{
    for (std::size_t i = 0; i < Roots().size(); ++i)
        Roots()[i]->TickServices();
}

void Container::TickServices()
{
    // A tick may close this container, or make others.
    const Running running(this);
    // IsClosed() is asked before each tick, so a service that closes the container is the last one
    // to tick. The objects themselves stay until FreeAllClosed().
    for (std::size_t i = 0; i < _ticked.size() && !IsClosed(); ++i)
        Guarded([&] { _ticked[i]->Tick(); });
    for (std::size_t i = 0; i < _children.size(); ++i)
        if (!_children[i]->IsClosed())
            _children[i]->TickServices();
}

void Container::FreeAllClosed()
{
    for (std::size_t i = 0; i < Roots().size(); ++i)
        Roots()[i]->FreeClosedChildren();
}

void Container::FreeClosedChildren()
{
    for (std::size_t i = 0; i < _children.size();) {
        if (!_children[i]->IsClosed()) {
            _children[i++]->FreeClosedChildren();
            continue;
        }
        // The child leaves the list before its objects' code runs. The index stays, because the
        // next child moves into this place.
        const std::unique_ptr<Container> closed = std::move(_children[i]);
        _children.erase(_children.begin() + static_cast<std::ptrdiff_t>(i));
        closed->TearDown();
        // Tasks that await Closed() resume only after all objects of the container are destroyed.
        closed->_closed.Complete();
    }
}

} // namespace engine
