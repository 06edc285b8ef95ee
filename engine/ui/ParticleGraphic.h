#pragma once

#include "engine/graphics/Particles.h"
#include "engine/ui/Graphic.h"

namespace engine {

// Particles under a canvas. Their effect is written as that of a ParticleSystem, in the canvas' units.
class ParticleGraphic : public Graphic, public Particles {
public:
    ParticleGraphic() : Particles(*this, field("effect")) {}

    void Draw(DrawList& list, const Context& context) override;
    // Particles may leave the rectangle.
    Rect DrawnRect() const override { return Everywhere; }

private:
    void OnEnable() override;
};

} // namespace engine
