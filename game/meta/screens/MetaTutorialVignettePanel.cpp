/*
 * Moves the shade to a place and fades the panel in and out. The wait for a tap is a coroutine
 * that the click handler completes.
 */
#include "meta/screens/MetaTutorialVignettePanel.h"

#include "engine/text/Label.h"
#include "engine/ui/CanvasGroup.h"

namespace game {

REGISTER_COMPONENT(MetaTutorialVignettePanel);

void MetaTutorialVignettePanel::ShowAround(const Vec3& place)
{
    _shade.transform().SetPosition(place);
    FadeTo(1);
}

void MetaTutorialVignettePanel::Hide()
{
    FadeTo(0);
}

void MetaTutorialVignettePanel::FadeTo(float alpha)
{
    // Otherwise a Hide() soon after ShowAround() would leave two fades pulling at one alpha.
    Tween::Kill(&_canvasGroup);
    _canvasGroup.FadeTo(alpha, 0.1s);
}

Task<> MetaTutorialVignettePanel::TapToContinue()
{
    _shade.SetTouchTarget(true);
    _tapToContinueLabel.SetAlpha(0);
    Sequence()
        .Append(_tapToContinueLabel.FadeTo(1, 0.2s))
        .AppendInterval(1s)
        .Append(_tapToContinueLabel.FadeTo(0, 0.2s))
        .SetLoops(Endless, Loop::Yoyo)
        .SetTarget(this);
    // An earlier tap must not end this wait at once.
    _tapped.Reset();
    co_await _tapped;
    _shade.SetTouchTarget(false);
    // The blinking never ends by itself and would fight the last fade.
    Tween::Kill(this);
    _tapToContinueLabel.FadeTo(0, 0.1s);
}

} // namespace game
