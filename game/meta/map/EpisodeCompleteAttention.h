#pragma once

#include "engine/container/Inject.h"
#include "engine/tasks/Completion.h"
#include "ui/attention/Attention.h"

namespace game {

using namespace engine;

class AttentionManager;
class AudioManager;
class LockedTileViewIdleAnimationManager;
class MapCameraController;
class MapData;
class MapManager;
class MetaScreen;
class MetaTutorialLockedTileReminder;
class PopupManager;
class RewardDistributeSystem;
class SceneManager;
class SettingsModel;
class TileSpecialAnimationManager;

// The end of a city: the player gets its rewards, all houses go up once more, the headquarters flies to the
// next city, and the map of that city is loaded.
class EpisodeCompleteAttention : public IAttention {
public:
    // MapManager completes this when the last building stands and its rewards have arrived. Run() waits for
    // it with the touches locked.
    Completion CityStands;

    Task<> Run() override;
    AttentionProperties GetProperties() const override;

private:
    void PrepareCelebration();
    Task<> TilesCelebrationAnimation();
    Task<> HeadquarterLiftoff();
    Task<> ShowBook();

    AttentionManager& _attentionManager = inject;
    AudioManager& _audioManager = inject;
    LockedTileViewIdleAnimationManager& _lockedTileViewIdleAnimationManager = inject;
    MapCameraController& _mapCamera = inject;
    MapData& _mapData = inject;
    MapManager& _mapManager = inject;
    MetaScreen& _metaScreen = inject;
    MetaTutorialLockedTileReminder& _lockedTileReminder = inject;
    PopupManager& _popupManager = inject;
    RewardDistributeSystem& _distributeSystem = inject;
    SceneManager& _sceneManager = inject;
    SettingsModel& _settings = inject;
    TileSpecialAnimationManager& _tileSpecialAnimationManager = inject;

    Completion _isBookRead;
};

} // namespace game
