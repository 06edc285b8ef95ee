#include "engine/animation/Animated.h"

#include "engine/Time.h"

namespace engine {

namespace {

// Never destroyed: static containers may end their objects after it would.
List<Animated>& Moving()
{
    static auto& moving = *new List<Animated>;
    return moving;
}

} // namespace

void Animated::StartMoving()
{
    if (IsAlone())
        Moving().Add(*this);
}

void Animated::MoveAll()
{
    const float delta = Time::Delta().count();
    Moving().ForEach([&](Animated& animated) { animated.Move(delta); });
}

} // namespace engine
