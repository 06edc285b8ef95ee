#pragma once

#include "engine/container/Container.h"
#include "engine/container/Hooks.h"

namespace game {

using namespace engine;

struct TopSceneChangedSignal;

// Lets services of the common scene, which outlive the map and the levels, find those of the scene that the
// player sees.
class TopScene : public Initializable, private Bound {
public:
    void Initialize() override;

    // Container of the map or the level scene, or of the common scene while neither is loaded.
    Container& container() const { return *_scene; }
    // Finds a service of that scene or of its parent containers. Null if there is none.
    template <class T> T* Find() const { return _scene->Find<T>(); }

private:
    void OnTopSceneChanged(const TopSceneChangedSignal& signal);
    // The scene is closing.
    void End() override { _scene = &_common; }

    Container& _common = inject;
    SignalBus& _bus = inject;

    Container* _scene = &_common;
};

} // namespace game
