#pragma once

#include "engine/tasks/Wait.h"

#include <memory>

namespace engine {

// Ends waits early and without an error: the tasks go on with their next step and may ask IsCancelled().
//     co_await Delay(5s, cancellation);
//     if (cancellation.IsCancelled()) co_return;
// Copies mean the same cancellation and may outlive its source.
class Cancellation {
public:
    // A token that is never cancelled: the default of all waits.
    static const Cancellation& None();

    bool IsCancelled() const;

private:
    friend class CancellationSource;
    friend class Wait;

    std::shared_ptr<CancellationState> _state;
};

// Cancels the waits to which its Token() was passed. Destroying the source cancels nothing.
class CancellationSource {
public:
    CancellationSource() { Renew(); }
    CancellationSource(const CancellationSource&) = delete;
    CancellationSource& operator=(const CancellationSource&) = delete;

    void Cancel();
    const Cancellation& Token() const { return _token; }
    // Replaces the token. Cancel() no longer reaches copies of the old one.
    void Renew();

private:
    Cancellation _token;
};

} // namespace engine
