/*
 * Records where the object of each enabled trail has been and draws that way as a ribbon.
 * AdvanceAll() visits the enabled trails, which enter and leave a shared list in OnEnable() and
 * OnDisable(), and ages their points. Draw() only reads what was recorded.
 */
#include "engine/graphics/TrailRenderer.h"

#include "engine/Time.h"
#include "engine/animation/Property.h"
#include "engine/graphics/Ribbon.h"
#include "engine/scene/Transform.h"

namespace engine {

REGISTER_COMPONENT(TrailRenderer, Renderer);

static const Property trailTint = property<&TrailRenderer::Tint, &TrailRenderer::SetTint>("tint");

namespace {

// Never destroyed: static containers may end their components after it would.
List<TrailRenderer, TrailLink>& Trails()
{
    static auto& trails = *new List<TrailRenderer, TrailLink>;
    return trails;
}

} // namespace

void TrailRenderer::OnEnable()
{
    Renderer::OnEnable();
    Trails().Add(*this);
    Clear();
}

void TrailRenderer::OnDisable()
{
    Renderer::OnDisable();
    TrailLink::Leave();
}

// Both lists are emptied together, since an age belongs to the point at the same index.
void TrailRenderer::Clear()
{
    _points.clear();
    _ages.clear();
}

void TrailRenderer::AdvanceAll()
{
    const float time = engine::Time::Delta().count();
    Trails().ForEach([&](TrailRenderer& trail) { trail.Advance(time); });
}

// Points are put in at the front, so ages grow towards the back and only the last ones need
// checking. With a time of 0.5 s and frames of 0.125 s, a moving object keeps five points, aged 0
// to 0.5.
void TrailRenderer::Advance(float time)
{
    for (float& age : _ages)
        age += time;
    while (!_ages.empty() && _ages.back() > _time.count()) {
        _ages.pop_back();
        _points.pop_back();
    }
    const Vec2 here(transform().Position());
    // A resting object adds no duplicates. Its front point stays fresh while the others run out,
    // until one is left and Draw() shows nothing.
    if (!_points.empty() && _points.front() == here) {
        _ages.front() = 0;
        return;
    }
    _points.insert(_points.begin(), here);
    _ages.insert(_ages.begin(), 0);
}

void TrailRenderer::Draw(DrawList& list, std::int16_t view)
{
    if (_points.size() < 2)
        return;
    const Ribbon ribbon{.sprite = _sprite,
                        .Width = _width,
                        .WidthAlong = _widthAlong,
                        .ColorAlong = _colorAlong,
                        .Tint = _tint,
                        .IsAdditive = _isAdditive,
                        .Mask = Mask()};
    ribbon.Draw(list, OrderIn(view), _points);
}

} // namespace engine
