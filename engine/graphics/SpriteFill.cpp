/*
 * Covers a rectangle with a picture: as one stretched quad, as up to nine slices, or as repeated
 * tiles. Draw() chooses by the mode, and a sliced picture without borders is simply stretched.
 * Everything is cut in the object's own space and toWorld is passed on unchanged, so all parts
 * turn and scale together. Areas count upwards but uvs downwards, which is why both helpers swap
 * the vertical ends.
 */
#include "engine/graphics/SpriteFill.h"

#include <cmath>

namespace engine {

namespace {

// The slices' edges along one axis, on the object and in the texture.
struct Slices {
    std::array<float, 4> Places;
    std::array<float, 4> Uvs;

    Slices(float start, float end, float first, float last, float uvStart, float uvEnd, float pixels,
           float pixelsPerUnit)
    {
        // Borders that don't fit are scaled down alike.
        const float sum = (first + last) / pixelsPerUnit;
        // Borders of 30 and 30 in a span of 40, at one pixel per unit, are scaled by 40 / 60 to 20
        // each and meet in the middle. The uvs below keep the whole border, so it is squeezed, not
        // cropped.
        const float unit = (sum > end - start ? (end - start) / sum : 1) / pixelsPerUnit;
        const float uvPixel = (uvEnd - uvStart) / pixels;
        Places = {start, start + first * unit, end - last * unit, end};
        Uvs = {uvStart, uvStart + first * uvPixel, uvEnd - last * uvPixel, uvEnd};
    }
};

} // namespace

void SpriteFill::Draw(DrawList& list, const DrawList::State& state, const glm::mat4& toWorld,
                      std::array<std::uint8_t, 4> tint, std::array<std::uint16_t, 4> effects) const
{
    if (Mode == SpriteMode::Sliced && sprite.Border != Vec4(0))
        DrawSliced(list, state, toWorld, tint, effects);
    else if (Mode == SpriteMode::Tiled)
        DrawTiled(list, state, toWorld, tint, effects);
    else
        list.AddSprite(state, Area, sprite.Uv, toWorld, tint, effects);
}

void SpriteFill::DrawSliced(DrawList& list, const DrawList::State& state, const glm::mat4& toWorld,
                            std::array<std::uint8_t, 4> tint, std::array<std::uint16_t, 4> effects) const
{
    const Rect& uv = sprite.Uv;
    const Slices x(Area.Min.x, Area.Max.x, sprite.Border.x, sprite.Border.z, uv.Min.x, uv.Max.x,
                   sprite.Size.x, PixelsPerUnit);
    // The uvs start at Max.y, the picture's lower end, so uvPixel is negative here and row 0 is
    // the bottom one.
    const Slices y(Area.Min.y, Area.Max.y, sprite.Border.y, sprite.Border.w, uv.Max.y, uv.Min.y,
                   sprite.Size.y, PixelsPerUnit);
    for (std::size_t row = 0; row < 3; ++row)
        for (std::size_t column = 0; column < 3; ++column) {
            const Rect area{
                {x.Places[column],     y.Places[row]    },
                {x.Places[column + 1], y.Places[row + 1]}
            };
            const Rect part{
                {x.Uvs[column],     y.Uvs[row + 1]},
                {x.Uvs[column + 1], y.Uvs[row]    }
            };
            // A missing border or a middle without room gives an empty part, which needs no quad.
            if (area.Size().x > 0 && area.Size().y > 0)
                list.AddSprite(state, area, part, toWorld, tint, effects);
        }
}

void SpriteFill::DrawTiled(DrawList& list, const DrawList::State& state, const glm::mat4& toWorld,
                           std::array<std::uint8_t, 4> tint, std::array<std::uint16_t, 4> effects) const
{
    const Vec2 tile = sprite.Size / PixelsPerUnit;
    // A tile without size would need endlessly many copies. Written this way, the test also
    // catches NaN, as from 0 / 0.
    if (!(tile.x > 0 && tile.y > 0))
        return;
    // Subtracting a little keeps rounding errors from adding an invisible row or column.
    const Vec2 count = glm::ceil(Area.Size() / tile - 0.001f);
    for (float row = 0; row < count.y; ++row)
        for (float column = 0; column < count.x; ++column) {
            const Vec2 start = Area.Min + tile * Vec2(column, row);
            // The share of the tile that still fits. A width of 250 with tiles of 100 gives three
            // columns; the last starts at 200 and shows the left 0.5 of the picture. Rows are cut
            // at the top, so their uvs keep Max.y.
            const Vec2 seen = glm::min((Area.Max - start) / tile, Vec2(1));
            const Vec2 uvSize = sprite.Uv.Size() * seen;
            const Rect part{
                {sprite.Uv.Min.x,            sprite.Uv.Max.y - uvSize.y},
                {sprite.Uv.Min.x + uvSize.x, sprite.Uv.Max.y           }
            };
            list.AddSprite(state, {start, start + tile * seen}, part, toWorld, tint, effects);
        }
}

} // namespace engine
