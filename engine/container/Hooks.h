#pragma once

namespace engine {

// Called once when the container opens. All services are made by then, but those that come later in the order
// are not initialized yet.
class Initializable {
public:
    virtual void Initialize() = 0;

protected:
    ~Initializable() = default;
};

// Called once a frame, in the update phase: first the services, then the components.
class Tickable {
public:
    virtual void Tick() = 0;

protected:
    ~Tickable() = default;
};

// Called when the container is destroyed, in reverse order, while all its services still exist.
class Disposable {
public:
    virtual void Dispose() = 0;

protected:
    ~Disposable() = default;
};

} // namespace engine
