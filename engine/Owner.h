#pragma once

#include "engine/List.h"

namespace engine {

class TaskFrame;
class Tied;

struct OwnerLink : Link {};

// An object that may go before its container does. What it has begun goes with it, silently: the tasks that
// are its member functions, its subscriptions, listeners and timers. Whoever awaits such a task never goes
// on.
class Owner {
public:
    Owner() = default;
    Owner(const Owner&) = delete;
    Owner& operator=(const Owner&) = delete;
    ~Owner();

    // Ends earlier what it has begun. Only tasks that are running right now, and those that await them, go
    // on.
    void EndWork();
    // From now on what the other one has begun until now ends with this one.
    void TakeOverWork(Owner& other);

    // For the engine's own parts.
    void Own(TaskFrame& task);
    void Own(Tied& tied);

private:
    void EndTied();

    List<TaskFrame> _tasks;
    List<Tied, OwnerLink> _tied;
};

} // namespace engine
