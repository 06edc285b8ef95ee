#pragma once

#include "engine/container/Inject.h"
#include "meta/prelevel/PreLevelPopupData.h"

namespace game {

using namespace engine;

class CommonModel;
class PopupManager;
class RemoteConfig;
struct BuildData;

// Leads to the next level or another try, wherever the player asks for it: on the map or after a lost level.
class PreLevelInvitation {
public:
    // Opens the popup "prelevel" or, after the last level, one that says when there will be more.
    void ShowPreLevelPopup(PreLevelPopupData data = {});

private:
    BuildData& _buildData = inject;
    CommonModel& _commonModel = inject;
    PopupManager& _popupManager = inject;
    RemoteConfig& _remoteConfig = inject;
};

} // namespace game
