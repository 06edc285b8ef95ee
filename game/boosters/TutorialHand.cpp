/*
 * Plays a swipe as one tween sequence on the hand's picture and transform. ShowSwipe calls Hide
 * first, so a new swipe replaces the running one.
 */
#include "boosters/TutorialHand.h"

#include "engine/Transform.h"
#include "engine/graphics/SpriteRenderer.h"

namespace game {

REGISTER_COMPONENT(TutorialHand);

void TutorialHand::ShowSwipe(Vec2 from, Vec2 to, int times)
{
    Hide();
    transform().SetPosition(Vec3(from, 0));
    _picture.SetAlpha(0);
    transform().SetLocalScale(1.2f);

    // One round takes 0.2 + 0.15 + 0.55 + 0.25 + 0.4 = 1.55 seconds, pause included.
    Sequence swipe;
    swipe.Append(_picture.FadeTo(1, 0.2s));
    swipe.Append(transform().ScaleTo(1, 0.15s, Ease::InQuad));
    swipe.Append(transform().MoveTo(Vec3(to, 0), 0.55s, Ease::InOutQuad));
    swipe.Append(_picture.FadeTo(0, 0.25s));
    swipe.AppendInterval(0.4s);
    swipe.SetLoops(times).SetTarget(this);
}

void TutorialHand::Hide()
{
    // Finds the sequence by the target that ShowSwipe gave it.
    Tween::Kill(this);
    _picture.SetAlpha(0);
}

} // namespace game
