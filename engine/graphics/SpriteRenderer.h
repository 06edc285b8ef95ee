#pragma once

#include "engine/Tween.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/SpriteFill.h"

namespace engine {

// Shows a picture on the board.
class SpriteRenderer : public Renderer {
public:
    // Null shows nothing.
    const Sprite* sprite() const { return _sprite; }
    void SetSprite(const Sprite* sprite) { _sprite = sprite; }

    const Color& Tint() const { return _tint; }
    void SetTint(const Color& tint) { _tint = tint; }
    void SetAlpha(float alpha) { _tint.A = alpha; }
    // Tweens of the glow have it as their target, so that killing those of the renderer leaves them alone.
    const Glow& glow() const { return _glow; }
    void SetGlow(const Glow& glow) { _glow = glow; }

    // Mirrored at the pivot.
    bool IsFlippedX() const { return _isFlippedX; }
    void SetFlippedX(bool isFlipped) { _isFlippedX = isFlipped; }
    bool IsFlippedY() const { return _isFlippedY; }
    void SetFlippedY(bool isFlipped) { _isFlippedY = isFlipped; }

    SpriteMode Mode() const { return _mode; }
    void SetMode(SpriteMode mode) { _mode = mode; }
    // Before the object's scale. As large as the picture until it is set, and always for a simple one.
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
