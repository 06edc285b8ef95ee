#pragma once

#include "engine/Container.h"
#include "engine/Task.h"

namespace game {

using namespace engine;

// What a scene does while it comes and goes. The loading view covers the screen until it is ready, and from
// before it unloads.
class BaseSceneController {
public:
    virtual void BeforeLoad() {}
    virtual Task<> Load() { return {}; }
    virtual Task<> OnLoaded() { return {}; }
    // The player sees it.
    virtual void OnSceneReady() {}

    // Its objects, tasks and tweens go by themselves afterwards, and so do its bundles.
    virtual void BeforeUnload() {}
    virtual void Unload() {}

    // What the scene has, or those below it: its screen, its map. Null where there is none.
    template <class T> T* Find() const { return _container.Find<T>(); }

protected:
    ~BaseSceneController() = default;

    Container& _container = inject;
};

} // namespace game
