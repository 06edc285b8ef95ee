#pragma once

#include "engine/Cancellation.h"
#include "engine/Wait.h"

namespace engine {

// Something that comes about once, and that any number of tasks can await:
//     co_await _loaded;
class Completion {
public:
    bool IsDone() const { return _isDone; }

    // The awaiting tasks go on within this call, in the order in which they came.
    void Complete();
    // Afterwards it can be awaited and completed again. Those who wait now go on waiting.
    void Reset() { _isDone = false; }

    // Adds a wait of another kind, which ends with this.
    void Add(Wait& wait) { _waits.Add(wait); }

    class Awaiter : public Wait {
    public:
        Awaiter(Completion& completion, const Cancellation& cancellation)
            : Wait(cancellation), _completion(completion)
        {
        }
        bool await_ready() const { return _completion.IsDone() || IsCancelled(); }
        void await_resume() const {}

    private:
        void Begin() override { _completion.Add(*this); }

        Completion& _completion;
    };

    Awaiter operator co_await() { return {*this, Cancellation::None()}; }
    // Also ends, quietly, when cancelled.
    Awaiter Or(const Cancellation& cancellation) { return {*this, cancellation}; }

private:
    List<Wait, SourceLink> _waits;
    bool _isDone = false;
};

} // namespace engine
