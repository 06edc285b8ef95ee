/*
 * Plays one notification from start to end, and can be played again on the same object.
 */
#include "level_scene/hud/GameplayProgressNotification.h"

#include "engine/scene/Object.h"
#include "engine/text/Label.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"

namespace game {

REGISTER_COMPONENT(GameplayProgressNotification);

Task<> GameplayProgressNotification::Show(const Sprite* icon, std::string amount)
{
    _icon.SetSprite(icon);
    _icon.SetNativeSize();
    _amount.SetText(amount);
    _amount.object().SetActive(!amount.empty());

    // The last run left the alpha at 0, so it is set anew each time.
    _group.SetAlpha(1);
    _pivot.SetLocalScale(0.1f);
    _pivot.ScaleTo(1, 0.4s, _popping);
    // Rises from where the object stands now, so the caller has to place it first. The rise ends
    // after 0.75 s, before the fade, which takes 0.45 s + 0.4 s = 0.85 s and decides when the task
    // ends.
    transform().MoveYTo(transform().Position().y + 1.3f, 0.75s, Ease::Linear);
    co_await _group.FadeTo(0, 0.4s, Ease::Linear).SetDelay(0.45s);
}

} // namespace game
