/*
 * Shows the state of the current city on the home screen and replays progress when a star arrives.
 * Initialize reads the progress and chooses between two looks: bar, rewards and token, or the sign
 * that more will come. OnTokenReached then changes just the bar and plays the effects, so it
 * relies on the look that Initialize has set up.
 */
#include "meta/map/MapProgressWidget.h"

#include "app/bundles/AssetBundleManager.h"
#include "economy/rewards/RewardMarker.h"
#include "engine/scene/Object.h"
#include "engine/text/Label.h"
#include "engine/text/Localization.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/ParticleGraphic.h"
#include "meta/map/episodes/EpisodeProgress.h"
#include "meta/map/episodes/MapData.h"
#include "ui/audio/AudioManager.h"
#include "ui/popups/PopupManager.h"
#include "ui/widgets/ProgressBar.h"

namespace game {

REGISTER_COMPONENT(MapProgressWidget);

void MapProgressWidget::Awake()
{
    _button.Clicked.Add(this, &MapProgressWidget::OnClicked);
}

void MapProgressWidget::OnClicked()
{
    _popupManager.Show("book");
}

void MapProgressWidget::Initialize()
{
    const bool isAllDone = _episodeProgress.IsLastEpisodeAndCompleted();
    _comingSoon.SetActive(isAllDone);
    _progress.object().SetActive(!isAllDone);
    _rewards.object().SetActive(!isAllDone);
    _token.object().SetActive(!isAllDone);
    _background.SetSprite(
        _assetBundleManager.LoadAsset<Sprite>(_mapData.Id() + "_episode_progress_background"));
    _episodeTitle.SetText(_localization.Find(isAllDone ? "coming_soon_progress_widget_banner"
                                                       : "episode_name_" + _mapData.Id()));
    if (isAllDone)
        return;
    _progress.Show(_mapData.GetUnlockedTileCount(), _mapData.GetTileCount());
    // The bar fills up while the map appears.
    const float part = _progress.Part();
    // Show has set the final value, which had to be read before this line wipes it. With a part of
    // 0.25 the bar drops to 0 and runs back to 0.25.
    _progress.SetPart(0);
    _progress.FillTo(part, 0.25s, Ease::InBack());
    _rewards.Show(_mapData.Episode().Rewards);
}

void MapProgressWidget::OnTokenReached(int unlockedTileCount)
{
    // The hop takes 0.4 s, and the next star may come sooner. Kill leaves the token at whatever
    // size it had, so the size is reset before the new hop.
    Tween::Kill(&_token);
    _token.SetLocalScale(1);
    _token.ScaleTo(1.2f, 0.1s, Ease::OutBack())
        .Then(Tween::Pause(0.1s))
        .Then(_token.ScaleTo(0.85f, 0.1s))
        .Then(_token.ScaleTo(1, 0.1s, Ease::OutBack()));
    _progress.CountTo(unlockedTileCount, 0.17s).SetEase(Ease::OutCubic);
    Image& fill = _progress.Fill();
    Tween::Kill(&fill.glow());
    fill.GlowTo({.Brightness = 1.8f}, 0.15s, Ease::OutCubic).Then(fill.GlowTo({}, 0.35s, Ease::OutBack()));
    _borderParticles.Play();
    // The whole widget shrinks for a moment.
    Tween::Complete(&transform());
    // Complete has brought an earlier shrink to its end, so this one starts from the full size.
    transform().ScaleTo(0.95f, 0.1s, Ease::OutCubic).Then(transform().ScaleTo(1, 0.1s, Ease::OutCubic));
    _audioManager.PlayOnce("sfx_token_hit");
}

} // namespace game
