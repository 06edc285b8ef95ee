/*
 * Gives the fields of an object under construction their collaborators. Constructions nest: each
 * one puts itself on top and brings back the outer one when it ends.
 */
#include "engine/container/Inject.h"

#include "engine/container/Container.h"

#include <utility>

namespace engine {

namespace {

Construction* current = nullptr;

} // namespace

Construction::Construction(const ClassInfo& type, Container* container, Plan* plan, FieldSource* fields)
    : _type(type), _container(container), _plan(plan), _fields(fields), _outer(std::exchange(current, this))
{
}

Construction::~Construction()
{
    current = _outer;
}

Construction& Construction::Current()
{
    if (current == nullptr)
        throw std::logic_error("Only a container makes objects that have collaborators.");
    return *current;
}

void* Construction::Nobody()
{
    alignas(64) static std::byte nobody[64];
    return nobody;
}

void* Construction::Resolve(TypeTag tag)
{
    if (_container == nullptr)
        return Nobody();

    const std::size_t index = _next++;
    // The plan remembers answers by position, so a second object of a class gets its third
    // collaborator from entry 2 without a search. A null answer is looked up again, as the service
    // may have been added since.
    if (index < _plan->size() && (*_plan)[index].Tag == tag && (*_plan)[index].Object != nullptr)
        return (*_plan)[index].Object;

    void* object = _container->Ask(tag);
    if (index == _plan->size())
        _plan->push_back({tag, object});
    return object;
}

void* Construction::Require(TypeTag tag, std::string_view name)
{
    if (void* object = Resolve(tag))
        return object;
    // There is a container here, since without one Resolve() returns the dummy and never null.
    throw MissingCollaborator(std::string(_type.Name) + " needs a " + std::string(name) + ", but neither '" +
                              _container->Name() + "' nor a container above it has one.");
}

} // namespace engine
