#pragma once

#include "ui/popups/Popup.h"

namespace game {

struct EnhancedTutorialPopupData {
    // Shows the play button instead of the hint to touch the screen.
    bool IsFromLevelStart = false;
};

// How the enhanced mode works, in pictures that appear one after the other.
class EnhancedTutorialPopup : public PopupWith<EnhancedTutorialPopupData> {
public:
    PopupProperties Properties() const override
    {
        return {.BlockerAlpha = 0.9f, .Layer = AttentionLayers::Game};
    }

private:
    Task<> OnPopulated() override;
    Task<> OnPreShow() override;
    void OnShown() override { Launch(ShowPictures()); }

    Task<> ShowPictures();
    void OnPlayClicked() { Launch(Dismiss()); }

    Image& _sheet = field("sheet");
    // The pictures and the arrows between them, from left to right.
    std::vector<CanvasGroup*> _pictures = field("pictures");
    Button& _playButton = field("playButton");
    Object& _touchHint = field("touchHint");
};

} // namespace game
