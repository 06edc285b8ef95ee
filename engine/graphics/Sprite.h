#pragma once

#include "engine/graphics/Texture.h"

namespace engine {

// A picture: a piece of a texture that it shares with others of its bundle.
class Sprite {
public:
    const Texture* texture = nullptr;
    // From 0 to 1, y downwards.
    Rect Uv{
        {0, 0},
        {1, 1}
    };
    // In pixels, as it was drawn.
    Vec2 Size{0, 0};
    // The point at the object's position, from 0 to 1, y upwards.
    Vec2 Pivot{0.5f, 0.5f};
    // Left, bottom, right and top edges that keep their width when the picture is sliced, in pixels.
    Vec4 Border{0};
    // Ignored under a canvas, where a pixel is a unit.
    float PixelsPerUnit = 100;

    Vec2 WorldSize() const { return Size / PixelsPerUnit; }
};

} // namespace engine
