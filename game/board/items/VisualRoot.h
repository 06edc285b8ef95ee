#pragma once

#include "board/transactions/StopReason.h"
#include "engine/Transform.h"
#include "engine/graphics/DrawList.h"

#include <vector>

namespace game {

using namespace engine;

// What is seen of an item. It stands on a child of the item's object, so that it can squash and sway there
// while the board moves the item itself. These are the motions that all kinds have; each ends those before.
// At rest it is upright and has no scale; what should have belongs below it.
class VisualRoot : public Component {
public:
    void Awake() override { _restPosition = transform().LocalPosition(); }
    // Where it is at rest, relative to the item, if not where the template has it.
    void SetRestPosition(const Vec3& position);

    virtual void PlayOnDropStartedSquish();
    // The faster it comes, the flatter it gets.
    virtual void PlayOnDropFinishedSquish(Vec2 contactVelocity);
    virtual void PlayStoppedWhileDropping(StopReason, Vec2 contactVelocity)
    {
        PlayOnDropFinishedSquish(contactVelocity);
    }
    // Leans towards a cell where it can't go. The answer is how long that takes.
    virtual Seconds PlayInvalidMoveAnimation(Vec2 direction);
    virtual void PlayWrongTapAnimation();
    virtual void PlaySwapScaleAnimation(float to, Seconds duration);
    // Both show a move that the player could make.
    virtual Tween PlaySwipeHintAnimation(Vec2 direction);
    virtual Tween PlayHintScaleAnimation();
    // Shrinks it to nothing; at once where the duration is 0.
    virtual void PlayPopAnimation(Seconds duration);
    // Tilts it while it slides, in degrees.
    virtual void SetCrossDropRotation(float degrees);

    // Ends whatever plays, as if it had run to its end.
    virtual void KillAll();
    // Puts it to rest.
    void ResetVisuals();

protected:
    const std::vector<SpriteRenderer*>& SpritesToGlow() const { return _spritesToGlow; }
    // The strongest glow.
    Glow EndGlow() const { return {_endGlow.x, _endGlow.y, _endGlow.z}; }

private:
    std::vector<SpriteRenderer*> _spritesToGlow = field("spritesToGlow");
    // How strongly it shows a move, compared with the coloured pieces.
    float _hintStrength = field("hintStrength", 1.0f);
    // Brightness, saturation and contrast.
    Vec3 _endGlow = field("endGlow", Vec3(1.25f, 1.1f, 1));

    Vec3 _restPosition{0};
};

} // namespace game
