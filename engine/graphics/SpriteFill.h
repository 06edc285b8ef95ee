#pragma once

#include "engine/graphics/DrawList.h"
#include "engine/graphics/Sprite.h"

namespace engine {

// Simple stretches the picture. Sliced keeps its borders as wide as they are, Tiled repeats it from the lower
// left corner.
enum class SpriteMode { Simple, Sliced, Tiled };

// How a picture fills a rectangle.
struct SpriteFill {
    const Sprite& sprite;
    Rect Area;
    SpriteMode Mode = SpriteMode::Simple;
    // For borders and tiles: 1 under a canvas.
    float PixelsPerUnit = 1;

    void Draw(DrawList& list, const DrawList::State& state, const glm::mat4& toWorld,
              std::array<std::uint8_t, 4> tint, std::array<std::uint16_t, 4> effects) const;

private:
    void DrawSliced(DrawList& list, const DrawList::State& state, const glm::mat4& toWorld,
                    std::array<std::uint8_t, 4> tint, std::array<std::uint16_t, 4> effects) const;
    void DrawTiled(DrawList& list, const DrawList::State& state, const glm::mat4& toWorld,
                   std::array<std::uint8_t, 4> tint, std::array<std::uint16_t, 4> effects) const;
};

} // namespace engine
