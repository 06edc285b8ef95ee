#pragma once

#include "engine/List.h"

#include <coroutine>
#include <memory>

namespace engine {

class Cancellation;
class TaskFrame;
struct CancellationState;

struct OwnedLink : Link {};
struct SourceLink : Link {};
struct CancelLink : Link {};

// The base of everything that a task can `co_await` (see Frame.h for the usual ones). A wait lies in its
// task's frame and belongs to the task's container. When the container is stopped or closed, the wait is
// dropped and the task never resumes.
class Wait : public OwnedLink, public SourceLink, public CancelLink {
public:
    Wait() = default;
    explicit Wait(const Cancellation& cancellation);

    template <class Promise> bool await_suspend(std::coroutine_handle<Promise> handle)
    {
        return Suspend(handle.promise());
    }

    // The task goes on, within this call.
    void Resume();
    // The task never goes on.
    void Drop();

    // Called each time the wait's phase runs. True resumes the task.
    virtual bool IsOver() { return true; }

protected:
    ~Wait() = default;

    // Called when the task has stopped at this wait: adds the wait to whatever will end it.
    virtual void Begin() = 0;
    bool IsCancelled() const;

private:
    friend class TaskFrame;

    // Null if this doesn't wait for a task.
    virtual const TaskFrame* AwaitedTask() const { return nullptr; }

    bool Suspend(TaskFrame& frame);
    void JoinCancellation();

    TaskFrame* _frame = nullptr;
    // Null if it can't be cancelled. It is kept because the source may be renewed or gone by the end of the
    // wait.
    std::shared_ptr<CancellationState> _cancellation;
};

} // namespace engine
