/*
 * Keeps the points and looks of a line for Draw(), which reads them anew each time.
 */
#pragma once

#include "engine/graphics/Curve.h"
#include "engine/graphics/Renderer.h"

namespace engine {

// A line through points of the world, wherever its object is. Fewer than two show nothing.
class LineRenderer : public Renderer {
public:
    // Replaces the whole line; an empty list hides it.
    void SetPoints(std::vector<Vec2> points) { _points = std::move(points); }

    float Width() const { return _width; }
    void SetWidth(float width) { _width = width; }
    const Color& Tint() const { return _tint; }
    void SetTint(const Color& tint) { _tint = tint; }

    void Draw(DrawList& list, std::int16_t view) override;
    // The points are independent of the object's place, so that place can't bound them.
    Rect Bounds() const override { return Everywhere; }

private:
    // Has no field() like the looks below: only SetPoints() fills it.
    std::vector<Vec2> _points;
    const Sprite* _sprite = field("sprite");
    Color _tint = field("tint", White);
    bool _isAdditive = field("additive", false);
    float _width = field("width", 0.1f);
    Curve _widthAlong = Curve::Field("widthAlong");
    Gradient _colorAlong{.Colors = field("colorsAlong"), .Alpha = Curve::Field("alphaAlong")};
};

} // namespace engine
