#pragma once

#include "engine/graphics/Curve.h"
#include "engine/graphics/Renderer.h"

namespace engine {

struct TrailLink : Link {};

// Draws the way that its object has gone in the last moments, from the object to where that way fades. It
// begins anew whenever it is enabled.
class TrailRenderer : public Renderer, public TrailLink {
public:
    void OnEnable() override;
    void OnDisable() override;

    // Call this when the object jumps, so that no trail is drawn across the gap.
    void Clear();

    // The opacity along the trail stays as it is.
    void SetColors(std::vector<Color> colors) { _colorAlong.Colors = std::move(colors); }
    const Color& Tint() const { return _tint; }
    void SetTint(const Color& tint) { _tint = tint; }
    void SetTime(Seconds time) { _time = time; }

    void Draw(DrawList& list, std::int16_t view) override;
    Rect Bounds() const override { return Everywhere; }

    // Called once a frame by Frame::Run().
    static void AdvanceAll();

private:
    void Advance(float time);

    // The points from the object to the end of the trail, and the age of each.
    std::vector<Vec2> _points;
    std::vector<float> _ages;
    const Sprite* _sprite = field("sprite");
    Seconds _time = field("time", 0.5s);
    Color _tint = field("tint", White);
    bool _isAdditive = field("additive", false);
    float _width = field("width", 0.3f);
    Curve _widthAlong = Curve::Field("widthAlong");
    Gradient _colorAlong{.Colors = field("colorsAlong"), .Alpha = Curve::Field("alphaAlong")};
};

} // namespace engine
