#include "app/Signals.h"
#include "engine/Log.h"
#include "engine/container/SignalBus.h"
#include "engine/ui/Button.h"
#include "ui/popups/Popup.h"

namespace game {

struct NoConnectionPopupData {
    // Whether it is the player's data that is missing.
    bool IsData = false;
};

// Says that the game can't go on without a connection. Its only button reloads all scenes, without a login
// and a save at the start.
class DummyNoConnectionPopup : public PopupWith<NoConnectionPopupData> {
public:
    PopupProperties Properties() const override { return {.BlockerAlpha = 0.9f}; }
    Task<> RequestDismissOnBlockerTouch() override { return {}; }

private:
    Task<> OnPopulated() override
    {
        _confirmButton.Clicked.Add(this, &DummyNoConnectionPopup::OnConfirm);
        return {};
    }
    Task<> OnPreShow() override
    {
        Log::D("DummyNoConnectionPopup", "No Connection IsData: {}", _data.IsData);
        return {};
    }
    void OnConfirm()
    {
        _bus.Fire(RestartGameSignal{.ShouldPreventSendSaveGameOnStart = true});
        Launch(Dismiss());
    }

    Button& _confirmButton = field("confirmButton");
};

REGISTER_COMPONENT(DummyNoConnectionPopup, Popup);

} // namespace game
