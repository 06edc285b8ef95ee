/*
 * Connects the buttons of the settings popup to the support chat, to web pages and to the player's
 * account id. OnPopulated() adds the handlers and hides the buttons for which this build has no
 * page. After that the popup just reacts to clicks, and what changes in it is whether the id can
 * be seen.
 */
#include "app/BuildData.h"
#include "engine/container/SignalBus.h"
#include "engine/device/Device.h"
#include "engine/scene/Object.h"
#include "engine/text/Label.h"
#include "engine/ui/Button.h"
#include "online/OnlineSignals.h"
#include "online/ServerPlayerModel.h"
#include "online/support/SupportChatController.h"
#include "ui/popups/Popup.h"

namespace game {

// The settings on the map: music and sound, help, and the player's id, for which the support team asks.
class MetaSettingsPopup : public Popup {
public:
    PopupProperties Properties() const override
    {
        // The blocker is fully transparent, so the map stays bright behind the popup.
        return {.BlockerAlpha = 0, .Layer = AttentionLayers::Home};
    }
    PopupAnimation InAnimation() const override { return &PopupAnimations::None; }

private:
    Task<> OnPopulated() override
    {
        _helpSupportButton.Clicked.Add(this, &MetaSettingsPopup::OnHelpSupportButtonClicked);
        _privacyButton.Clicked.Add(this, &MetaSettingsPopup::OnPrivacyButtonClicked);
        _tosButton.Clicked.Add(this, &MetaSettingsPopup::OnTOSButtonClicked);
        _chefHatButton.Clicked.Add(this, &MetaSettingsPopup::OnChefHatClicked);
        _exitButton.Clicked.Add(this, &MetaSettingsPopup::OnExitClicked);
        _privacyButton.object().SetActive(!_buildData.PrivacyPage.empty());
        _tosButton.object().SetActive(!_buildData.TermsPage.empty());
        // The parent goes when both pages are missing. With just the terms set, it stays and the
        // privacy button alone is hidden.
        _pages.SetActive(!_buildData.PrivacyPage.empty() || !_buildData.TermsPage.empty());
        return {};
    }

    void OnHelpSupportButtonClicked()
    {
        _supportChat.OpenSupportChat();
        _bus.Fire(AnalyticsSupportSignal{});
    }
    // The button is hidden when there is no address, so the address isn't checked again here.
    void OnPrivacyButtonClicked() { _device.OpenWebAddress(_buildData.PrivacyPage); }
    void OnTOSButtonClicked() { _device.OpenWebAddress(_buildData.TermsPage); }
    void OnChefHatClicked()
    {
        // Filled in at each tap, so that the id shown is that of the current account. A second tap
        // hides it.
        _idArea.SetText(_serverPlayerModel.AccountId());
        _idArea.object().SetActive(!_idArea.object().IsActive());
    }
    // Dismiss() is a task, which a click handler can't await, so it is launched.
    void OnExitClicked() { Launch(Dismiss()); }

    BuildData& _buildData = inject;
    Device& _device = inject;
    ServerPlayerModel& _serverPlayerModel = inject;
    SupportChatController& _supportChat = inject;

    Button& _helpSupportButton = field("helpSupportButton");
    // Parent of the next two buttons.
    Object& _pages = field("pages");
    Button& _privacyButton = field("privacyButton");
    Button& _tosButton = field("tosButton");
    Button& _chefHatButton = field("chefHatButton");
    Button& _exitButton = field("exitButton");
    // Hidden until the player asks for it.
    Label& _idArea = field("idArea");
};

REGISTER_COMPONENT(MetaSettingsPopup, Popup);

} // namespace game
