/*
 * Darkens the screen around a bet's ribbon and points at it with a hand and a speech bubble. Begin
 * takes the touches at once but waits before it shows anything, and Finish takes it all back. Both
 * rely on _ribbon: if Finish clears it during the delay, Begin stops when it wakes.
 */
#include "meta/prelevel/BetLesson.h"

#include "engine/Frame.h"
#include "engine/scene/Object.h"
#include "engine/ui/Image.h"
#include "meta/prelevel/PreLevelBetRibbonWidget.h"
#include "ui/widgets/PointingHand.h"
#include "ui/widgets/SpeechBubble.h"

#include <utility>

namespace game {

REGISTER_COMPONENT(BetLesson);

Task<> BetLesson::Begin(PreLevelBetRibbonWidget& ribbon, std::string text, Seconds delay)
{
    _ribbon = &ribbon;
    object().SetActive(true);
    _shade.SetAlpha(0);
    _shade.SetTouchTarget(true);
    _bubble.object().SetActive(false);
    _hand.object().SetActive(false);
    co_await Delay(delay);
    if (_ribbon == nullptr)
        co_return;

    _ribbon->SetLifted(true);
    _shade.FadeTo(_darkness, 0.25s);
    const RectTransform& place = _ribbon->Rectangle();
    // Below the middle, where the hand doesn't cover the number.
    _hand.TapAt(place.ToWorld({0, -0.3f * place.Size().y, 0}));
    // From the left, where it covers no higher bet.
    _hand.transform().SetLocalScale({-1, 1, 1});
    _bubble.SetText(text);
    _bubble.transform().SetPosition(place.ToWorld({0, _bubbleHeight, 0}));
    _bubble.Show();
}

void BetLesson::Finish(End end)
{
    // Taking the pointer out first makes a second call do nothing.
    PreLevelBetRibbonWidget* const ribbon = std::exchange(_ribbon, nullptr);
    if (ribbon == nullptr)
        return;
    ribbon->SetLifted(false);
    _shade.SetTouchTarget(false);
    if (end == End::AtOnce) {
        object().SetActive(false);
        return;
    }
    _hand.Hide(0s);
    // A quick player may touch the ribbon while the shade is still darkening, and that fade would
    // work against this one.
    Tween::Kill(&_shade);
    _shade.FadeTo(0, 0.15s);
    _bubble.Hide();
}

} // namespace game
