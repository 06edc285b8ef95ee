#pragma once

#include "engine/ClassInfo.h"
#include "engine/Forward.h"

#include <vector>

namespace engine {

class FieldSource;

// The object that is being constructed right now, and where its collaborators and template fields come from.
// Fields are asked for in the order of their declaration, which is the same for every object of a class. So a
// container resolves a class once and later only copies pointers.
class Construction {
public:
    struct Collaborator {
        TypeTag Tag;
        void* Object;
    };
    using Plan = std::vector<Collaborator>;

    Construction(Container* container, Plan* plan, FieldSource* fields);
    ~Construction();
    Construction(const Construction&) = delete;
    Construction& operator=(const Construction&) = delete;

    // Throws when nothing is under construction: only a container makes objects.
    static Construction& Current();

    // Null when no container has it.
    void* Resolve(TypeTag tag);
    void* Require(TypeTag tag, std::string_view name);

    FieldSource* Fields() const { return _fields; }

    // Stands in for every collaborator and part while a class is only described.
    static void* Nobody();

private:
    Container* _container;
    Plan* _plan;
    FieldSource* _fields;
    std::size_t _next = 0;
    Construction* _outer;
};

// The default of a field that refers to a collaborator:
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
