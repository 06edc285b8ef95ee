/*
 * Ends the tasks and callbacks of an object or hands them to another; the loops rely on each step
 * taking the first entry out of its list.
 */
#include "engine/container/Owner.h"

#include "engine/container/Tied.h"
#include "engine/tasks/Task.h"

namespace engine {

Owner::~Owner()
{
    EndTied();
    while (!_tasks.IsEmpty())
        _tasks.First().Destroy();
}

void Owner::Own(TaskFrame& task)
{
    _tasks.Add(task);
}

void Owner::Own(Tied& tied)
{
    _tied.Add(tied);
}

void Owner::EndWork()
{
    EndTied();
    // Tasks under way stay, since EndWork() may be called from one of them.
    _tasks.ForEach([](TaskFrame& task) {
        if (!task.IsUnderWay())
            task.Destroy();
    });
}

void Owner::EndTied()
{
    while (!_tied.IsEmpty())
        _tied.First().End();
}

void Owner::TakeOverWork(Owner& other)
{
    while (!other._tasks.IsEmpty())
        Own(other._tasks.First());
    while (!other._tied.IsEmpty())
        Own(other._tied.First());
}

} // namespace engine
