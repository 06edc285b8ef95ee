#pragma once

#include "engine/graphics/Renderer.h"
#include "engine/graphics/SpriteFill.h"
#include "engine/tweens/Tween.h"

namespace engine {

// Shows a picture in the world.
class SpriteRenderer : public Renderer {
public:
    // Null shows nothing.
    const Sprite* sprite() const { return _sprite; }
    void SetSprite(const Sprite* sprite) { _sprite = sprite; }

    const Color& Tint() const { return _tint; }
    void SetTint(const Color& tint) { _tint = tint; }
    void SetAlpha(float alpha) { _tint.A = alpha; }
    // Tweens of the glow have a target of their own: stop them with `Tween::Kill(&renderer.glow())`.
    const Glow& glow() const { return _glow; }
    void SetGlow(const Glow& glow) { _glow = glow; }

    // Mirrored at the pivot.
    bool IsFlippedX() const { return _isFlippedX; }
    void SetFlippedX(bool isFlipped) { _isFlippedX = isFlipped; }
    bool IsFlippedY() const { return _isFlippedY; }
    void SetFlippedY(bool isFlipped) { _isFlippedY = isFlipped; }

    void SetMode(SpriteMode mode) { _mode = mode; }
    // Without the object's scale. This is the picture's own size until SetSize() changes it, and always in
    // SpriteMode::Simple.
    Vec2 Size() const;
    void SetSize(Vec2 size) { _size = size; }

    Tween FadeTo(float alpha, Seconds duration, Ease ease = {});
    Tween TintTo(const Color& tint, Seconds duration, Ease ease = {});
    Tween GlowTo(const Glow& glow, Seconds duration, Ease ease = {});

    void Draw(DrawList& list, std::int16_t view) override;
    Rect Bounds() const override;

private:
    Rect Area() const;

    const Sprite* _sprite = field("sprite");
    Color _tint = field("tint", White);
    Glow _glow{.Brightness = field("brightness", 1.0f),
               .Saturation = field("saturation", 1.0f),
               .Contrast = field("contrast", 1.0f)};
    bool _isAdditive = field("additive", false);
    bool _isFlippedX = field("flipX", false);
    bool _isFlippedY = field("flipY", false);
    SpriteMode _mode = field("mode", SpriteMode::Simple);
    Vec2 _size = field("size", Vec2(0));
};

} // namespace engine
