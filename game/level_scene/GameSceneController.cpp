/*
 * Runs the scene in which levels are played. Load() builds a level in a child container of its
 * own, OnSceneReady() starts it, and Restart() closes that container and builds the next one
 * without leaving the scene. A level comes from the loader by its number or, when it was drawn in
 * a file, from _drawnLevel. The flag _canRestart keeps two restarts from overlapping.
 */
#include "level_scene/GameSceneController.h"

#include "app/BuildData.h"
#include "app/bundles/AssetBundleManager.h"
#include "app/startup/SceneManager.h"
#include "app/util/FPSChecker.h"
#include "board/data/LevelLoader.h"
#include "board/level/LastPlayedLevelData.h"
#include "board/level/Level.h"
#include "board/level/LevelServices.h"
#include "board/level/LevelTry.h"
#include "board/level/RemainingMoveMeritocracyData.h"
#include "boosters/BoosterManager.h"
#include "boosters/GameplayTutorialManager.h"
#include "boosters/lessons/BoardLesson.h"
#include "boosters/lessons/EnhancedHint.h"
#include "devtools/DeveloperTools.h"
#include "economy/BetController.h"
#include "economy/CommonModel.h"
#include "economy/FeatureManager.h"
#include "economy/GameDemoModel.h"
#include "economy/LevelStartData.h"
#include "economy/rewards/RewardVisualLoader.h"
#include "engine/Log.h"
#include "engine/assets/BundleStore.h"
#include "engine/container/SignalBus.h"
#include "engine/data/Json.h"
#include "engine/input/Input.h"
#include "engine/scene/Object.h"
#include "engine/scene/Template.h"
#include "engine/scene/Transform.h"
#include "level_scene/GameplayBackgroundController.h"
#include "level_scene/GameplayCameraManager.h"
#include "level_scene/ILevelScreen.h"
#include "level_scene/LevelEntrance.h"
#include "level_scene/LevelExit.h"
#include "level_scene/LevelLoss.h"
#include "level_scene/LevelReferee.h"
#include "level_scene/LevelRewards.h"
#include "level_scene/LevelSceneSignals.h"
#include "level_scene/LevelStateLogger.h"
#include "level_scene/LevelWin.h"
#include "level_scene/WinCelebration.h"
#include "level_scene/offer/EndGameOfferController.h"
#include "level_scene/offer/ProgressAtStake.h"
#include "level_scene/start/SpawnGridFinderForSpecialItem.h"
#include "ui/attention/AttentionManager.h"
#include "ui/audio/AudioManager.h"

#include <fmt/format.h>

namespace game {

namespace {

// Adds the services one after another, in the order in which they are listed.
template <class... Services> void AddServices(Container& level)
{
    (level.Add<Services>(), ...);
}

} // namespace

void GameSceneController::BeforeLoad()
{
    _attentionManager.ChangeLayer(AttentionLayers::Game);
    Input::SetMultiTouch(false);
}

Task<> GameSceneController::Load()
{
    _bus.Subscribe(this, &GameSceneController::OnRefreshLevel);
    LoadRemainingMoveMoney();
    const Task<> background = _background.Load();
    co_await MakeLevel(_commonModel.CurrentLevelIndex());
    // Load() doesn't end before the background is there, too.
    co_await background;
}

void GameSceneController::LoadRemainingMoveMoney()
{
    // The table is optional. If it is missing or can't be read, _remainingMoveData keeps its
    // values and the level is played anyway.
    const auto* const table = _assetBundleManager.LoadAsset<TextAsset>("level_money");
    if (table == nullptr)
        return;
    auto read = FromJson<RemainingMoveMeritocracyData>(table->Text, "level_money");
    if (read)
        _remainingMoveData = std::move(*read);
    else
        Log::E("GameSceneController", read.Error());
}

Task<> GameSceneController::MakeLevel(int levelNo)
{
    // A drawn level goes before the one with the number, but levelNo still counts as its number
    // below. The data must outlive Load(), so _drawnLevel may not change until then.
    const LevelParseData* const data =
        _drawnLevel != nullptr ? _drawnLevel.get() : _levelLoader.GetLevel(levelNo);
    if (data == nullptr)
        throw std::runtime_error(fmt::format("Level {} can't be played.", levelNo));

    _levelNo = levelNo;
    _cameraManager.Reset();
    // The level's services live in a child container, so closing it ends them together while the
    // scene's own go on. All are added before Open(), and Level loads its data after it.
    _level = &_container.AddChild("level");
    _level->AddExisting(Object::Make(*_level, "level").transform());
    AddLevelServices(*_level);
    AddServices<LevelEntrance, LevelExit, LevelLoss, LevelReferee, LevelRewards, LevelStateLogger, LevelWin,
                WinCelebration>(*_level);
    AddServices<BoardLesson, BoosterManager, EndGameOfferController, EnhancedHint, ProgressAtStake,
                SpawnGridFinderForSpecialItem>(*_level);
    if (_buildData.IsDevBuild)
        AddDeveloperTools(*_level);
    _level->Open();
    co_await _level->Get<Level>().Load(
        *data, {.LevelNo = levelNo,
                .BetMultiplier = _betController.CurrentMultiplier(),
                .MoneyMultiplier = _featureManager.MoneyMultiplier(),
                // The first level can't be lost.
                .HasInfiniteMoves = _tutorialManager.IsFirstLevelTutorial(),
                .IsEnhancedUnlocked = _demoModel.IsDemo || _commonModel.IsEnhancedUnlocked()});
    const std::string board = _commonModel.CurrentEpisode() + "_board_background";
    // An episode may have a board background of its own; the others share the common one.
    _assetBundleManager
        .LoadAsset<Template>(_assetBundleManager.ContainsKey(board) ? board : "board_background")
        ->Make(*_level);
    _screen.SetLevel(*_level);
    // Without the developer tools there are no keys to tell, so null is normal here.
    if (auto* const keys = _level->Find<DeveloperKeys>())
        keys->OnLevelLoaded();
}

Task<> GameSceneController::OnLoaded()
{
    // Runs after the scene has loaded, but not after Restart(), which doesn't call OnLoaded().
    _levelStartData.IsPaid = false;
    co_return;
}

void GameSceneController::OnSceneReady()
{
    // Restart() takes this flag and gets it back here, when the new level is complete.
    _canRestart = true;
    Launch(_level->Get<LevelEntrance>().Play(_levelNo));
}

void GameSceneController::OnRefreshLevel(const RefreshLevelSignal&)
{
    // Passing the file along means that a drawn level is read again, with the changes made to it
    // since.
    Launch(Restart(_levelNo, _levelFile));
}

Task<> GameSceneController::PlayInDemoMode(int levelNo)
{
    // If there is no such level, the current one goes on as before.
    if (_levelLoader.GetLevel(levelNo) == nullptr)
        co_return;
    // Set before the restart, because MakeLevel() reads it to unlock the enhanced features. The
    // empty path drops a drawn level, so that the number counts.
    _demoModel.IsDemo = true;
    co_await Restart(levelNo, {});
}

Task<> GameSceneController::PlayInDemoMode(std::filesystem::path levelFile)
{
    // Read just to find out whether it can be played; Restart() reads it again. The level keeps
    // the number of the player's current one.
    if (LevelLoader::ReadLevel(levelFile) == nullptr)
        co_return;
    _demoModel.IsDemo = true;
    co_await Restart(_commonModel.CurrentLevelIndex(), std::move(levelFile));
}

Task<> GameSceneController::Restart(int levelNo, std::filesystem::path levelFile)
{
    // The flag is taken before the first wait, so a second call during the restart returns at once
    // and doesn't close a level that is half built.
    if (!std::exchange(_canRestart, false))
        co_return;
    _audioManager.StopAll();
    co_await CloseLevel();
    _levelFile = std::move(levelFile);
    if (_levelFile.empty())
        _drawnLevel = nullptr;
    // If the file can't be read any more, its last version is played again.
    else if (std::unique_ptr<const LevelParseData> drawn = LevelLoader::ReadLevel(_levelFile))
        _drawnLevel = std::move(drawn);
    _bus.Fire(ShowGameScreenSignal{});
    co_await MakeLevel(levelNo);
    OnSceneReady();
}

Task<> GameSceneController::CloseLevel()
{
    // The level's popups go first, since they call services that end with the level.
    _attentionManager.ClearLayer(AttentionLayers::Game);
    _rewardVisualLoader.DespawnActiveRewardVisuals();
    // _level is null from here until MakeLevel() sets it again. If the scene is unloaded
    // meanwhile, BeforeUnload() sees that and leaves the closing level alone.
    Container& level = *std::exchange(_level, nullptr);
    level.Close();
    // Waits for the old level to end before Restart() builds another.
    co_await level.Closed();
}

void GameSceneController::BeforeUnload()
{
    // A level that is open while progress is refreshed counts as interrupted. LevelLoss has to
    // hear of it here, while the level's services still exist.
    if (_level != nullptr && _sceneManager.IsRefreshingProgress())
        _level->Get<LevelLoss>().OnInterrupted();
    _attentionManager.ClearLayer(AttentionLayers::Game);
    _rewardVisualLoader.DespawnActiveRewardVisuals();
    _fpsChecker.CalculateFPS({.Scene = "gameplay", .IsWin = _lastPlayedLevelData.Won});
}

void GameSceneController::Unload()
{
    _audioManager.StopAll();
    // Demo mode outlasts restarts and ends with the scene.
    _demoModel.IsDemo = false;
    _background.Unload();
}

} // namespace game
