#pragma once

#include "engine/Forward.h"
#include "engine/container/ClassInfo.h"

#include <stdexcept>
#include <vector>

namespace engine {

class FieldSource;

// Thrown if neither the container nor its parents have the collaborator that was asked for.
class MissingCollaborator : public std::logic_error {
public:
    using std::logic_error::logic_error;
};

// The object that is being constructed right now, and where its collaborators and template fields come from.
// Its fields ask in the order of their declaration, which is the same for every object of a class. So a
// container resolves a class once and later only copies pointers.
class Construction {
public:
    struct Collaborator {
        TypeTag Tag;
        void* Object;
    };
    using Plan = std::vector<Collaborator>;

    // If the container is null, every collaborator is Nobody().
    Construction(const ClassInfo& type, Container* container, Plan* plan, FieldSource* fields);
    ~Construction();
    Construction(const Construction&) = delete;
    Construction& operator=(const Construction&) = delete;

    // Throws when nothing is under construction: only a container makes objects.
    static Construction& Current();

    // Null where no container has such a collaborator.
    void* Resolve(TypeTag tag);
    void* Require(TypeTag tag, std::string_view name);

    FieldSource* Fields() const { return _fields; }

    // The address of a dummy, for references that are never used because the object is only made to read its
    // fields.
    static void* Nobody();

private:
    const ClassInfo& _type;
    Container* _container;
    Plan* _plan;
    FieldSource* _fields;
    std::size_t _next = 0;
    Construction* _outer;
};

// The default of a field that refers to a collaborator (see Container.h):
//     Level& _level = inject;
//     DebugPanel* _debugPanel = inject; // null where there is none
struct Injector {
    template <class T> operator T&() const
    {
        return *static_cast<T*>(Construction::Current().Require(TagOf<T>(), NameOf<T>()));
    }
    template <class T> operator T*() const
    {
        return static_cast<T*>(Construction::Current().Resolve(TagOf<T>()));
    }
};

inline constexpr Injector inject;

} // namespace engine
