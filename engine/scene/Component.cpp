/*
 * Keeps the registry of component classes and runs the life of components from being enabled to
 * ticking. UpdateRunning() puts a component on the lists of those to start and to tick, or takes
 * it off, and StartAndTick() works through both lists once a frame. Classes register themselves
 * under their name and type tag, and Fields() learns what a class wants from its template by
 * constructing one component with a source that only takes notes.
 */
#include "engine/scene/Component.h"

#include "engine/Guarded.h"
#include "engine/scene/Object.h"

#include <algorithm>
#include <map>
#include <memory>

namespace engine {

namespace {

// Static objects of other files register themselves, so the lists are made when the first one comes.
struct Classes {
    // This map owns the classes, and ByTag only points to them.
    std::map<std::string_view, std::unique_ptr<ComponentClass>> ByName;
    std::map<TypeTag, const ComponentClass*> ByTag;
};

Classes& Registered()
{
    static auto& classes = *new Classes;
    return classes;
}

struct Running {
    List<Component, StartLink> ToStart;
    List<Component, TickLink> Ticking;
};

// Never destroyed: static containers may end their components after it would.
Running& Lists()
{
    static auto& lists = *new Running;
    return lists;
}

// Writes down what the fields of a class ask for.
class Description final : public FieldSource {
public:
    explicit Description(std::vector<FieldNeed>& fields) : _inside{&fields} {}

    const FieldValue* Next(const char* name, Describe describe) override
    {
        _inside.back()->push_back(describe(name));
        // Null tells the field that there is no value yet, so it falls back to its default or to
        // an empty result.
        return nullptr;
    }
    void* Refer(const FieldValue&, TypeTag) override { return Construction::Nobody(); }
    // The members belong to the need that Next() added last, so Next() has to come first. The
    // pointer stays valid because the outer list doesn't grow again before Leave().
    void Enter(const FieldValue*) override { _inside.push_back(&_inside.back()->back().Members); }
    void Leave() override { _inside.pop_back(); }

private:
    std::vector<std::vector<FieldNeed>*> _inside;
};

} // namespace

// Whoever constructs a component has to set Object::UnderConstruction first, since the constructor
// takes its object and class from there.
Component::Component() : _object(Object::UnderConstruction.Owner), _class(Object::UnderConstruction.Class) {}

Transform& Component::transform() const
{
    return _object->transform();
}

void Component::SetEnabled(bool isEnabled)
{
    _isEnabled = isEnabled;
    UpdateRunning();
}

void Component::UpdateRunning()
{
    // All three conditions have to hold. The hooks run only when the outcome changes, so enabling
    // a component under an inactive object calls nothing yet.
    const bool isRunning = _isEnabled && _object->_isActiveInTree && _object->_isAwake;
    if (isRunning == _isRunning)
        return;
    // Set before the hooks, so that a hook that calls SetEnabled() compares with the new state.
    _isRunning = isRunning;

    const Container::Running running(&_object->container());
    if (!isRunning) {
        StartLink::Leave();
        TickLink::Leave();
        OnDisable();
        return;
    }
    // A component that is disabled before its first frame leaves the list without having started,
    // and is queued again the next time it is enabled.
    if (!_hasStarted)
        Lists().ToStart.Add(*this);
    if (_tickable != nullptr)
        Lists().Ticking.Add(*this);
    OnEnable();
}

void Component::StartAndTick()
{
    // Takes the first entry until none is left, so a component that another one's Start() enables
    // is still started in this frame, before the ticks. Each entry leaves the list before anything
    // else happens, or the loop would meet it again for ever.
    while (!Lists().ToStart.IsEmpty()) {
        Component& component = Lists().ToStart.First();
        component.StartLink::Leave();
        Container& container = component.object().container();
        if (container.IsClosed())
            continue;
        // Set before the call, so that a component that switches itself off and on in Start()
        // isn't queued a second time.
        component._hasStarted = true;
        const Container::Running running(&container);
        Guarded([&] { component.Start(); });
    }
    Lists().Ticking.ForEach([](Component& component) {
        Container& container = component.object().container();
        if (container.IsClosed())
            return;
        const Container::Running running(&container);
        Guarded([&] { component._tickable->Tick(); });
    });
}

ComponentClass& ComponentClass::Add(ComponentClass type)
{
    // The class moves to the heap, so its address stays the same. That lets ByTag, components and
    // the With() calls chained after registration refer to it.
    auto added = std::make_unique<ComponentClass>(std::move(type));
    ComponentClass& result = *added;
    Registered().ByTag[added->_info->Tag] = added.get();
    Registered().ByName[added->Name()] = std::move(added);
    return result;
}

const ComponentClass* ComponentClass::Find(std::string_view name)
{
    const auto found = Registered().ByName.find(name);
    return found == Registered().ByName.end() ? nullptr : found->second.get();
}

const ComponentClass* ComponentClass::Find(TypeTag tag)
{
    const auto found = Registered().ByTag.find(tag);
    return found == Registered().ByTag.end() ? nullptr : found->second;
}

std::vector<const ComponentClass*> ComponentClass::All()
{
    std::vector<const ComponentClass*> all;
    for (const auto& [name, type] : Registered().ByName)
        all.push_back(type.get());
    return all;
}

bool ComponentClass::IsReferredTo(TypeTag tag)
{
    return std::ranges::any_of(Registered().ByName, [&](const auto& entry) { return entry.second->Is(tag); });
}

const ComponentClass::Method* ComponentClass::FindMethod(std::string_view name) const
{
    const auto found = std::ranges::find(_methods, name, &Method::Name);
    if (found != _methods.end())
        return &*found;
    // The class's own methods win over inherited ones. Its own tag is in _bases too, so without
    // the comparison with this the search would call itself endlessly. Bases that aren't
    // registered are skipped.
    for (const Base& base : _bases)
        if (const ComponentClass* type = Find(base.Tag); type != nullptr && type != this)
            if (const Method* method = type->FindMethod(name))
                return method;
    return nullptr;
}

void* ComponentClass::Cast(void* whole, TypeTag tag) const
{
    const auto found = std::ranges::find(_bases, tag, &Base::Tag);
    // With several bases, the address of a base can differ from that of the whole component, so
    // each base brings its own conversion. The address has to be that of the complete object.
    return found == _bases.end() ? nullptr : found->Cast(whole);
}

bool ComponentClass::Is(TypeTag tag) const
{
    return std::ranges::find(_bases, tag, &Base::Tag) != _bases.end();
}

const std::vector<FieldNeed>& ComponentClass::Fields() const
{
    // The flag is set before the construction below, so a nested call returns the list as it
    // stands instead of constructing again.
    if (std::exchange(_isDescribed, true))
        return _fields;

    Description description(_fields);
    // Whole max_align_t units keep the memory aligned, and the extra one makes up for the division
    // rounding down: 40 bytes in units of 16 give 3 units, or 48 bytes.
    const auto memory = std::make_unique<std::max_align_t[]>(_info->Size / sizeof(std::max_align_t) + 1);
    Object::UnderConstruction = {.Owner = nullptr, .Class = this};
    {
        // While this lives, the field initializers report to the description. There is no owner,
        // so a constructor that uses its object would fail here.
        const Construction construction(*_info, nullptr, nullptr, &description);
        _info->Construct(memory.get());
    }
    _info->Destroy(memory.get());
    return _fields;
}

} // namespace engine
