#include "meta/prelevel/PreLevelInvitation.h"

#include "app/time/BuildData.h"
#include "economy/CommonModel.h"
#include "ui/popups/PopupManager.h"

namespace game {

void PreLevelInvitation::ShowPreLevelPopup(PreLevelPopupData data)
{
    if (_commonModel.CurrentLevelIndex() <= _buildData.MaxLevelInBuild)
        _popupManager.Show("prelevel", std::move(data));
    else
        _popupManager.Show("coming_soon_levels");
}

} // namespace game
