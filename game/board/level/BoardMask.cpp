/*
 * Paints a tiny texture, opaque white for playable cells and transparent elsewhere, and lays it
 * over the board as a sprite mask.
 */
#include "board/level/BoardMask.h"

#include "board/data/LevelPlacementData.h"
#include "engine/graphics/SpriteMask.h"
#include "engine/scene/Object.h"
#include "engine/scene/Transform.h"

#include <vector>

namespace game {

void BoardMask::Initialize()
{
    // A pixel for each cell of the largest board.
    constexpr int width = LevelConstants::MaxWidth, height = LevelConstants::MaxHeight;
    std::vector<std::uint8_t> pixels;
    // Four equal bytes a pixel, row by row.
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x)
            pixels.insert(pixels.end(), 4, _levelPlacementData.IsPlayable({x, y}) ? 255 : 0);
    _texture.emplace(width, height, pixels, Filter::Nearest);
    // Points to the texture, which therefore has to be created first. At one pixel per unit, each
    // pixel covers a square of one unit.
    _sprite = {
        .texture = &*_texture, .Size = {width, height},
             .Pivot = {0,     1     },
             .PixelsPerUnit = 1
    };

    SpriteMask& mask = Object::Make<SpriteMask>(_container, "board mask", &_levelRoot);
    mask.SetSprite(&_sprite);
    mask.transform().SetPosition(Vec3(_levelPlacementData.TopLeft(), 0));
}

} // namespace game
