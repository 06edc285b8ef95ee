/*
 * Ties a callback to a container when it is made, and takes it out of the container's and the
 * owner's keeping when it ends.
 */
#include "engine/Tied.h"

#include "engine/Log.h"

namespace engine {

Tied::Tied(Container* container) : _container(container)
{
    if (container == nullptr)
        return;
    container->Own(*this);
    // Nothing begins there any more.
    _hasEnded = container->IsClosed();
}

void Tied::End()
{
    // Both bases have a Leave of their own, so each call names its base.
    Bound::Leave();
    OwnerLink::Leave();
    _hasEnded = true;
}

Container* Tied::ContainerOf(const void* owner, Container* otherwise)
{
    Container* const container = Arena::OwnerOf(owner);
    return container != nullptr ? container : otherwise;
}

void Tied::LogError(const std::exception& error)
{
    Log::Ex("Callback", error);
}

} // namespace engine
