/*
 * Lets a source end the waits of many tasks at once: source and tokens share a state with a flag
 * and a list, which waits join and Cancel() empties.
 */
#include "engine/tasks/Cancellation.h"

namespace engine {

struct CancellationState {
    bool IsCancelled = false;
    List<Wait, CancelLink> Waits;
};

const Cancellation& Cancellation::None()
{
    static const Cancellation none;
    return none;
}

bool Cancellation::IsCancelled() const
{
    return _state != nullptr && _state->IsCancelled;
}

void CancellationSource::Cancel()
{
    // Resumed tasks may renew or destroy the source.
    const std::shared_ptr<CancellationState> state = _token._state;
    if (state->IsCancelled)
        return;
    state->IsCancelled = true;

    // Resume() takes the wait off this list before its task goes on, so First() is a different one
    // each time.
    while (!state->Waits.IsEmpty())
        state->Waits.First().Resume();
}

void CancellationSource::Renew()
{
    _token._state = std::make_shared<CancellationState>();
}

Wait::Wait(const Cancellation& cancellation) : _cancellation(cancellation._state) {}

bool Wait::IsCancelled() const
{
    return _cancellation != nullptr && _cancellation->IsCancelled;
}

void Wait::JoinCancellation()
{
    if (_cancellation != nullptr)
        _cancellation->Waits.Add(*this);
}

} // namespace engine
