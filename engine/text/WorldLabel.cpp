/*
 * Shows a text block as a renderer in the scene: Draw passes the order, the object's matrix, the
 * tint and the packed effects on to Paint.
 */
#include "engine/text/WorldLabel.h"

#include "engine/animation/Property.h"
#include "engine/scene/Transform.h"

namespace engine {

REGISTER_COMPONENT(WorldLabel, Renderer, TextBlock);

static const Property worldLabelTint = property<&WorldLabel::Tint, &WorldLabel::SetTint>("tint");
// Reads and writes the A of the same field as "tint", so the two properties overlap.
static const Property worldLabelAlpha =
    property<[](const WorldLabel& it) { return it.Tint().A; }, &WorldLabel::SetAlpha>("alpha");

void WorldLabel::Awake()
{
    Begin();
}

// Texts may spill out of their area, and outlines do.
Rect WorldLabel::Bounds() const
{
    return Everywhere;
}

void WorldLabel::Draw(DrawList& list, std::int16_t view)
{
    Paint(list, {.Order = OrderIn(view)},
          {.ToWorld = transform().ToWorld(), .Tint = _tint, .Effects = Vertex::Pack(Glow(), Mask())});
}

} // namespace engine
