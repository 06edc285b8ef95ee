/*
 * Hands its picture and world rectangle to the draw list as the mask, and adds no quads itself.
 */
#include "engine/graphics/SpriteMask.h"

#include "engine/graphics/Sprite.h"
#include "engine/scene/Transform.h"

namespace engine {

REGISTER_COMPONENT(SpriteMask, Renderer);

Rect SpriteMask::Bounds() const
{
    if (_sprite == nullptr)
        return {};
    const Vec2 size = _sprite->WorldSize() * Vec2(transform().WorldScale());
    // A 2 x 2 picture with its pivot at 0.5 and position (3, 3) starts at (2, 2).
    const Vec2 corner = Vec2(transform().Position()) - _sprite->Pivot * size;
    return {corner, corner + size};
}

void SpriteMask::Draw(DrawList& list, std::int16_t)
{
    if (_sprite != nullptr)
        list.SetMask({.texture = _sprite->texture, .Uv = _sprite->Uv, .Area = Bounds()});
}

} // namespace engine
