/*
 * Shows a sprite at its object's place and lets tweens change its look. Draw() combines Area(),
 * the rectangle around the pivot, with the matrix from Flip() and leaves the quads to SpriteFill.
 * Bounds() uses the same two, so it follows size, pivot and flipping just as the drawing does. The
 * tweens work through the properties below, which pair a getter with a setter.
 */
#include "engine/graphics/SpriteRenderer.h"

#include "engine/animation/Property.h"
#include "engine/scene/Transform.h"

namespace engine {

REGISTER_COMPONENT(SpriteRenderer, Renderer);

static const Property spriteTint = property<&SpriteRenderer::Tint, &SpriteRenderer::SetTint>("tint");
static const Property spriteAlpha =
    property<[](const SpriteRenderer& it) { return it.Tint().A; }, &SpriteRenderer::SetAlpha>("alpha");
static const Property glow = property<&SpriteRenderer::glow, &SpriteRenderer::SetGlow>("glow");
static const Property sprite = property<&SpriteRenderer::sprite, &SpriteRenderer::SetSprite>("sprite");
static const Property spriteSize = property<&SpriteRenderer::Size, &SpriteRenderer::SetSize>("size");
static const Property flipX = property<&SpriteRenderer::IsFlippedX, &SpriteRenderer::SetFlippedX>("flipX");
static const Property flipY = property<&SpriteRenderer::IsFlippedY, &SpriteRenderer::SetFlippedY>("flipY");

Vec2 SpriteRenderer::Size() const
{
    // A size of zero means that none was set.
    if (_mode != SpriteMode::Simple && _size != Vec2(0))
        return _size;
    return _sprite != nullptr ? _sprite->WorldSize() : Vec2(0);
}

Tween SpriteRenderer::FadeTo(float to, Seconds duration, Ease ease)
{
    // Changes only the alpha of the tint, while TintTo() writes all four channels, alpha included.
    return Tween::To(this, spriteAlpha, Vec4(to), duration, ease);
}

Tween SpriteRenderer::TintTo(const Color& to, Seconds duration, Ease ease)
{
    return Tween::To(this, spriteTint, {to.R, to.G, to.B, to.A}, duration, ease);
}

Tween SpriteRenderer::GlowTo(const Glow& to, Seconds duration, Ease ease)
{
    // Within the class, `glow` alone would be the method, so the property needs its namespace.
    return Tween::To(this, engine::glow, {to.Brightness, to.Saturation, to.Contrast, 0}, duration, ease)
        .SetTarget(&_glow);
}

// The object's matrix, mirrored at the pivot if the picture is flipped.
static glm::mat4 Flip(const SpriteRenderer& it)
{
    glm::mat4 toWorld = it.transform().ToWorld();
    // Column 0 is the object's x axis in the world. The position in column 3 stays, so the picture
    // turns over in place.
    if (it.IsFlippedX())
        toWorld[0] = -toWorld[0];
    if (it.IsFlippedY())
        toWorld[1] = -toWorld[1];
    return toWorld;
}

// Callers have to check the sprite for null first.
Rect SpriteRenderer::Area() const
{
    const Vec2 whole = Size();
    const Vec2 corner = -_sprite->Pivot * whole;
    return {corner, corner + whole};
}

Rect SpriteRenderer::Bounds() const
{
    if (_sprite == nullptr)
        return {};
    const Rect area = Area();
    const glm::mat4 toWorld = Flip(*this);
    const Vec2 center = Vec2(toWorld * Vec4(area.Center(), 0, 1));
    // The upright box around the turned rectangle. abs() drops the signs that flipping and
    // rotation bring. A 2 x 1 picture turned by 45 degrees gets 0.71 * 1 + 0.71 * 0.5, about 1.06,
    // both ways.
    const Vec2 half =
        glm::abs(Vec2(toWorld[0])) * (area.Size().x / 2) + glm::abs(Vec2(toWorld[1])) * (area.Size().y / 2);
    return {center - half, center + half};
}

void SpriteRenderer::Draw(DrawList& list, std::int16_t view)
{
    if (_sprite == nullptr || _tint.A <= 0)
        return;
    const SpriteFill fill{
        .sprite = *_sprite, .Area = Area(), .Mode = _mode, .PixelsPerUnit = _sprite->PixelsPerUnit};
    fill.Draw(list, {.texture = _sprite->texture, .Order = OrderIn(view)}, Flip(*this),
              Vertex::Pack(_tint, _isAdditive), Vertex::Pack(_glow, Mask()));
}

} // namespace engine
