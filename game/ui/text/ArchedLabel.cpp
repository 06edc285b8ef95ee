/*
 * Bends a straight text onto a circle after its layout. Each letter's four corners are shifted and
 * turned together, so the letter keeps its shape.
 */
#include "ui/text/ArchedLabel.h"

#include <cmath>

namespace game {

REGISTER_COMPONENT(ArchedLabel, Label, Graphic, TextBlock);

void ArchedLabel::OnLaidOut(TextLayout& layout)
{
    if (layout.Lines().empty())
        return;
    const float center = Rectangle().LocalRect().Center().x;
    const float top = layout.Lines().front().Baseline;
    for (const TextLayout::Character& letter : layout.Characters()) {
        const std::span<Vec2> corners =
            layout.Vertices().subspan(static_cast<std::size_t>(letter.FirstVertex), 4);
        const Vec2 foot((corners[0].x + corners[2].x) * 0.5f, letter.Baseline);
        // Lines share one centre. With a radius of 1000, a baseline 30 below the first gets a
        // radius of 970.
        const float radius = _radius + letter.Baseline - top;
        // Arc length divided by radius, in radians: the distance along the baseline stays that of
        // the straight text.
        const float angle = (foot.x - center) / radius;
        const Vec2 up(std::sin(angle), std::cos(angle)), right(up.y, -up.x);
        const Vec2 newFoot = Vec2(center, top - _radius) + up * radius;
        for (Vec2& corner : corners)
            corner = newFoot + right * (corner.x - foot.x) + up * (corner.y - foot.y);
    }
}

} // namespace game
