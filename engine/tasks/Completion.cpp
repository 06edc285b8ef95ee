#include "engine/tasks/Completion.h"

namespace engine {

void Completion::Complete()
{
    if (_isDone)
        return;
    _isDone = true;

    // A task that goes on may destroy this object, so the rest wait in a list that it can't reach.
    List<Wait, SourceLink> woken;
    while (!_waits.IsEmpty())
        woken.Add(_waits.First());
    while (!woken.IsEmpty())
        woken.First().Resume();
}

} // namespace engine
