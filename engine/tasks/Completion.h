#pragma once

#include "engine/tasks/Cancellation.h"
#include "engine/tasks/Wait.h"

namespace engine {

// Something that happens once, and that any number of tasks can await:
//     co_await _loaded;      // in one place
//     _loaded.Complete();    // in another
class Completion {
public:
    bool IsDone() const { return _isDone; }

    // The awaiting tasks go on within this call, in the order in which they came.
    void Complete();
    // Allows the completion to be awaited and completed again. Tasks that already wait keep waiting.
    void Reset() { _isDone = false; }

    // Resumes the wait in Complete(). For classes that derive from Wait.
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
    // `co_await _loaded.Or(cancellation)` also ends when it is cancelled.
    Awaiter Or(const Cancellation& cancellation) { return {*this, cancellation}; }

private:
    List<Wait, SourceLink> _waits;
    bool _isDone = false;
};

} // namespace engine
