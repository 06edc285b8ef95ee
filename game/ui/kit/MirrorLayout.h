#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/RectTransform.h"

namespace game {

using namespace engine;

// For symmetric pictures of which a bundle has only the left half: the right one mirrors it. So they can be
// wider without looking stretched. The content's own ribbons and plates are drawn whole.

// On a canvas. The halves, which lie below it, cover it whatever its size.
class MirrorImage : public RectComponent {
public:
    void SetSprite(const Sprite* leftHalf);

private:
    void Awake() override;

    Image& _left = field("left");
    Image& _right = field("right");
};

// On the board. The pivot of the picture is where the halves meet.
class MirrorSprite : public Component {
public:
    void SetSprite(const Sprite* leftHalf);
    // The size of both halves.
    Vec2 Size() const;
    void SetSize(Vec2 size);

private:
    void Awake() override;

    SpriteRenderer& _left = field("left");
    SpriteRenderer& _right = field("right");
};

} // namespace game
