#pragma once

#include "engine/graphics/Renderer.h"

namespace engine {

// Where the picture is opaque is the inside for all renderers that keep within or outside the mask. It may be
// as small as a pixel for each cell, and keeps sharp edges. There is one at a time: the one enabled last
// counts.
class SpriteMask : public Renderer {
public:
    const Sprite* sprite() const { return _sprite; }
    void SetSprite(const Sprite* sprite) { _sprite = sprite; }

    void Draw(DrawList& list, std::int16_t view) override;
    // Not turned.
    Rect Bounds() const override;

private:
    const Sprite* _sprite = field("sprite");
};

} // namespace engine
