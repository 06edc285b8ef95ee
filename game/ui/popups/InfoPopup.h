#pragma once

#include "ui/popups/Popup.h"

#include <functional>

namespace game {

enum class InfoPopupIcon { None = -1, PurchaseFailed, NoConnection };
enum class InfoPopupColor { Pink, Blue, Gold };

// What a message box says:
//     _popupManager.Show("info", InfoPopupData{.Title = "OOOPS!", .Description = "Please try again."});
struct InfoPopupData {
    // Without one there is no ribbon for it.
    std::string Title;
    std::string Description;
    std::string ContinueButtonText = "Continue";
    // Also when the player touches what lies beside the box, unless he has to use the buttons.
    std::function<void()> OnContinue;
    std::function<void()> OnExit;
    InfoPopupIcon Icon = InfoPopupIcon::None;
    InfoPopupColor Color = InfoPopupColor::Pink;
    // Else it stays until it is closed by the cross.
    bool DismissOnContinue = true;
    // For what comes while the player is still swiping, or costs something.
    bool NeedsButton = false;
    float BlockerAlpha = 0.9f;

    static InfoPopupData PurchaseFailed();
    static InfoPopupData NoConnection();
    static InfoPopupData DiskFull();
    static InfoPopupData ProgressLost();
};

// The message box. It is as high as its text needs.
class InfoPopup : public PopupWith<InfoPopupData> {
public:
    PopupProperties Properties() const override { return {.BlockerAlpha = _data.BlockerAlpha}; }
    PopupAnimation InAnimation() const override { return &PopupAnimations::None; }
    Task<> RequestDismissOnBlockerTouch() override;

private:
    Task<> OnPopulated() override;
    Task<> OnPreShow() override;

    void OnContinueClicked();
    void OnExitClicked();

    Label& _title = field("title");
    Image& _ribbon = field("ribbon");
    Label& _description = field("description");
    Image& _icon = field("icon");
    Button& _continueButton = field("continueButton");
    Label& _continueButtonText = field("continueButtonText");
    Button& _exitButton = field("exitButton");
    struct Ribbon {
        Sprite* Picture = field("picture");
        Color Outline = field("outline", Black);
    };
    // In the order of their enumerations.
    std::vector<Sprite*> _icons = field("icons");
    std::vector<Ribbon> _ribbons = field("ribbons");
};

} // namespace game
