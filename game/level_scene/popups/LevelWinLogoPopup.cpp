/*
 * Plays the cheer for a won level and then closes by itself. Celebrate() is one sequence started
 * by OnShown(): it waits for the goal tick, plays the sounds and the logo, holds the popup until
 * the level is settled, and calls OnCelebrated after closing. Callbacks that aren't set are
 * skipped.
 */
#include "level_scene/popups/LevelWinLogoPopup.h"

#include "engine/Frame.h"
#include "engine/animation/Skeleton.h"
#include "engine/scene/Object.h"
#include "engine/ui/Image.h"
#include "ui/audio/AudioManager.h"
#include "ui/popups/PopupManager.h"
#include "ui/settings/SettingsModel.h"

#include <array>

namespace game {

REGISTER_COMPONENT(LevelWinLogoPopup, Popup);

static constexpr std::array<std::string_view, 5> cheers{"sfx_level_win_var1", "sfx_level_win_var2",
                                                        "sfx_level_win_var4", "sfx_level_win_var6",
                                                        "sfx_level_win_var7"};

Task<> LevelWinLogoPopup::OnPreShow()
{
    // Celebrate() may wait for a while before the cheer, and neither part should be seen until
    // then.
    _logo.object().SetActive(false);
    _vignette.SetAlpha(0);
    return {};
}

Task<> LevelWinLogoPopup::Celebrate()
{
    co_await Delay(250ms);
    co_await Until([this] { return !_data.IsGoalTickPlaying || !_data.IsGoalTickPlaying(); });
    if (_settings.IsOn(Setting::Sound))
        _audioManager.StopMusic();
    _audioManager.PlayRandomVoiceOver(cheers);
    _audioManager.PlayStinger("sfx_stinger_level_win", 0s, AudioManager::MusicMeanwhile::GoesOn);
    _audioManager.PlayOnce("sfx_level_win_logo");

    _logo.object().SetActive(true);
    // This isn't awaited, so the vignette fades in while the logo plays.
    _vignette.FadeTo(1, 0.5s);
    co_await _logo.Play("logo_anim");
    co_await Delay(100ms);
    _vignette.FadeTo(0, 0.5s);
    co_await _logo.Play("logo_out");
    // The logo is gone by now. The open popup only holds back OnCelebrated.
    co_await Until([this] { return !_data.IsLevelSettled || _data.IsLevelSettled(); });
    co_await Dismiss();
    if (_data.OnCelebrated)
        _data.OnCelebrated();
}

} // namespace game
