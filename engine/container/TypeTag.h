#pragma once

#include <type_traits>

namespace engine {

// Names a type by an address. Unlike typeid it also works where the type is only declared, which is what
// lets a header inject a collaborator without including it.
using TypeTag = const void*;

namespace detail {
template <class T> inline char typeTagStorage;
}

template <class T> TypeTag TagOf()
{
    return &detail::typeTagStorage<std::remove_cv_t<T>>;
}

} // namespace engine
