#pragma once

#include "engine/List.h"

namespace engine {

class TaskFrame;

// An object that may go before its container does: the tasks that are its member functions go with it,
// silently, and whoever awaits them never goes on.
class TaskOwner {
public:
    void Own(TaskFrame& task);

protected:
    ~TaskOwner();

private:
    List<TaskFrame> _tasks;
};

} // namespace engine
