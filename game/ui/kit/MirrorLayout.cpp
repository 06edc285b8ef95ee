/*
 * Draws one half picture twice, the second time mirrored. Each Awake() arranges the mirroring
 * once, and SetSprite() then gives the same picture to both halves.
 */
#include "ui/kit/MirrorLayout.h"

#include "engine/graphics/SpriteRenderer.h"
#include "engine/ui/Image.h"

namespace game {

REGISTER_COMPONENT(MirrorImage);
REGISTER_COMPONENT(MirrorSprite);

// Both halves lie on the left; the right one is mirrored about the middle.
void MirrorImage::Awake()
{
    for (const Image* const half : {&_left, &_right}) {
        half->Rectangle().SetAnchors({0, 0}, {0.5f, 1});
        // With the pivot on its right edge each half turns about the middle line, so the scale of
        // -1 moves the right one from 0..0.5 of the width to 0.5..1.
        half->Rectangle().SetPivot({1, 0.5f});
        half->Rectangle().SetOffsets(Vec2(0), Vec2(0));
    }
    _right.transform().SetLocalScale(Vec3(-1, 1, 1));
}

void MirrorImage::SetSprite(const Sprite* leftHalf)
{
    _left.SetSprite(leftHalf);
    _right.SetSprite(leftHalf);
}

void MirrorSprite::Awake()
{
    _right.SetFlippedX(true);
}

void MirrorSprite::SetSprite(const Sprite* leftHalf)
{
    _left.SetSprite(leftHalf);
    _right.SetSprite(leftHalf);
}

Vec2 MirrorSprite::Size() const
{
    // SetSize() gives both halves the same size, so the left one speaks for both: {4, 1} is stored
    // as {2, 1} twice.
    return _left.Size() * Vec2(2, 1);
}

void MirrorSprite::SetSize(Vec2 size)
{
    _left.SetSize(size * Vec2(0.5f, 1));
    _right.SetSize(size * Vec2(0.5f, 1));
}

} // namespace game
