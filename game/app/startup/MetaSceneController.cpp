/*
 * Takes the map scene through its steps. Load prepares the map, OnLoaded starts the music and the
 * opening attention, OnSceneReady queues what the player is to see next, and the two unload steps
 * clear up. Load sets _hasMap, and without a map the later steps skip nearly everything. The scene
 * that the player comes from, as told by SceneManager, decides which voice over and reminders he
 * gets.
 */
#include "app/startup/MetaSceneController.h"

#include "app/Signals.h"
#include "app/startup/SceneManager.h"
#include "app/util/FPSChecker.h"
#include "board/level/LastPlayedLevelData.h"
#include "economy/CommonModel.h"
#include "economy/RewardManager.h"
#include "economy/rewards/RewardStage.h"
#include "economy/rewards/RewardVisualLoader.h"
#include "engine/container/SignalBus.h"
#include "engine/input/Input.h"
#include "engine/scene/Object.h"
#include "engine/ui/CanvasGroup.h"
#include "liveops/LiveopsButtons.h"
#include "liveops/LiveopsManager.h"
#include "meta/journey/ChefsJourneyRankUpAttention.h"
#include "meta/liveops/MetaRewardTracker.h"
#include "meta/map/MapManager.h"
#include "meta/map/episodes/EpisodeContentManager.h"
#include "meta/map/episodes/MapData.h"
#include "meta/screens/FirstTileUnlockTutorialAttention.h"
#include "meta/screens/LevelWonRewardsAttention.h"
#include "meta/screens/navigation/NavigationTab.h"
#include "online/notifications/NotificationManager.h"
#include "ui/attention/AttentionManager.h"
#include "ui/audio/AudioManager.h"
#include "ui/popups/InfoPopup.h"
#include "ui/popups/PopupManager.h"

#include <utility>

namespace game {

// Players are asked for notifications from this level on, when they know whether they like the game.
static constexpr int LevelOfNotifications = 5;

void MetaSceneController::BeforeLoad()
{
    _attentionManager.ChangeLayer(AttentionLayers::Home);
    Input::SetMultiTouch(true);
}

Task<> MetaSceneController::Load()
{
    _hasMap = co_await _mapManager.Initialize();
    if (_hasMap)
        co_return;
    InfoPopupData message = InfoPopupData::NoConnection();
    // Both ways out of the message do the same: they ask for a refresh, which loads all scenes
    // anew and so tries to get the map once more.
    message.OnContinue = message.OnExit = [this] {
        // Without a map nothing shows them, and the refresh would wait for that.
        _rewardManager.ClaimRest();
        _bus.Fire(RefreshProgressSignal{});
    };
    // The blocker is fully opaque, since there is no map to show behind the message.
    message.BlockerAlpha = 1;
    co_await _popupManager.ShowAsyncAndStart("info", message);
}

Task<> MetaSceneController::OnLoaded()
{
    _audioManager.PlayRandomMetaMusic();
    // Without a map only the music plays, as all that follows belongs to the map.
    if (!_hasMap)
        co_return;
    _liveopsButtons.Initialize();
    if (_sceneManager.LastScene() == SceneType::Game)
        _audioManager.PlayOnceVoiceOver(EpisodeContentManager::EpisodeUnlockSFX(_mapData.Id()), 0s, 0.1f);
    // Loading waits here until the request is done, so the opening attention is added and the
    // queue processed only afterwards.
    if (_commonModel.CurrentLevelIndex() >= LevelOfNotifications)
        co_await _notificationManager.RequestAuthorization();
    _mapManager.AddOpeningAttention();
    _attentionManager.ProcessQueue(AttentionLayers::Home);
}

void MetaSceneController::OnSceneReady()
{
    if (!_hasMap)
        return;
    if (!_lastPlayedLevelData.Rewards.empty()) {
        auto& rewards = _attentionManager.RequestAttention<LevelWonRewardsAttention>();
        // The exchange leaves the stored list empty, so the same rewards aren't shown again on the
        // next visit to the map.
        rewards.SetData(std::exchange(_lastPlayedLevelData.Rewards, {}));
        _attentionManager.AddInTurn(rewards);
    }
    _rankUps.AddAttention();
    // A return from a level and the start of a session are told apart by the last scene. Coming
    // from the map itself, as for the next episode, adds neither.
    if (_sceneManager.LastScene() == SceneType::Game)
        _liveopsManager.AddLevelReturnAttentions();
    else if (_sceneManager.LastScene() == SceneType::Common)
        _liveopsManager.ProvideReminderAttentionOnCondition(ReminderAttentionCondition::OnSessionStart);
    // Subscribed only now, so a focus change while the scene loads brings no reminder. Without a
    // map this line isn't reached.
    _bus.Subscribe(this, &MetaSceneController::OnApplicationFocusChanged);
    _metaRewardTracker.AddAttention();
    // The attention is requested before it is known to be needed, since only it can tell whether
    // it is due.
    auto& tutorial = _attentionManager.RequestAttention<FirstTileUnlockTutorialAttention>();
    if (tutorial.IsDue())
        _attentionManager.AddInTurn(tutorial);
}

void MetaSceneController::OnApplicationFocusChanged(const ApplicationFocusChangedSignal& signal)
{
    if (signal.IsFocused)
        _liveopsManager.ProvideReminderAttentionOnCondition(
            ReminderAttentionCondition::OnApplicationFocusChangedToTrue);
}

// Rewards that still fly belong to the home screen.
void MetaSceneController::OnNavigationContainerChanged(NavigationTabType from, NavigationTabType to)
{
    // Only the alpha changes, so the rewards stay on their stage and are visible again when the
    // player comes back. A change between two tabs other than Home does nothing.
    if (to == NavigationTabType::Home) {
        _rewardStage.object().Get<CanvasGroup>().SetAlpha(1);
        _liveopsManager.ProvideReminderAttentionOnCondition(
            ReminderAttentionCondition::OnNavigationTabChangedToHome);
    } else if (from == NavigationTabType::Home) {
        _rewardStage.object().Get<CanvasGroup>().SetAlpha(0);
    }
}

void MetaSceneController::BeforeUnload()
{
    _attentionManager.ClearMetaLayers();
    _rewardVisualLoader.DespawnActiveRewardVisuals();
    // Comes after the visuals are gone, so that rewards which were still on their way are claimed
    // before the scene closes.
    _rewardManager.ClaimRest();
    // If the map is left and a map is loading again, the next episode follows. On the way to a
    // level the flag is false.
    _fpsChecker.CalculateFPS(
        {.Scene = "meta", .IsNextEpisode = _sceneManager.LoadingState() == SceneLoadingState::LoadingToMeta});
}

void MetaSceneController::Unload()
{
    _audioManager.StopAll();
    _mapManager.Unload();
}

} // namespace game
