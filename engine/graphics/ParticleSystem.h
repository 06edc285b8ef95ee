#pragma once

#include "engine/graphics/Particles.h"
#include "engine/graphics/Renderer.h"

namespace engine {

// Particles in the world. What they do lies in the template, shared by all copies:
//     "ParticleSystem": {"layer": "L1 Particles", "effect": {"bursts": [{"count": [8, 12]}], ...}}
class ParticleSystem : public Renderer, public Particles {
public:
    ParticleSystem() : Particles(*this, field("effect")) {}

    void OnEnable() override;

    const Color& Tint() const { return _tint; }
    void SetTint(const Color& tint) { _tint = tint; }

    void Draw(DrawList& list, std::int16_t view) override;
    Rect Bounds() const override { return Everywhere; }

private:
    Color _tint = field("tint", White);
};

} // namespace engine
