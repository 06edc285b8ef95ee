#pragma once

#include "engine/tasks/TaskFrame.h"

namespace engine {

// Work that takes more than a frame. It is written as a coroutine:
//
//     Task<int> Kitchen::Cook(std::string dish)
//     {
//         co_await Delay(2s);                                // game time; Frame.h has more to wait for
//         co_await Until([this] { return _pot.IsHot(); });
//         co_await _pot.transform().ScaleTo(1.2f, 0.3s);     // a tween
//         co_return co_await _waiter.Serve(dish);            // another task
//     }
//
//     const int tip = co_await _kitchen.Cook("soup");        // within a task
//     Launch(_kitchen.Cook("soup"));                         // where nobody waits for the end
//
// The call itself runs the task up to its first wait; a task without one is finished when the call returns.
// An error reaches whoever awaits the task, and the log where nobody does.
//
// A task lives as long as the object whose member function it is, whatever becomes of the `Task` that the
// call returned: that of a component until the component is destroyed, that of a service until the container
// is closed. Then the task ends without a word, and whoever awaits it never goes on.
//
// Parameters are taken by value, since the caller's variables may be gone after the first wait. A lambda that
// captures something is never a task, for its captures are gone by then, too.
template <class T = void> class [[nodiscard]] Task : public TaskLink {
public:
    class promise_type;

    // A task that is finished.
    Task()
        requires std::is_void_v<T>
    = default;

    // Only for finished tasks. Rethrows the task's error.
    T Result() const;

    class Awaiter : public Wait {
    public:
        explicit Awaiter(const Task& task) : _task(task) {}
        bool await_ready() const { return _task.IsFinished(); }
        T await_resume() const { return _task.Result(); }

    private:
        void Begin() override { _task.Await(*this); }
        const TaskFrame* AwaitedTask() const override { return _task._frame; }

        const Task& _task;
    };
    Awaiter operator co_await() const { return Awaiter(*this); }

private:
    explicit Task(promise_type& promise) : TaskLink(promise) {}
};

// Starts work that nobody awaits.
template <class T> void Launch(Task<T>) {}

// How the compiler makes a task of a function.

namespace detail {

template <class T> class TaskResult : public TaskFrame {
public:
    using TaskFrame::TaskFrame;
    template <class U> void return_value(U&& value) { Value.emplace(std::forward<U>(value)); }

    std::optional<T> Value;
};

template <> class TaskResult<void> : public TaskFrame {
public:
    using TaskFrame::TaskFrame;
    void return_void() {}
};

} // namespace detail

template <class T> class Task<T>::promise_type : public detail::TaskResult<T> {
public:
    promise_type() : detail::TaskResult<T>(nullptr, nullptr) {}
    template <class First, class... Rest>
    explicit promise_type(First& first, Rest&...)
        : detail::TaskResult<T>(TaskFrame::ContainerOf(&first), TaskFrame::OwnerOf(&first))
    {
    }

    Task get_return_object()
    {
        this->Start(std::coroutine_handle<promise_type>::from_promise(*this));
        return Task(*this);
    }
};

template <class T> T Task<T>::Result() const
{
    RethrowError();
    if constexpr (std::is_void_v<T>)
        return;
    else if constexpr (std::is_copy_constructible_v<T>)
        return static_cast<promise_type&>(*_frame).Value.value();
    else
        return std::move(static_cast<promise_type&>(*_frame).Value).value();
}

} // namespace engine
