/*
 * Draws a sprite or a plain area, whole or up to a fill amount. Draw() packs colour, glow and
 * state once into a Painting, then hands it to DrawStraight() for rectangles or to DrawRadial()
 * for a part of a turn. Both start from Area(), which may be smaller than the rectangle to keep
 * the sprite's aspect. The properties at the top let tweens and animations set sprite, fill and
 * glow through the setters.
 */
#include "engine/ui/Image.h"

#include "engine/animation/Property.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <glm/gtc/constants.hpp>

namespace engine {

REGISTER_COMPONENT(Image, Graphic);

static const Property sprite = property<&Image::sprite, &Image::SetSprite>("sprite");
static const Property fill = property<&Image::FillAmount, &Image::SetFillAmount>("fill");
static const Property glow = property<&Image::glow, &Image::SetGlow>("glow");

namespace {

// The part of a whole that goes from one fraction to another.
Rect Part(const Rect& whole, Vec2 from, Vec2 to)
{
    return {whole.Min + from * whole.Size(), whole.Min + to * whole.Size()};
}

// A point on the border of the unit square, going round clockwise from the top.
Vec2 OnBorder(float turn)
{
    const float angle = turn * glm::two_pi<float>();
    // Sine first, so that 0 points up and the angle grows clockwise. Dividing by the larger part
    // stretches the direction to the border: 0 gives (0.5, 1), 0.125 the corner (1, 1) and 0.25
    // gives (1, 0.5).
    const Vec2 direction(std::sin(angle), std::cos(angle));
    return Vec2(0.5f) + direction * 0.5f / std::max(std::abs(direction.x), std::abs(direction.y));
}

} // namespace

void Image::SetSprite(const Sprite* sprite)
{
    // The same sprite again doesn't cost a new layout.
    if (_sprite == sprite)
        return;
    _sprite = sprite;
    PreferredSizeChanged();
}

void Image::SetFillAmount(float amount)
{
    _fillAmount = std::clamp(amount, 0.0f, 1.0f);
}

void Image::SetNativeSize()
{
    if (_sprite != nullptr)
        Rectangle().SetSize(_sprite->Size);
}

Tween Image::FillTo(float amount, Seconds duration, Ease ease)
{
    return Tween::To(this, fill, Vec4(amount), duration, ease);
}

Tween Image::GlowTo(const Glow& to, Seconds duration, Ease ease)
{
    // The property of that name, which the method glow() hides in here. It has three values, so
    // the fourth is just filled up.
    return Tween::To(this, engine::glow, {to.Brightness, to.Saturation, to.Contrast, 0}, duration, ease)
        .SetTarget(&_glow);
}

float Image::PreferredWidth() const
{
    return _sprite != nullptr && _mode == SpriteMode::Simple ? _sprite->Size.x : AnySize;
}

float Image::PreferredHeight(float) const
{
    return _sprite != nullptr && _mode == SpriteMode::Simple ? _sprite->Size.y : AnySize;
}

Rect Image::Area() const
{
    const Rect whole = Rectangle().LocalRect();
    // A sprite without an area has no aspect, and would divide by zero below.
    if (!_preservesAspect || _sprite == nullptr || _sprite->Size.x * _sprite->Size.y <= 0)
        return whole;
    // A sprite of 100 by 50 in a rectangle of 200 by 200 fits 2 and 4 times, so it becomes 200 by
    // 100. The pivot shares out the 100 that are left: at 0.5, half goes below.
    const Vec2 fitting = whole.Size() / _sprite->Size;
    const Vec2 size = _sprite->Size * std::min(fitting.x, fitting.y);
    const Vec2 corner = glm::mix(whole.Min, whole.Max - size, Rectangle().Pivot());
    return {corner, corner + size};
}

void Image::Draw(DrawList& list, const Context& context)
{
    const Color color = Tint().WithAlpha(Tint().A * context.Alpha);
    // An amount of 0 hides a whole picture too, though other amounts don't change it.
    if (color.A <= 0 || _fillAmount <= 0)
        return;
    const Painting painting{
        .State = {.texture = _sprite != nullptr ? _sprite->texture : nullptr,
                  .Order = context.Order,
                  .Clip = context.Clip},
        .Tint = Vertex::Pack(color, _isAdditive),
        .Effects = Vertex::Pack(_glow)
    };
    // A full turn is a plain rectangle, which DrawStraight() draws without cutting anything.
    if (_fill == ImageFill::Radial && _fillAmount < 1)
        DrawRadial(list, painting);
    else
        DrawStraight(list, painting);
}

void Image::DrawStraight(DrawList& list, const Painting& painting) const
{
    Vec2 to(1);
    if (_fill == ImageFill::Horizontal)
        to.x = _fillAmount;
    else if (_fill == ImageFill::Vertical)
        to.y = _fillAmount;
    Sprite part = _sprite != nullptr ? *_sprite : Sprite();
    // The texture's rows go downwards.
    part.Uv = Part(part.Uv, {0, 1 - to.y}, {to.x, 1});
    // A picture with a fill other than Whole is drawn as a simple one. A detail scale of 2 halves
    // the pixels per unit, so edges and tiles get twice as wide.
    const SpriteFill filled{.sprite = part,
                            .Area = Part(Area(), Vec2(0), to),
                            .Mode = _fill == ImageFill::Whole ? _mode : SpriteMode::Simple,
                            .PixelsPerUnit = 1 / _detailScale};
    filled.Draw(list, painting.State, transform().ToWorld(), painting.Tint, painting.Effects);
}

// Triangles round the middle, each a quad with two corners in one place.
void Image::DrawRadial(DrawList& list, const Painting& painting) const
{
    const Rect area = Area();
    const Rect uv = _sprite != nullptr ? _sprite->Uv : Rect();
    const auto vertex = [&](Vec2 place) {
        return Vertex{.Position = Vec2(transform().ToWorld(Vec3(area.Min + place * area.Size(), 0))),
                      .Uv = uv.Min + Vec2(place.x, 1 - place.y) * uv.Size(),
                      .Tint = painting.Tint,
                      .Effects = painting.Effects};
    };

    // The turns at which the border has its corners, between the start and the end at the top. The
    // border is straight between two of them, so one triangle fills each piece. An amount of 0.5
    // takes three: to 0.125, to 0.375 and to 0.5.
    constexpr float corners[] = {0.0f, 0.125f, 0.375f, 0.625f, 0.875f, 1.0f};
    // Ends before the last entry, because the amount is below 1 here.
    for (int i = 0; corners[i] < _fillAmount; ++i) {
        const Vertex end = vertex(OnBorder(std::min(corners[i + 1], _fillAmount)));
        const std::span<Vertex> quad = list.AddQuads(painting.State, 1);
        quad[0] = vertex(Vec2(0.5f));
        quad[1] = vertex(OnBorder(corners[i]));
        quad[2] = quad[3] = end;
    }
}

} // namespace engine
