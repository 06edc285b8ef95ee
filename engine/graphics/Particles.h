#pragma once

#include "engine/graphics/DrawList.h"
#include "engine/graphics/ParticleEffect.h"
#include "engine/scene/Component.h"

#include <memory>

namespace engine {

struct ParticlesLink : Link {};

// The living particles of a component, which may stand in the world or under a canvas and only has to draw
// them. They run with game time after the tweens, without touching the game's random numbers.
//     class ParticleSystem : public Renderer, public Particles
class Particles : public ParticlesLink {
public:
    const ParticleEffect& Effect() const { return *_effect; }
    // Gives this component its own copy of the shared effect, which may then be changed. Flying particles
    // keep the values that were chosen for them.
    ParticleEffect& ChangeEffect();

    // Starts from the beginning. Does nothing while particles are still being emitted.
    void Play();
    // Ends the emission. Living particles fly on.
    void Stop();
    void Clear();
    // True while particles are emitted or still alive.
    bool IsPlaying() const { return _isEmitting || !_living.empty(); }
    // Adds particles at once, without starting the effect.
    void Emit(int count);
    // Makes each Play() look the same. Effects with the same seed and numbers of particles move alike.
    void SetSeed(std::uint32_t seed);

    int Count() const { return static_cast<int>(_living.size()); }

    // Called once a frame by Frame::Run().
    static void AdvanceAll();

protected:
    Particles(Component& owner, std::shared_ptr<const ParticleEffect> effect);
    ~Particles() = default;

    struct Look {
        DrawOrder Order;
        std::optional<Rect> Clip;
        Color Tint;
        MaskInteraction Mask = MaskInteraction::None;
    };
    void DrawParticles(DrawList& list, const Look& look) const;

private:
    struct Particle {
        float Age, Life;
        Vec2 Position, Velocity, Drift;
        float Size, Angle, Spin, Tumble;
        // In ParticleSpace::World the object's scale when the particle began, else 1.
        float Scale;
        Color Tint;
        // Which of the pictures, from 0 to 1.
        float Picture;
    };
    struct Corners {
        Vec2 Center, Right, Up;
    };

    void Join();
    void Advance(float time);
    void EmitDuring(float from, float to, float age);
    void EmitOne(float age);
    void LeaveInWorld(Particle& particle) const;
    Corners Place(const Particle& particle, const Sprite* picture, Vec2 gravity) const;
    float Chance();
    float Choose(Vec2 range);

    Component& _owner;
    std::shared_ptr<const ParticleEffect> _effect;
    std::vector<Particle> _living;

    bool _isEmitting = false;
    // Below 0 during the delay.
    float _elapsed = 0;
    // The fraction of the next particle that Rate has already produced.
    float _begun = 0;
    // The object's position at the last advance and the time since then, so that a fast object leaves no gaps
    // between its particles.
    Vec2 _lastPosition{0, 0};
    float _lastStep = 0;

    bool _hasSeed = false;
    std::uint32_t _seed;
    std::uint32_t _born = 0;
    std::uint32_t _random = 0;
};

} // namespace engine
