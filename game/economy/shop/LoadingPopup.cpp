/*
 * Starts a countdown as the popup is shown, so that one that nobody dismisses still closes; a
 * timeout of 0 starts none.
 */
#include "economy/shop/LoadingPopup.h"

#include "engine/Frame.h"

namespace game {

REGISTER_COMPONENT(LoadingPopup, Popup);

Task<> LoadingPopup::OnPreShow()
{
    if (_data.TimeoutDuration > 0s)
        Launch(DismissAfterTimeout());
    return {};
}

Task<> LoadingPopup::DismissAfterTimeout()
{
    co_await Delay(_data.TimeoutDuration);
    co_await Dismiss();
}

} // namespace game
