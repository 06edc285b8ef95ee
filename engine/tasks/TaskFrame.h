#pragma once

#include "engine/container/Arena.h"
#include "engine/container/Container.h"
#include "engine/container/Owner.h"
#include "engine/tasks/Completion.h"

#include <exception>
#include <optional>

namespace engine {

// The part of a task's coroutine promise that doesn't depend on the type of its result (see Task.h). The
// frame belongs to the container of the object whose member function the task is, or, for a free function, to
// that of its first argument. Where neither lives in a container, it belongs to the container whose code is
// running.
class TaskFrame : public Link {
public:
    TaskFrame(const TaskFrame&) = delete;
    TaskFrame& operator=(const TaskFrame&) = delete;

    static void* operator new(std::size_t size);
    static void operator delete(void* memory, std::size_t size);

    std::suspend_never initial_suspend() noexcept { return {}; }
    void unhandled_exception() { _error = std::current_exception(); }

    struct FinalWait {
        bool await_ready() const noexcept { return false; }
        template <class Promise> void await_suspend(std::coroutine_handle<Promise> handle) const noexcept
        {
            handle.promise().Finish();
        }
        void await_resume() const noexcept {}
    };
    FinalWait final_suspend() noexcept { return {}; }

protected:
    TaskFrame(Container* container, Owner* owner);
    ~TaskFrame();

    void Start(std::coroutine_handle<> handle) { _handle = handle; }

    static Container* ContainerOf(const void* firstArgument) { return Arena::OwnerOf(firstArgument); }
    static Container* ContainerOf(const Container* firstArgument)
    {
        return const_cast<Container*>(firstArgument);
    }
    static Owner* OwnerOf(const void*) { return nullptr; }
    static Owner* OwnerOf(Owner* firstArgument) { return firstArgument; }

private:
    friend class Container;
    friend class Owner;
    friend class TaskLink;
    friend class Wait;

    void Finish() noexcept;
    void Destroy() { _handle.destroy(); }
    void LeaveStart() { _start.reset(); }
    // Whether the task is running now, or awaits a task that is.
    bool IsUnderWay() const;

    std::coroutine_handle<> _handle;
    Container* _container;
    std::optional<Container::Running> _start;
    Completion _finished;
    std::exception_ptr _error;
    class TaskLink* _link = nullptr;
    // Null while the task runs.
    const Wait* _wait = nullptr;
};

// Refers to a running task without owning it: the task goes on when its link is destroyed.
class TaskLink {
public:
    TaskLink() = default;
    TaskLink(TaskLink&& other) noexcept { *this = std::move(other); }
    TaskLink& operator=(TaskLink&& other) noexcept;
    ~TaskLink() { LetGo(); }

    // Also true if the task ended by an error, and for a link without a task. Stays false if the task ended
    // with its object or container.
    bool IsFinished() const { return _frame == nullptr ? !_isDropped : _frame->_finished.IsDone(); }

protected:
    explicit TaskLink(TaskFrame& frame) : _frame(&frame) { frame._link = this; }

    void Await(Wait& wait) const
    {
        if (_frame != nullptr)
            _frame->_finished.Add(wait);
    }
    void RethrowError() const;

    TaskFrame* _frame = nullptr;

private:
    friend class TaskFrame;

    void LetGo();

    bool _isDropped = false;
};

} // namespace engine
