#pragma once

#include "app/startup/BaseSceneController.h"
#include "board/data/LevelParseData.h"

#include <filesystem>
#include <memory>

namespace game {

class AssetBundleManager;
class AttentionManager;
class AudioManager;
class BetController;
class CommonModel;
class FPSChecker;
class FeatureManager;
class GameplayBackgroundController;
class GameplayCameraManager;
class GameplayTutorialManager;
class ILevelScreen;
class LastPlayedLevelData;
class LevelLoader;
class RewardVisualLoader;
class SceneManager;
struct BuildData;
struct GameDemoModel;
struct LevelStartData;
struct RefreshLevelSignal;
struct RemainingMoveMeritocracyData;

// The scene in which levels are played. Each try of a level has its own container, a child of the scene's.
class GameSceneController : public BaseSceneController {
public:
    void BeforeLoad() override;
    Task<> Load() override;
    Task<> OnLoaded() override;
    void OnSceneReady() override;
    void BeforeUnload() override;
    void Unload() override;

    template <class T> T* FindInLevel() const { return _level != nullptr ? _level->Find<T>() : nullptr; }

    // For tools: replaces the current level with this one, without any effect on the player's progress. Does
    // nothing if there is no such level.
    Task<> PlayInDemoMode(int levelNo);
    // The same with a level from a Tiled file. Each restart reads the file again.
    Task<> PlayInDemoMode(std::filesystem::path levelFile);

private:
    void LoadRemainingMoveMoney();
    // Throws where there is no such level.
    Task<> MakeLevel(int levelNo);
    Task<> CloseLevel();
    void OnRefreshLevel(const RefreshLevelSignal&);
    Task<> Restart(int levelNo, std::filesystem::path levelFile);

    AssetBundleManager& _assetBundleManager = inject;
    AttentionManager& _attentionManager = inject;
    AudioManager& _audioManager = inject;
    BetController& _betController = inject;
    BuildData& _buildData = inject;
    CommonModel& _commonModel = inject;
    FPSChecker& _fpsChecker = inject;
    FeatureManager& _featureManager = inject;
    GameDemoModel& _demoModel = inject;
    SceneManager& _sceneManager = inject;
    GameplayBackgroundController& _background = inject;
    GameplayCameraManager& _cameraManager = inject;
    GameplayTutorialManager& _tutorialManager = inject;
    ILevelScreen& _screen = inject;
    LastPlayedLevelData& _lastPlayedLevelData = inject;
    LevelLoader& _levelLoader = inject;
    LevelStartData& _levelStartData = inject;
    RemainingMoveMeritocracyData& _remainingMoveData = inject;
    RewardVisualLoader& _rewardVisualLoader = inject;
    SignalBus& _bus = inject;

    Container* _level = nullptr;
    int _levelNo = 0;
    // Only set while a level from a file is played.
    std::filesystem::path _levelFile;
    std::unique_ptr<const LevelParseData> _drawnLevel;
    // False until the level is seen, and while it is being restarted.
    bool _canRestart = false;
};

} // namespace game
