/*
 * Plays the scene that closes a city as one coroutine. `Run()` waits for the city to stand, hands
 * out the rewards, lets the tiles and the headquarters move at the same time, shows the book and
 * loads the map scene. The celebration starts from what `PrepareCelebration()` sets up when the
 * rewards are claimed, so the reward popup must come first. Both animations share the map camera,
 * and the later flight takes it over from the earlier one.
 */
#include "meta/map/EpisodeCompleteAttention.h"

#include "app/startup/SceneManager.h"
#include "economy/rewards/RewardDistributeSystem.h"
#include "economy/rewards/RewardMarker.h"
#include "engine/Frame.h"
#include "engine/ui/Graphic.h"
#include "meta/map/ClocheRewardPopup.h"
#include "meta/map/MapCameraController.h"
#include "meta/map/MapManager.h"
#include "meta/map/MapProgressWidget.h"
#include "meta/map/book/BookPopup.h"
#include "meta/map/episodes/MapData.h"
#include "meta/map/tiles/HQTile.h"
#include "meta/map/tiles/LockedTileViewIdleAnimationManager.h"
#include "meta/map/tiles/TileSpecialAnimationManager.h"
#include "meta/map/tiles/TileVisual.h"
#include "meta/screens/MetaScreen.h"
#include "meta/screens/MetaTutorialLockedTileReminder.h"
#include "ui/attention/AttentionManager.h"
#include "ui/audio/AudioManager.h"
#include "ui/popups/PopupManager.h"
#include "ui/settings/SettingsModel.h"

#include <algorithm>

namespace game {

namespace {

// Equal for all tiles of a diagonal, which go up at the same time.
int AccordionDistance(const TileIndex& cell)
{
    // The cells (2, 0) and (3, 1) both give 2, while (0, 2) gives -2 and goes first.
    return cell.X - cell.Y;
}

} // namespace

Task<> EpisodeCompleteAttention::Run()
{
    co_await CityStands;
    // None of the three is turned on again here, as `Run()` ends by loading the scene anew.
    _tileSpecialAnimationManager.Disable();
    _lockedTileViewIdleAnimationManager.Disable();
    _lockedTileReminder.Disable();
    co_await _distributeSystem.ShowPopup("reward",
                                         ClocheRewardPopupData{
                                             .Rewards = _mapData.Episode().Rewards,
                                             .LiftsOffFrom = &_metaScreen.Progress().Rewards(),
                                             .Group = AttentionGroup::EpisodeFinished,
                                             .Destination = RewardDestination::InPlace,
                                             .BlockerAlpha = 1,
                                             .OnRewardClaimed = [this] { PrepareCelebration(); },
                                         },
                                         _mapData.Episode().Rewards);
    // A purchase that has arrived meanwhile would lie below the farewell, which lets no touch through.
    co_await Until(
        [this] { return _attentionManager.GetActiveAttention<Popup>(AttentionLayers::Home) == nullptr; });

    co_await _popupManager.ShowAsyncAndStart("episode_complete");
    // Both tasks run from here on, so the waits below only gather them, and their order doesn't
    // matter.
    const Task<> celebration = TilesCelebrationAnimation(), flight = HeadquarterLiftoff();
    co_await celebration;
    co_await flight;
    co_await ShowBook();
    _sceneManager.TryLoadScene(SceneType::Meta);
}

void EpisodeCompleteAttention::PrepareCelebration()
{
    _mapManager.PrepareTilesToCelebrationAnimation();
    // `Complete()` puts the camera in place at once, so that the zoom out in
    // `TilesCelebrationAnimation()` starts from the headquarters.
    _mapCamera.FocusCameraToHQ(CameraFocusLevel::Mid, 0s).Complete();
    _mapCamera.CameraShakeEnabled = false;
    _metaScreen.SetAlpha(0);
}

Task<> EpisodeCompleteAttention::ShowBook()
{
    const Popup* const book = co_await _popupManager.ShowAsyncAndStart(
        "book", BookPopupData{.Animate = true, .OnCompleted = [this] { _isBookRead.Complete(); }});
    // Without a popup nobody would complete `_isBookRead`, and the wait would have no end.
    if (book != nullptr)
        co_await _isBookRead;
}

Task<> EpisodeCompleteAttention::TilesCelebrationAnimation()
{
    // With sounds off, the music goes on.
    if (_settings.IsOn(Setting::Sound))
        _audioManager.StopMusic();
    _audioManager.PlayStinger("sfx_stinger_episode_complete", 0s, AudioManager::MusicMeanwhile::GoesOn);
    const TileIndex& hq = _mapData.HQ().tileIndex;
    _mapCamera.FocusCamera(hq, CameraFocusLevel::Max, MapCameraController::OverPan::Off,
                           _mapData.Episode().ShapeIndex < 3 ? 6s : 4s, Ease::OutSine);
    std::vector<Tile*> tiles = _mapManager.Tiles();
    // The headquarters has its own part in `HeadquarterLiftoff()`.
    std::erase(tiles, &_mapManager.GetTile(hq));
    std::ranges::sort(tiles, {}, [](const Tile* tile) { return AccordionDistance(tile->Cell()); });
    std::vector<Task<>> rises;
    for (std::size_t i = 0; i < tiles.size(); ++i) {
        // The list is sorted, so the difference is zero or more: from distance -2 to 1 it waits
        // 0.6 s, within a diagonal 0 s.
        if (i > 0)
            co_await Delay(0.2s *
                           (AccordionDistance(tiles[i]->Cell()) - AccordionDistance(tiles[i - 1]->Cell())));
        rises.push_back(tiles[i]->Unlock());
    }
    // The last tile to start needn't be the last to finish, so all are awaited.
    for (const Task<>& rise : rises)
        co_await rise;
}

Task<> EpisodeCompleteAttention::HeadquarterLiftoff()
{
    co_await Delay(2s);
    // Throws `std::bad_cast` if the tile at this index is of another kind.
    auto& hq = dynamic_cast<HQTile&>(_mapManager.GetTile(_mapData.HQ().tileIndex));
    hq.PlayLiftoffSFX();
    const Task<> flight = hq.Visual().PlayExitAnimation();
    co_await Delay(3.5s);
    hq.Visual().SortingParent().SetSortingLayer("Roof");
    // By now 5.5 s have passed. This flight replaces the camera's zoom out, cutting off the 6 s
    // one half a second early, and begins wherever the camera is.
    _mapCamera.FocusCameraToHQ(CameraFocusLevel::Default, 2.75s).SetEase(Ease::InSine);
    _metaScreen.GetBlackoutScreenWidget().FadeTo(1, 2s, Ease::InQuart);
    co_await flight;
}

AttentionProperties EpisodeCompleteAttention::GetProperties() const
{
    return {.Name = "episode_complete",
            .Priority = AttentionPriorities::EpisodeFinished,
            .Group = AttentionGroup::EpisodeFinished,
            .Layer = AttentionLayers::Home,
            .ShouldLockInputWhileActive = true,
            .ShouldLockInputWhileInQueue = true};
}

} // namespace game
