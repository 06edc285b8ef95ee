#include "app/BuildData.h"
#include "engine/device/Device.h"
#include "engine/ui/Button.h"
#include "ui/popups/Popup.h"

namespace game {

// There is nothing left to play in this version of the game, but a newer one has more.
class UpdateAvailablePopup : public Popup {
public:
    PopupProperties Properties() const override
    {
        return {.BlockerAlpha = 0.9f, .Layer = AttentionLayers::Home};
    }

protected:
    Task<> OnPopulated() override
    {
        _downloadButton.Clicked.Add(this, &UpdateAvailablePopup::OnDownloadClicked);
        _exitButton.Clicked.Add(this, &UpdateAvailablePopup::Close);
        return {};
    }

private:
    void OnDownloadClicked() { _device.OpenWebAddress(_buildData.StorePage); }
    void Close() { Launch(Dismiss()); }

    BuildData& _buildData = inject;
    Device& _device = inject;

    Button& _downloadButton = field("downloadButton");
    Button& _exitButton = field("exitButton");
};

REGISTER_COMPONENT(UpdateAvailablePopup, Popup);

} // namespace game
