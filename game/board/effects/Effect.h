#pragma once

#include "engine/scene/Component.h"

#include <string_view>
#include <vector>

namespace game {

using namespace engine;

class EffectsManager;
class Item;
class VisualParent;

// Something short that is seen on the board: an explosion, a spray of juice, a flash. It plays all particles
// of its template and the first clip of each animator, and returns to its pool when they are over. An effect
// with a looping clip has to be released. Particles named "drops" and "drops_shadow" move alike. See
// EffectsManager.
class Effect : public Component {
public:
    void Awake() override;

    // Returns the effect to its pool, even while it plays.
    void Release();
    // Stops making particles. The effect is over when the last ones have gone.
    void Stop();

    VisualParent& visualParent() const { return _visualParent; }

protected:
    virtual void Play();
    virtual bool IsPlaying() const;
    // Prepares the effect for its next use. Overrides have to call this, too.
    virtual void Reset();

private:
    friend class EffectsManager;

    EffectsManager& _effectsManager = inject;

    VisualParent& _visualParent = field("visualParent");
    // How many of them a level has ready when it starts.
    int _count = field("count", 4);

    std::string_view _name;
    struct Particles {
        ParticleSystem* System;
        std::size_t Kind;
    };
    std::vector<Particles> _particles;
    std::vector<Animator*> _animators;
    Vec3 _position{0}, _scale{1}, _angles{0};

    // The item on which EffectsManager::PlayAsChild() has started the effect. Null for all other effects, and
    // when the item has left the board.
    Item* _targetItem = nullptr;
    bool _isStopped = false;
};

} // namespace game
