#pragma once

#include "app/startup/BaseSceneController.h"

namespace game {

class AttentionManager;
class AudioManager;
class ChefsJourneyRankUps;
class CommonModel;
class FPSChecker;
class LastPlayedLevelData;
class LiveopsButtons;
class LiveopsManager;
class MapData;
class MapManager;
class MetaRewardTracker;
class NotificationManager;
class RewardManager;
class RewardVisualLoader;
class PopupManager;
class RewardStage;
class SceneManager;
enum class NavigationTabType;
struct ApplicationFocusChangedSignal;

// The map and the home screen.
class MetaSceneController : public BaseSceneController {
public:
    void BeforeLoad() override;
    Task<> Load() override;
    Task<> OnLoaded() override;
    void OnSceneReady() override;
    void BeforeUnload() override;
    void Unload() override;

    // Hides flying rewards while a tab other than Home is shown. For MenuNavigationPanel, which no screen
    // contains yet, so only tests call this.
    void OnNavigationContainerChanged(NavigationTabType from, NavigationTabType to);

private:
    void OnApplicationFocusChanged(const ApplicationFocusChangedSignal& signal);

    AttentionManager& _attentionManager = inject;
    AudioManager& _audioManager = inject;
    ChefsJourneyRankUps& _rankUps = inject;
    CommonModel& _commonModel = inject;
    FPSChecker& _fpsChecker = inject;
    LastPlayedLevelData& _lastPlayedLevelData = inject;
    LiveopsButtons& _liveopsButtons = inject;
    LiveopsManager& _liveopsManager = inject;
    MapData& _mapData = inject;
    MapManager& _mapManager = inject;
    MetaRewardTracker& _metaRewardTracker = inject;
    NotificationManager& _notificationManager = inject;
    PopupManager& _popupManager = inject;
    RewardManager& _rewardManager = inject;
    RewardStage& _rewardStage = inject;
    RewardVisualLoader& _rewardVisualLoader = inject;
    SceneManager& _sceneManager = inject;
    SignalBus& _bus = inject;

    // False if the city's content couldn't be loaded. The scene then shows only a message.
    bool _hasMap = false;
};

} // namespace game
