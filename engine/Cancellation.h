#pragma once

#include "engine/Wait.h"

#include <functional>
#include <memory>
#include <vector>

namespace engine {

// Ends waits early and quietly: their tasks go on with the next step and may ask IsCancelled(). A copy
// outlives its source.
class Cancellation {
public:
    // One that never comes.
    static const Cancellation& None();
    static Cancellation AlreadyCancelled();

    bool IsCancelled() const;
    // Runs within Cancel(), after the waits; at once when it has been cancelled already.
    void Register(std::function<void()> action) const;

private:
    friend class CancellationSource;
    friend class Wait;
    struct State;

    std::shared_ptr<State> _state;
};

// Destroying the source cancels nothing: what was registered never runs.
class CancellationSource {
public:
    CancellationSource();
    ~CancellationSource();
    CancellationSource(CancellationSource&&) noexcept;
    CancellationSource& operator=(CancellationSource&&) noexcept;

    void Cancel();
    bool IsCancelled() const { return _token.IsCancelled(); }
    const Cancellation& Token() const { return _token; }
    // From now on hands out new tokens; the old ones are left as they are.
    void Renew();

private:
    Cancellation _token;
};

} // namespace engine
