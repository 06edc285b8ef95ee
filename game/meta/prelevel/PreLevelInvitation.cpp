/*
 * Opens the popup for the current level or, when the build doesn't have it, one of two notices.
 */
#include "meta/prelevel/PreLevelInvitation.h"

#include "app/BuildData.h"
#include "economy/CommonModel.h"
#include "online/RemoteConfig.h"
#include "ui/popups/PopupManager.h"

#include <utility>

namespace game {

void PreLevelInvitation::ShowPreLevelPopup(PreLevelPopupData data)
{
    // If the build ends at 100, index 100 still opens "prelevel". At 101, a "max_level" of 120
    // offers the update, and one of 100 says that levels are coming.
    if (_commonModel.CurrentLevelIndex() <= _buildData.MaxLevelInBuild)
        _popupManager.Show("prelevel", std::move(data));
    else if (_remoteConfig.GetInt("max_level", 0) > _buildData.MaxLevelInBuild)
        _popupManager.Show("update_available");
    else
        _popupManager.Show("coming_soon_levels");
}

} // namespace game
