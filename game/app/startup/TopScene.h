#pragma once

#include "engine/Container.h"
#include "engine/Hooks.h"

namespace game {

using namespace engine;

struct TopSceneChangedSignal;

// Leads from the common scene, whose services outlive the map and the levels, to the scene that the player
// sees.
class TopScene : public Initializable, private Bound {
public:
    void Initialize() override;

    // The common scene's own while there is no other.
    Container& container() const { return *_scene; }
    // What that scene has, or those below it. Null where there is none.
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
