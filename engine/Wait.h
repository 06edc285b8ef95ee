#pragma once

#include "engine/List.h"

#include <coroutine>

namespace engine {

class Cancellation;
class Container;
class TaskFrame;

struct OwnedLink : Link {};
struct SourceLink : Link {};
struct CancelLink : Link {};

// What a task is waiting for. It lies in the task's own frame and belongs to the task's container: when that
// is stopped or closed, the wait is unlinked from everything and the task never goes on.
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

    // Asked once each time its phase comes round.
    virtual bool IsOver() { return true; }

protected:
    ~Wait() = default;

    // Joins whatever will end the wait.
    virtual void Begin() = 0;
    bool IsCancelled() const;

private:
    friend class TaskFrame;

    // Null where it waits for something else.
    virtual const TaskFrame* AwaitedTask() const { return nullptr; }

    bool Suspend(TaskFrame& frame);
    void JoinCancellation();

    TaskFrame* _frame = nullptr;
    const Cancellation* _cancellation = nullptr;
};

} // namespace engine
