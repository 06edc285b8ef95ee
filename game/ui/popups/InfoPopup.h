#pragma once

#include "ui/popups/Popup.h"

#include <functional>

namespace game {

enum class InfoPopupIcon { None = -1, PurchaseFailed, NoConnection };
enum class InfoPopupColor { Pink, Blue };

// A message box's content. Its texts are terms (see engine/text/Localization.h):
//     _popupManager.Show("info", InfoPopupData{.Title = "info_oops", .Description = "info_disk_full"});
struct InfoPopupData {
    // If empty, the ribbon is hidden.
    std::string Title;
    std::string Description;
    std::string ContinueButtonText = "info_continue";
    // Called by the continue button. A touch beside the box does the same, unless NeedsButton is set.
    std::function<void()> OnContinue;
    std::function<void()> OnExit;
    InfoPopupIcon Icon = InfoPopupIcon::None;
    InfoPopupColor Color = InfoPopupColor::Pink;
    // Whether the continue button closes the popup. If not, only the cross does.
    bool DismissOnContinue = true;
    // Ignores touches beside the box. Set it for news that shouldn't be closed by accident.
    bool NeedsButton = false;
    float BlockerAlpha = 0.9f;
    // AttentionShowType::Default is for news that may come at any moment. They wait until nothing else has
    // the player's attention.
    AttentionShowType ShowType = AttentionShowType::UserInput;

    static InfoPopupData PurchaseFailed();
    static InfoPopupData NoConnection();
    static InfoPopupData DiskFull();
    static InfoPopupData ProgressLost();
    static InfoPopupData CityPaidBack();
    static InfoPopupData ProgressOfNewerGame();
};

// The message box.
class InfoPopup : public PopupWith<InfoPopupData> {
public:
    PopupProperties Properties() const override
    {
        return {.BlockerAlpha = _data.BlockerAlpha, .ShowType = _data.ShowType};
    }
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
