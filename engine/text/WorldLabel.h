#pragma once

#include "engine/graphics/Renderer.h"
#include "engine/text/TextBlock.h"

namespace engine {

// A text on the board. Its sizes are world units.
class WorldLabel : public Renderer, public TextBlock {
public:
    // Whoever overrides it calls it.
    void Awake() override;

    const Color& Tint() const { return _tint; }
    void SetTint(const Color& tint) { _tint = tint; }
    void SetAlpha(float alpha) { _tint.A = alpha; }
    Tween FadeTo(float alpha, Seconds duration, Ease ease = {});
    Tween TintTo(const Color& tint, Seconds duration, Ease ease = {});

    // In which the text lies, around the object's position.
    Vec2 Area() const { return _area; }
    void SetArea(Vec2 area) { _area = area; }

    void Draw(DrawList& list, std::int16_t view) override;
    Rect Bounds() const override;

private:
    Rect TextArea() const override { return {-_area * 0.5f, _area * 0.5f}; }

    Color _tint = field("tint", White);
    Vec2 _area = field("area", Vec2(1));
};

} // namespace engine
