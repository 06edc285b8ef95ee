#include "engine/animation/Animated.h"

#include "engine/Time.h"
#include "engine/tasks/Completion.h"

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

Completion& Animated::NextStep()
{
    static auto& step = *new Completion;
    return step;
}

void Animated::MoveAll()
{
    NextStep().Complete();
    NextStep().Reset();
    const float delta = Time::Delta().count();
    Moving().ForEach([&](Animated& animated) { animated.Move(delta); });
}

} // namespace engine
