/*
 * Runs coroutine tasks from the call to their end and settles who frees their frames. While it
 * runs, a frame belongs to an owner or a container. Suspend() enters a wait in the lists that can
 * end it, and Resume() takes it out of them and goes on. At its end the frame leaves its owner;
 * then the link frees it, or the frame frees itself if it has no link.
 */
#include "engine/tasks/Task.h"

#include "engine/Log.h"

#include <array>
#include <stdexcept>
#include <utility>

namespace engine {

namespace {

// Freed frames wait here for the next task of their size, so that playing does not allocate.
class FramePool {
public:
    void* Take(std::size_t size)
    {
        // Rounds up to steps of 64 bytes: 100 bytes are of kind 2 and get a block of 128, which
        // fits any other frame of that kind. From 4033 bytes on, the kind is 64, past the last
        // list, and the pool isn't used.
        const std::size_t kind = (size + step - 1) / step;
        if (kind >= _free.size())
            return ::operator new(size);
        if (_free[kind] == nullptr)
            return ::operator new(kind * step);
        Block* block = _free[kind];
        _free[kind] = block->next;
        return block;
    }

    void GiveBack(void* memory, std::size_t size)
    {
        const std::size_t kind = (size + step - 1) / step;
        if (kind >= _free.size())
            return ::operator delete(memory);
        auto* block = static_cast<Block*>(memory);
        block->next = _free[kind];
        _free[kind] = block;
    }

private:
    struct Block {
        Block* next;
    };
    static constexpr std::size_t step = 64;

    std::array<Block*, 64> _free{};
};

// The address sanitizer only notices code that uses an ended task if the frame was really freed.
#if __has_feature(address_sanitizer)
constexpr bool keepsFrames = false;
#else
constexpr bool keepsFrames = true;
#endif

// Never destroyed: it outlives every static container.
FramePool& Frames()
{
    static auto& frames = *new FramePool;
    return frames;
}

void LogLostError(const std::exception_ptr& error)
{
    try {
        std::rethrow_exception(error);
    } catch (const std::exception& exception) {
        Log::Ex("Task", exception);
    } catch (...) {
        Log::E("Task", "A task ended by an error of an unknown kind.");
    }
}

} // namespace

void* TaskFrame::operator new(std::size_t size)
{
    return keepsFrames ? Frames().Take(size) : ::operator new(size);
}

void TaskFrame::operator delete(void* memory, std::size_t size)
{
    keepsFrames ? Frames().GiveBack(memory, size) : ::operator delete(memory);
}

TaskFrame::TaskFrame(Container* container, Owner* owner)
    : _container(container != nullptr ? container : Container::Current())
{
    if (_container == nullptr)
        throw std::logic_error("A task needs a container: start it from an object that a container made.");
    if (owner != nullptr)
        owner->Own(*this);
    else
        _container->Own(*this);
    // The container counts as the running one until the first wait or the end, when the caller
    // goes on.
    _start.emplace(_container);
}

TaskFrame::~TaskFrame()
{
    if (_link != nullptr) {
        _link->_frame = nullptr;
        _link->_isDropped = true;
    }
}

void TaskFrame::Finish() noexcept
{
    LeaveStart();
    Leave();
    if (_link != nullptr) {
        // The tasks that go on now may let go of the link and thereby free this frame.
        _finished.Complete();
        return;
    }
    if (_error != nullptr)
        LogLostError(_error);
    _handle.destroy();
}

bool TaskFrame::IsUnderWay() const
{
    // Follows the chain of awaited tasks. It stops at a task without a wait, or runs out at a wait
    // for something other than a task.
    const TaskFrame* frame = this;
    while (frame != nullptr && frame->_wait != nullptr)
        frame = frame->_wait->AwaitedTask();
    return frame != nullptr;
}

TaskLink& TaskLink::operator=(TaskLink&& other) noexcept
{
    LetGo();
    _frame = std::exchange(other._frame, nullptr);
    _isDropped = std::exchange(other._isDropped, false);
    if (_frame != nullptr)
        _frame->_link = this;
    return *this;
}

void TaskLink::RethrowError() const
{
    // Takes the error out, so that LetGo() doesn't log what has already been passed on.
    if (_frame != nullptr && _frame->_error != nullptr)
        std::rethrow_exception(std::exchange(_frame->_error, nullptr));
}

void TaskLink::LetGo()
{
    if (_frame == nullptr)
        return;
    TaskFrame& frame = *std::exchange(_frame, nullptr);
    // Without a link, a task that still runs will log its own error and free itself in Finish().
    frame._link = nullptr;
    if (!frame._finished.IsDone())
        return;
    if (frame._error != nullptr)
        LogLostError(frame._error);
    frame._handle.destroy();
}

void Wait::Resume()
{
    // Comes first because the wait may be gone as soon as the task goes on, and because no other
    // list may resume it a second time.
    Drop();
    const Container::Running running(_frame->_container);
    _frame->_handle.resume();
}

void Wait::Drop()
{
    OwnedLink::Leave();
    SourceLink::Leave();
    CancelLink::Leave();
    if (_frame != nullptr)
        _frame->_wait = nullptr;
}

bool Wait::Suspend(TaskFrame& frame)
{
    _frame = &frame;
    frame.LeaveStart();
    // In a closed container nothing goes on: the frame is freed with it.
    if (frame._container->IsClosed())
        return true;
    frame._wait = this;
    frame._container->Own(*this);
    JoinCancellation();
    Begin();
    return true;
}

} // namespace engine
