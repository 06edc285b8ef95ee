#pragma once

#include "engine/graphics/Renderer.h"
#include "engine/text/TextBlock.h"

namespace engine {

// A text in the world. Its sizes are world units.
class WorldLabel : public Renderer, public TextBlock {
public:
    // Overrides have to call this.
    void Awake() override;

    const Color& Tint() const { return _tint; }
    void SetTint(const Color& tint) { _tint = tint; }
    void SetAlpha(float alpha) { _tint.A = alpha; }

    // The area of the text, with the object's position in its middle.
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
