#pragma once

#include "engine/graphics/Renderer.h"

namespace engine {

// The picture's opaque pixels are the inside for all renderers that keep within or outside the mask. Edges
// stay sharp however much it is enlarged, so one pixel per cell is enough for a board. There is one mask at a
// time: the one enabled last counts.
class SpriteMask : public Renderer {
public:
    void SetSprite(const Sprite* sprite) { _sprite = sprite; }

    void Draw(DrawList& list, std::int16_t view) override;
    // The object's rotation is ignored.
    Rect Bounds() const override;

private:
    const Sprite* _sprite = field("sprite");
};

} // namespace engine
