#pragma once

#include "ui/popups/Popup.h"

#include <functional>

namespace game {

class AudioManager;
class SettingsModel;

struct LevelWinLogoPopupData {
    // The cheer begins when this is false.
    std::function<bool()> IsGoalTickPlaying;
    // The popup stays until this is true.
    std::function<bool()> IsLevelSettled;
    // Called when the popup has closed.
    std::function<void()> OnCelebrated;
};

// The cheer when a level is won. The panel above the board stays in sight, for the moves that are left may
// still turn into money there.
class LevelWinLogoPopup : public PopupWith<LevelWinLogoPopupData> {
public:
    PopupProperties Properties() const override
    {
        return {.BlockerAlpha = 0, .Layer = AttentionLayers::Game};
    }
    // Closes by itself.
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
