#include "engine/container/Tied.h"

#include "engine/Log.h"

namespace engine {

Tied::Tied(Container* container) : _container(container)
{
    if (container == nullptr)
        return;
    container->Own(*this);
    // In a closed container a callback has ended from the start.
    _hasEnded = container->IsClosed();
}

void Tied::End()
{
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
