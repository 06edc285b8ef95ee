#pragma once

#include "engine/Component.h"

#include <string_view>
#include <vector>

namespace game {

using namespace engine;

class EffectsManager;
class Item;
class VisualParent;

// Something short that is seen on the board: an explosion, a spray of juice, a flash. It plays the particles
// and the clips that its template has, each animator the first of its clips, and is over when all of them
// are; what loops plays until it is released. Particles named "drops" and "drops_shadow" move alike. One
// that takes part in the game derives from it. See EffectsManager.
class Effect : public Component {
public:
    void Awake() override;

    // Over or not, it goes back to its pool.
    void Release();
    // Nothing new comes; the particles that live fly on, and then it is over.
    void Stop();

    VisualParent& visualParent() const { return _visualParent; }
    // The item on which it plays. Null for others, and when the item has gone.
    Item* TargetItem() const { return _targetItem; }

protected:
    virtual void Play();
    virtual bool IsPlaying() const;
    // The next use must find nothing of this one.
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

    Item* _targetItem = nullptr;
    bool _isStopped = false;
};

} // namespace game
