#pragma once

#include "engine/graphics/Renderer.h"
#include "engine/tweens/Tween.h"

namespace engine {

// Darkens all that the camera sees, but for a round hole with a soft edge.
class HoleOverlay : public Renderer {
public:
    const Color& Tint() const { return _tint; }
    void SetTint(const Color& tint) { _tint = tint; }
    void SetAlpha(float alpha) { _tint.A = alpha; }

    // Position and radius are in the object's own space.
    void SetHolePosition(Vec2 position) { _holePosition = position; }
    // The radius. 0 closes it.
    float HoleSize() const { return _holeSize; }
    void SetHoleSize(float size) { _holeSize = size; }
    // From 0, as dark as the rest, to 1, fully clear.
    float HoleAlpha() const { return _holeAlpha; }
    void SetHoleAlpha(float alpha) { _holeAlpha = alpha; }

    Tween FadeTo(float alpha, Seconds duration, Ease ease = {});
    // Tweens of the hole have a target of their own: stop them with `Tween::Kill(overlay.HoleTarget())`.
    Tween HoleSizeTo(float size, Seconds duration, Ease ease = {});
    const void* HoleTarget() const { return &_holeSize; }

    void Draw(DrawList& list, std::int16_t view) override;
    Rect Bounds() const override { return Everywhere; }

private:
    Color _tint = field("tint", Black);
    Vec2 _holePosition = field("holePosition", Vec2(0));
    float _holeSize = field("holeSize", 0.0f);
    float _holeAlpha = field("holeAlpha", 1.0f);
    // The width of the hole's soft edge.
    float _softness = field("softness", 0.2f);
};

} // namespace engine
