/*
 * Draws a tinted cover over the view with a round, soft-edged hole. Draw() adds one large quad
 * while the hole is closed, and otherwise rings of quads around its centre whose alpha rises
 * outwards. Tweens change the same fields through the registered properties, and the next Draw()
 * picks them up.
 */
#include "engine/graphics/HoleOverlay.h"

#include "engine/animation/Property.h"
#include "engine/scene/Transform.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace engine {

REGISTER_COMPONENT(HoleOverlay, Renderer);

static const Property overlayTint = property<&HoleOverlay::Tint, &HoleOverlay::SetTint>("tint");
static const Property overlayAlpha =
    property<[](const HoleOverlay& it) { return it.Tint().A; }, &HoleOverlay::SetAlpha>("alpha");
static const Property holeSize = property<&HoleOverlay::HoleSize, &HoleOverlay::SetHoleSize>("holeSize");
static const Property holeAlpha = property<&HoleOverlay::HoleAlpha, &HoleOverlay::SetHoleAlpha>("holeAlpha");

namespace {

// Beyond what any camera sees.
constexpr float outside = 1000;
// The circle is a polygon, but with 64 sides its edges lie only about 0.1 % inside the true
// radius.
constexpr int segments = 64;

struct Ring {
    float Radius;
    std::array<std::uint8_t, 4> Tint;
};

} // namespace

Tween HoleOverlay::FadeTo(float to, Seconds duration, Ease ease)
{
    return Tween::To(this, overlayAlpha, Vec4(to), duration, ease);
}

Tween HoleOverlay::HoleSizeTo(float to, Seconds duration, Ease ease)
{
    // The tween still changes this overlay; only the target by which it is found differs from that
    // of FadeTo().
    return Tween::To(this, holeSize, Vec4(to), duration, ease).SetTarget(HoleTarget());
}

void HoleOverlay::Draw(DrawList& list, std::int16_t view)
{
    if (_tint.A <= 0)
        return;
    const std::array<std::uint16_t, 4> effects = Vertex::Pack(Glow{}, Mask());
    const DrawList::State state{.texture = nullptr, .Order = OrderIn(view)};
    const Vec2 center(transform().ToWorld(Vec3(_holePosition, 0)));
    if (_holeSize <= 0 || _holeAlpha <= 0) {
        list.AddSprite(state, {center - outside, center + outside}, {}, glm::mat4(1), Vertex::Pack(_tint),
                       effects);
        return;
    }

    const float scale = transform().WorldScale().x;
    // The edge is at most as wide as the hole, or `clear` would be negative: size 0.05 with
    // softness 0.2 gives soft 0.1 and clear 0.
    const float soft = std::min(_softness, _holeSize * 2) * scale;
    const float clear = _holeSize * scale - soft / 2;
    const auto ring = [&](float radius, float darkness) {
        // With a tint alpha of 1 and a hole alpha of 0.3, darkness 0 gives 0.7 and darkness 1
        // gives 1. The limit keeps alpha from falling below 0.
        const float alpha = _tint.A * std::lerp(1.0f, darkness, std::min(_holeAlpha, 1.0f));
        return Ring{radius, Vertex::Pack(_tint.WithAlpha(alpha))};
    };
    // Radii must not decrease. The uneven steps make the edge start and end gently, with half
    // darkness exactly at the hole's size.
    const std::array rings{ring(0, 0),
                           ring(clear, 0),
                           ring(clear + soft * 0.25f, 0.15f),
                           ring(clear + soft * 0.5f, 0.5f),
                           ring(clear + soft * 0.75f, 0.85f),
                           ring(clear + soft, 1),
                           ring(outside, 1)};

    // Seven rings enclose six bands, so 6 * 64 quads are filled, exactly as many as the loops
    // write.
    Vertex* corner = list.AddQuads(state, (rings.size() - 1) * segments).data();
    Vec2 from{1, 0};
    for (int i = 1; i <= segments; ++i) {
        // The remainder turns the last angle into 0, so the circle closes exactly where it began.
        const float angle = static_cast<float>(i % segments) * 2 * std::numbers::pi_v<float> / segments;
        const Vec2 to{std::cos(angle), std::sin(angle)};
        for (std::size_t j = 1; j < rings.size(); ++j) {
            const auto add = [&](Vec2 direction, const Ring& at) {
                *corner++ = {
                    center + direction * at.Radius, {0, 0},
                         at.Tint, effects
                };
            };
            // Goes around the quad; another order would cross its sides.
            add(from, rings[j - 1]);
            add(from, rings[j]);
            add(to, rings[j]);
            add(to, rings[j - 1]);
        }
        from = to;
    }
}

} // namespace engine
