#pragma once

#include "engine/Wait.h"

#include <functional>
#include <memory>
#include <vector>

namespace engine {

// Ends waits early and without an error: the tasks go on with their next step and may ask IsCancelled().
//     co_await Delay(5s, cancellation);
//     if (cancellation.IsCancelled()) co_return;
// Copies mean the same cancellation and may outlive its source.
class Cancellation {
public:
    // A cancellation that never comes.
    static const Cancellation& None();
    static Cancellation AlreadyCancelled();

    bool IsCancelled() const;
    // Runs the action within Cancel(), after the tasks went on; at once where Cancel() was called already.
    void Register(std::function<void()> action) const;

private:
    friend class CancellationSource;
    friend class Wait;
    struct State;

    std::shared_ptr<State> _state;
};

// Whoever can cancel. Destroying the source cancels nothing.
class CancellationSource {
public:
    CancellationSource();
    ~CancellationSource();
    CancellationSource(CancellationSource&&) noexcept;
    CancellationSource& operator=(CancellationSource&&) noexcept;

    void Cancel();
    bool IsCancelled() const { return _token.IsCancelled(); }
    const Cancellation& Token() const { return _token; }
    // From now on hands out new tokens, which a cancellation of the old ones leaves alone.
    void Renew();

private:
    Cancellation _token;
};

} // namespace engine
