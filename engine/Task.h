#pragma once

#include "engine/Arena.h"
#include "engine/Completion.h"
#include "engine/Container.h"
#include "engine/Owner.h"

#include <exception>
#include <optional>

namespace engine {

// The part of a running task that all tasks have alike. It belongs to the container of the object whose
// member function the task is (or, for a free function, of its first argument), else to that of its caller.
// The tasks of a component end with it.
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
    // Whether it is running now, or awaits a task that is.
    bool IsUnderWay() const;

    std::coroutine_handle<> _handle;
    Container* _container;
    std::optional<Container::Running> _start;
    Completion _finished;
    std::exception_ptr _error;
    class TaskLink* _link = nullptr;
    // Null while it runs.
    const Wait* _wait = nullptr;
};

// Refers to a task without owning it. The task runs on when its link goes.
class TaskLink {
public:
    TaskLink() = default;
    TaskLink(TaskLink&& other) noexcept { *this = std::move(other); }
    TaskLink& operator=(TaskLink&& other) noexcept;
    ~TaskLink() { LetGo(); }

    // Also true where the task ended by an error, and for a link that never had a task.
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

// Work that takes more than a frame: a coroutine that has already run to its first wait when the call
// returns. Take parameters by value. A capturing lambda is never a task, for its captures go first.
template <class T = void> class [[nodiscard]] Task : public TaskLink {
public:
    class promise_type;

    // A task that is finished.
    Task()
        requires std::is_void_v<T>
    = default;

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

    // For a finished task. Throws its error, if it ended by one.
    T Result() const;

private:
    explicit Task(promise_type& promise) : TaskLink(promise) {}
};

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

// Starts work that nobody awaits. An error ends it and is logged.
template <class T> void Launch(Task<T>) {}

} // namespace engine
