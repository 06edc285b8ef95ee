#include "meta/prelevel/PreLevelInvitation.h"

#include "app/time/BuildData.h"
#include "economy/CommonModel.h"
#include "online/RemoteConfig.h"
#include "ui/popups/PopupManager.h"

#include <utility>

namespace game {

void PreLevelInvitation::ShowPreLevelPopup(PreLevelPopupData data)
{
    if (std::exchange(_isOpening, true))
        return;
    if (_commonModel.CurrentLevelIndex() <= _buildData.MaxLevelInBuild)
        Launch(Show("prelevel", std::move(data)));
    else if (_remoteConfig.GetInt("max_level", 0) > _buildData.MaxLevelInBuild)
        Launch(Show("update_available", {}));
    else
        Launch(Show("coming_soon_levels", {}));
}

Task<> PreLevelInvitation::Show(std::string popup, std::any data)
{
    co_await _popupManager.ShowAsync(std::move(popup), std::move(data));
    _isOpening = false;
}

} // namespace game
