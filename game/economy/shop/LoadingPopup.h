#pragma once

#include "ui/popups/Popup.h"

namespace game {

struct LoadingPopupData {
    // The popup closes by itself after this time. 0: never.
    Seconds TimeoutDuration = 60s;
};

// Tells the player to wait while something takes long. Whoever shows the popup has to dismiss it afterwards.
class LoadingPopup : public PopupWith<LoadingPopupData> {
public:
    PopupProperties Properties() const override { return {.BlockerAlpha = 0.9f}; }
    PopupAnimation InAnimation() const override { return &PopupAnimations::None; }

private:
    Task<> OnPreShow() override;
    Task<> DismissAfterTimeout();
};

} // namespace game
