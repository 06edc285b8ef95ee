#pragma once

#include "engine/List.h"

namespace engine {

class TaskFrame;
class Tied;

struct OwnerLink : Link {};

// Base of objects that may be destroyed before their container. Their tasks (coroutine member functions),
// subscriptions, listeners and timers end with them, without an error. Tasks that await such a task never
// resume.
class Owner {
public:
    Owner() = default;
    Owner(const Owner&) = delete;
    Owner& operator=(const Owner&) = delete;
    ~Owner();

    // Ends the object's tasks, subscriptions, listeners and timers now, except tasks that are executing at
    // this moment and those that await them.
    void EndWork();
    // Makes the present tasks, subscriptions, listeners and timers of `other` end with this object instead.
    void TakeOverWork(Owner& other);

    // For the engine only.
    void Own(TaskFrame& task);
    void Own(Tied& tied);

private:
    void EndTied();

    List<TaskFrame> _tasks;
    List<Tied, OwnerLink> _tied;
};

} // namespace engine
