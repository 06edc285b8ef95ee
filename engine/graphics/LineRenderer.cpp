/*
 * Turns the points and looks of a LineRenderer into a Ribbon, which adds the quads to the list.
 * The ribbon is built anew in each Draw(), so changed settings show at once.
 */
#include "engine/graphics/LineRenderer.h"

#include "engine/animation/Property.h"
#include "engine/graphics/Ribbon.h"

namespace engine {

REGISTER_COMPONENT(LineRenderer, Renderer);

static const Property lineTint = property<&LineRenderer::Tint, &LineRenderer::SetTint>("tint");
static const Property width = property<&LineRenderer::Width, &LineRenderer::SetWidth>("width");

void LineRenderer::Draw(DrawList& list, std::int16_t view)
{
    const Ribbon ribbon{.sprite = _sprite,
                        .Width = _width,
                        .WidthAlong = _widthAlong,
                        .ColorAlong = _colorAlong,
                        .Tint = _tint,
                        .IsAdditive = _isAdditive,
                        .Mask = Mask()};
    // A single point has no direction to draw along.
    if (_points.size() > 1)
        ribbon.Draw(list, OrderIn(view), _points);
}

} // namespace engine
