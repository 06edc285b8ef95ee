/*
 * Scale tweens on a popup's transform. Each animation first kills the tween that still runs there,
 * so that closing a popup while it opens doesn't leave two tweens pulling at one scale.
 */
#include "ui/popups/PopupAnimations.h"

#include "engine/scene/Object.h"
#include "engine/ui/CanvasGroup.h"
#include "ui/popups/Popup.h"

namespace game {

Task<> PopupAnimations::ScaleIn(Popup& popup)
{
    Transform& transform = popup.transform();
    Tween::Kill(&transform);
    // The size at which ScaleOut() ends.
    transform.SetLocalScale(0.9f);
    co_await transform.ScaleTo(1, 0.15s, Ease::OutBack(3.5f));
}

Task<> PopupAnimations::ScaleOut(Popup& popup)
{
    Tween::Kill(&popup.transform());
    co_await popup.transform().ScaleTo(0.9f, 0.1s);
}

Task<> PopupAnimations::None(Popup& popup)
{
    Cancel(popup);
    popup.transform().SetLocalScale(1);
    popup.object().Get<CanvasGroup>().SetAlpha(1);
    return {};
}

void PopupAnimations::Cancel(Popup& popup)
{
    Tween::Kill(&popup.transform());
    Tween::Kill(&popup.object().Get<CanvasGroup>());
}

} // namespace game
