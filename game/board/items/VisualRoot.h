#pragma once

#include "board/transactions/StopReason.h"
#include "engine/graphics/DrawList.h"
#include "engine/scene/Transform.h"

#include <vector>

namespace game {

using namespace engine;

// The visible part of an item: a child of the item's object, which can squash and sway while the board moves
// the item itself. It has the animations that all kinds of items need. Each of them, except for the two
// hints, ends the previous one. At rest a visual root is upright with a scale of 1, so a picture that needs
// another scale belongs on a child of it.
class VisualRoot : public Component {
public:
    void Awake() override { _restPosition = transform().LocalPosition(); }
    // The place at rest relative to the item, if that isn't the one in the template.
    void SetRestPosition(const Vec3& position);

    virtual void PlayOnDropStartedSquish();
    // The faster the item has fallen, the flatter it gets.
    virtual void PlayOnDropFinishedSquish(Vec2 contactVelocity);
    virtual void PlayStoppedWhileDropping(StopReason, Vec2 contactVelocity)
    {
        PlayOnDropFinishedSquish(contactVelocity);
    }
    // Leans towards a cell to which the item can't go. Returns how long that takes.
    virtual Seconds PlayInvalidMoveAnimation(Vec2 direction);
    virtual void PlayWrongTapAnimation();
    virtual void PlaySwapScaleAnimation(float to, Seconds duration);
    // Both hint at a possible move.
    virtual Tween PlaySwipeHintAnimation(Vec2 direction);
    virtual Tween PlayHintScaleAnimation();
    // Hides the item until ResetVisuals().
    void Hide();
    // Tilts the item while it slides, in degrees.
    virtual void SetCrossDropRotation(float degrees);

    // Ends whatever plays, as if it had run to its end.
    virtual void KillAll();
    // Ends all motions and returns to the place of rest, upright and at scale 1.
    void ResetVisuals();

protected:
    const std::vector<SpriteRenderer*>& SpritesToGlow() const { return _spritesToGlow; }
    // The glow of SpritesToGlow() at its strongest.
    Glow EndGlow() const { return {_endGlow.x, _endGlow.y, _endGlow.z}; }

private:
    std::vector<SpriteRenderer*> _spritesToGlow = field("spritesToGlow");
    // The strength of the hint animations, compared with that of the coloured pieces.
    float _hintStrength = field("hintStrength", 1.0f);
    // Whether it grows while it is swapped over another item, and shrinks below one.
    bool _growsInSwap = field("growsInSwap", true);
    // Brightness, saturation and contrast.
    Vec3 _endGlow = field("endGlow", Vec3(1.25f, 1.1f, 1));

    Vec3 _restPosition{0};
};

} // namespace game
