#pragma once

#include "engine/Inject.h"
#include "engine/Task.h"
#include "meta/prelevel/PreLevelPopupData.h"

#include <any>
#include <string>

namespace game {

using namespace engine;

class CommonModel;
class PopupManager;
class RemoteConfig;
struct BuildData;

// Leads to the next level from wherever the player asks for it on the map.
class PreLevelInvitation {
public:
    // Or the popup that says when there will be more levels. Whoever asks again before it is there gets no
    // second one.
    void ShowPreLevelPopup(PreLevelPopupData data = {});

private:
    Task<> Show(std::string popup, std::any data);

    BuildData& _buildData = inject;
    CommonModel& _commonModel = inject;
    PopupManager& _popupManager = inject;
    RemoteConfig& _remoteConfig = inject;

    bool _isOpening = false;
};

} // namespace game
