/*
 * Turns a laid-out text into textured quads and keeps those quads between frames. Draw first
 * settles the scale, then rebuilds the quads if the text, that scale or the glyph atlas has
 * changed, and last paints them into the draw list in runs that share a texture. The kept quads
 * hold places, textures and gradient heights, while positions, colours and visibility are worked
 * out in each Draw, so a new pose alone needs no rebuild. Quads refer to characters by index, so
 * Forget has to be called after a change of the layout and before the next Draw.
 */
#include "engine/text/TextPainter.h"

#include "engine/graphics/Sprite.h"
#include "engine/text/Font.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

using PackedColor = std::array<std::uint8_t, 4>;

// A point of a character whose corners may have been moved.
Vec2 PointIn(const Vec2* corners, float x, float y)
{
    // The corners run from bottom left over top left and top right to bottom right. This goes up
    // both sides by y, then across by x. Values outside 0..1 reach beyond the corners.
    const Vec2 left = corners[0] + (corners[1] - corners[0]) * y;
    const Vec2 right = corners[3] + (corners[2] - corners[3]) * y;
    return left + (right - left) * x;
}

} // namespace

// Puts the quads of one text into a draw list.
class TextPainter::Brush {
public:
    // Keeps references to all three, so a brush must not outlive the Draw call that made it.
    Brush(const TextLayout& layout, const TextLook& look, const Pose& pose, bool isSnapped)
        : _layout(layout), _look(look), _pose(pose), _isSnapped(isSnapped)
    {
    }

    void Paint(const Quad& quad, Vertex* vertices) const
    {
        const TextLayout::Character& character = _layout.Characters()[quad.Character];
        const Vec2* corners = &_layout.Vertices()[static_cast<std::size_t>(character.FirstVertex)];
        // Look distances are parts of the text's size, so a shadow offset of 0.1 is 2 units for a
        // character of size 20. It is added before the transform and turns with the text.
        const Vec2 offset = quad.part == Part::Shadow ? _look.ShadowOffset * character.Size : Vec2(0);
        // Taken from the baseline, not from the letter's own edges, so letters on one baseline
        // shift by the same amount and stay level.
        const float snap = _isSnapped ? SnapOf(character.Baseline) : 0;
        const PackedColor low = ColorOf(quad, character, quad.Low),
                          high = ColorOf(quad, character, quad.High);

        const auto put = [&](Vertex& vertex, float x, float y, Vec2 uv, const PackedColor& color) {
            const Vec2 local = PointIn(corners, x, y) + offset;
            vertex.Position = _origin + _right * local.x + _up * local.y + Vec2(0, snap);
            vertex.Uv = uv;
            vertex.Tint = color;
            vertex.Effects = _pose.Effects;
        };
        const auto& [min, max] = quad.Area;
        // The lower edge takes the larger v and the upper edge the smaller one, since rows of the
        // texture run downwards while the text's y runs upwards.
        put(vertices[0], min.x, min.y, {quad.Uv.Min.x, quad.Uv.Max.y}, low);
        put(vertices[1], min.x, max.y, quad.Uv.Min, high);
        put(vertices[2], max.x, max.y, {quad.Uv.Max.x, quad.Uv.Min.y}, high);
        put(vertices[3], max.x, min.y, quad.Uv.Max, low);
    }

private:
    PackedColor ColorOf(const Quad& quad, const TextLayout::Character& character, float height) const
    {
        const Color color = FullColorOf(quad, character, height);
        // The weights add up to 1, so white and greys keep their brightness. Pure red at a
        // saturation of 0 becomes 0.299 in all three channels.
        const float light = 0.299f * color.R + 0.587f * color.G + 0.114f * color.B;
        return Vertex::Pack(Color::Lerp({light, light, light, color.A}, color, _pose.Saturation));
    }

    Color FullColorOf(const Quad& quad, const TextLayout::Character& character, float height) const
    {
        // Outline and shadow would show through letters that fade, so they fade faster.
        const float alpha = _pose.Tint.A;
        const Color faded = White.WithAlpha(alpha);
        switch (quad.part) {
        case Part::Shadow:
            // At an alpha of 0.5 the outline keeps 0.25 of its own and the shadow 0.0625. At 1
            // both have their full strength.
            return ShadowColor() * White.WithAlpha(alpha * alpha * alpha * alpha);
        case Part::Outline:
            return _look.OutlineColor * White.WithAlpha(alpha * alpha);
        case Part::Picture:
            return faded;
        case Part::Face:
            break;
        }
        // A character's own tint replaces the colour of the pose but still fades with its alpha.
        const Color tint = character.Tint ? *character.Tint * faded : _pose.Tint;
        return tint * Color::Lerp(_look.Bottom, _look.Top, height);
    }

    Color ShadowColor() const
    {
        if (_look.ShadowColor != Clear)
            return _look.ShadowColor;
        return _look.OutlineWidth > 0 ? _look.OutlineColor : Black.WithAlpha(0.35f);
    }

    // To the nearest whole pixel.
    float SnapOf(float baseline) const
    {
        // The right axis is left out, because Draw snaps only upright text, where it adds nothing
        // to y. A baseline at 10.3 gives a shift of -0.3.
        const float y = _origin.y + _up.y * baseline;
        return std::round(y) - y;
    }

    const TextLayout& _layout;
    const TextLook& _look;
    const Pose& _pose;
    bool _isSnapped;
    // Initialized from _pose, so these have to stay declared after it.
    Vec2 _origin{_pose.ToWorld[3]}, _right{_pose.ToWorld[0]}, _up{_pose.ToWorld[1]};
};

void TextPainter::Draw(DrawList& list, DrawList::State state, const TextLayout& layout, const TextLook& look,
                       const Pose& pose)
{
    // Leaves before UpdateScale, so a text that has been invisible from the start still counts as
    // not drawn.
    if (pose.Tint.A <= 0)
        return;
    // Has to run before the test below, as it may set _isOld and the _scale that Collect uses.
    const bool isAtRest = UpdateScale(pose);
    if (std::exchange(_isOld, false) || _atlasGeneration != GlyphAtlas::Generation())
        Collect(layout, look);

    // Small letters are crisp where they stand on whole pixels.
    const bool isUpright = pose.ToWorld[0].y == 0 && pose.ToWorld[1].x == 0;
    const Brush brush(layout, look, pose, isAtRest && isUpright && state.Order.View == DrawOrder::ScreenView);
    // Joins only neighbours, so the painting order stays as collected: textures A, A, B, A make
    // three runs of 2, 1 and 1 quads.
    for (std::size_t first = 0, end = 0; first < _quads.size(); first = end) {
        while (end < _quads.size() && _quads[end].texture == _quads[first].texture)
            ++end;
        state.texture = _quads[first].texture;
        const std::span<Vertex> vertices = list.AddQuads(state, end - first);
        for (std::size_t i = first; i < end; ++i) {
            // Letters that aren't visible yet keep empty quads.
            if (static_cast<int>(_quads[i].Character) < pose.VisibleCharacters)
                brush.Paint(_quads[i], &vertices[(i - first) * 4]);
            // Done on frames without a rebuild and for letters still hidden as well. Sprites have
            // no page.
            if (_quads[i].page != nullptr)
                _quads[i].page->Use();
        }
    }
}

// Whether the text stands still.
bool TextPainter::UpdateScale(const Pose& pose)
{
    const float scale = pose.PixelsPerUnit * glm::length(Vec3(pose.ToWorld[1]));
    const bool isFirst = _scale == 0;
    // Both exchanges store this frame's value for the next call, so they have to run whatever the
    // outcome below.
    const bool isSameScale = scale == std::exchange(_lastScale, scale);
    const bool isSamePose = pose.ToWorld == std::exchange(_lastToWorld, pose.ToWorld);

    // A little smaller is still sharp. Larger is not.
    const bool fits = scale > _scale * 0.85f && scale < _scale * 1.02f;
    // A new scale has to hold for two draws before glyphs are redrawn. With _scale at 40, a
    // resting 36 is kept, as it is above 34, but 41 is beyond 40.8 and is redrawn. A scale of 0 is
    // passed over, since storing it would make the text look new again.
    if (isFirst || (isSameScale && scale > 0 && !fits)) {
        // A popup that starts at a world scale of 0.1 with 100 pixels per unit and an expected
        // scale of 1 gets glyphs for 100, not for 10.
        _scale = isFirst ? std::max(scale, pose.ExpectedScale * pose.PixelsPerUnit) : scale;
        _isOld = true;
    }
    return isFirst || isSamePose;
}

// All shadows lie below all outlines, and these below all letters: none covers its neighbour.
void TextPainter::Collect(const TextLayout& layout, const TextLook& look)
{
    _quads.clear();
    const float outline = look.OutlineWidth;
    if (look.ShadowOffset != Vec2(0)) {
        // If the shadow is offset by less than the outline's width, its middle is hidden and the ring is
        // enough.
        const bool isNear = glm::length(look.ShadowOffset) <= outline;
        // Without an outline isNear is false here, so the whole glyph is taken with a width of 0.
        Collect(layout, Part::Shadow, isNear ? GlyphPart::Outline : GlyphPart::Whole, outline);
    }
    if (outline > 0)
        Collect(layout, Part::Outline, GlyphPart::Outline, outline);
    Collect(layout, Part::Face, GlyphPart::Face);

    // Pictures come last and fill their character's corners. Low and High stay 0, as the colour of
    // a picture doesn't depend on height.
    for (std::size_t i = 0; i < layout.Characters().size(); ++i)
        if (const Sprite* picture = layout.Characters()[i].Picture)
            _quads.push_back({
                .part = Part::Picture,
                .Character = i,
                .texture = picture->texture,
                .Uv = picture->Uv,
                .Area = {{0, 0}, {1, 1}}
            });
    _atlasGeneration = GlyphAtlas::Generation();
}

void TextPainter::Collect(const TextLayout& layout, Part part, GlyphPart glyphPart, float outline)
{
    for (std::size_t i = 0; i < layout.Characters().size(); ++i) {
        const TextLayout::Character& character = layout.Characters()[i];
        // Skipped characters still count in i, which must remain an index into the layout.
        if (!character.IsVisible || character.Glyph == nullptr)
            continue;
        const Typeface::Glyph& glyph = *character.Glyph;
        const float size = character.Size * _scale;
        const auto& picture = glyph.Source->Pictures().Find(glyph, glyphPart, size, outline);
        // Turns a height within the ink into a part of the capitals' height. With ink from -0.2 to
        // 0.5 and capitals of 0.7, the lower edge is clamped to 0 and the upper one gives about
        // 0.71, so the gradient spans the line and not each letter.
        const auto heightOf = [&](float y) {
            return std::clamp(std::lerp(glyph.Ink.Min.y, glyph.Ink.Max.y, y) /
                                  glyph.Source->Lines().CapitalHeight,
                              0.0f, 1.0f);
        };
        picture.page->Use();
        _quads.push_back({.part = part,
                          .Character = i,
                          .texture = &picture.page->Picture(),
                          .page = picture.page,
                          .Uv = picture.Uv,
                          .Area = picture.Area,
                          .Low = heightOf(picture.Area.Min.y),
                          .High = heightOf(picture.Area.Max.y)});
    }
}

} // namespace engine
