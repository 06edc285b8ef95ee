#pragma once

#include "ui/popups/Popup.h"

#include <functional>

namespace game {

class AudioManager;
class SettingsModel;

struct LevelWinLogoPopupData {
    // The last goal still gets its tick.
    std::function<bool()> IsGoalTickPlaying;
    // Nothing of the level's end is left to be seen on the board.
    std::function<bool()> IsLevelSettled;
    // When it has run through.
    std::function<void()> OnCelebrated;
};

// The first cheer when a level is won, while the board finishes what it is doing.
class LevelWinLogoPopup : public PopupWith<LevelWinLogoPopupData> {
public:
    PopupProperties Properties() const override
    {
        return {.BlockerAlpha = 0, .Layer = AttentionLayers::Game};
    }
    // It goes by itself.
    Task<> RequestDismissOnBlockerTouch() override { return {}; }

private:
    Task<> OnPreShow() override;
    void OnShown() override { Launch(Celebrate()); }
    Task<> Celebrate();

    AudioManager& _audioManager = inject;
    SettingsModel& _settings = inject;

    Skeleton& _logo = field("logo");
    Image& _vignette = field("vignette");
};

} // namespace game
