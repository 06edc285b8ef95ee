#pragma once

#include "engine/container/Container.h"
#include "engine/tasks/Task.h"

namespace game {

using namespace engine;

// The steps to load and unload a scene. The loading view covers the screen until the scene is ready, and from
// before it unloads.
class BaseSceneController {
public:
    virtual void BeforeLoad() {}
    virtual Task<> Load() { return {}; }
    virtual Task<> OnLoaded() { return {}; }
    // Called when the loading view has gone. For the common scene: when the scene is loaded.
    virtual void OnSceneReady() {}

    // Both are called before the scene's container closes, which ends the scene's objects, tasks and tweens.
    virtual void BeforeUnload() {}
    virtual void Unload() {}

    // Finds a service of this scene or of its parent containers. Null if there is none.
    template <class T> T* Find() const { return _container.Find<T>(); }

protected:
    ~BaseSceneController() = default;

    Container& _container = inject;
};

} // namespace game
