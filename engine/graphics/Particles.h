#pragma once

#include "engine/Component.h"
#include "engine/graphics/DrawList.h"
#include "engine/graphics/ParticleEffect.h"

#include <memory>

namespace engine {

struct ParticlesLink : Link {};

// The living particles of a component, which may stand in the world or under a canvas and only has to draw
// them. They run with game time after the tweens, without touching the game's random numbers.
//     class ParticleSystem : public Renderer, public Particles
class Particles : public ParticlesLink {
public:
    const ParticleEffect& Effect() const { return *_effect; }
    // Its own copy from now on. What is changed holds for new particles, curves for all.
    ParticleEffect& ChangeEffect();

    // From the start, unless it is playing.
    void Play();
    // No new ones; the living fly on.
    void Stop();
    void Clear();
    // Until the last one is gone.
    bool IsPlaying() const { return _isEmitting || !_living.empty(); }
    bool IsEmitting() const { return _isEmitting; }
    void FastForward(Seconds time);
    // Without playing.
    void Emit(int count);
    // The next play is the same each time. Effects with the same seed and numbers of particles move alike.
    void SetSeed(std::uint32_t seed);

    Seconds MainDuration() const { return Seconds(_effect->Duration); }
    int Count() const { return static_cast<int>(_living.size()); }

    // Once a frame, by the frame.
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
        // Of the object, for one that flies in the world.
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
    const Sprite* PictureOf(const Particle& particle) const;
    Corners Place(const Particle& particle, const Sprite* picture, Vec2 gravity) const;
    float Chance();
    float Choose(Vec2 range);

    Component& _owner;
    std::shared_ptr<const ParticleEffect> _effect;
    std::vector<Particle> _living;

    bool _isEmitting = false;
    // Below 0 during the delay.
    float _elapsed = 0;
    // The part of a particle that the rate has not yet made whole.
    float _begun = 0;
    // Where the object was a frame ago, and how long that frame took: a fast one leaves no gaps.
    Vec2 _lastPosition{0, 0};
    float _lastStep = 0;

    bool _hasSeed = false;
    std::uint32_t _seed;
    std::uint32_t _born = 0;
    std::uint32_t _random = 0;
};

} // namespace engine
