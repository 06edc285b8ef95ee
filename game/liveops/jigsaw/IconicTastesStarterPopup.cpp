#include "liveops/jigsaw/IconicTastesTileLiveopsController.h"
#include "liveops/popups/LiveopsStarterPopup.h"

namespace game {

namespace {

// Leads to a jigsaw that the player hasn't seen yet. The button is the only way out.
class IconicTastesStarterPopup : public LiveopsStarterPopup {
public:
    Task<> RequestDismissOnBlockerTouch() override { return {}; }

private:
    void OnPlayClicked() override
    {
        if (!IsOpen())
            return;
        Launch(
            _liveops.ShowPopup("from_info_popup", IconicTastesTileLiveopsController::Introduction::Skipped));
        Launch(Dismiss());
    }
    void OnEnded() override {}

    IconicTastesTileLiveopsController& _liveops = inject;
};

REGISTER_COMPONENT(IconicTastesStarterPopup, Popup);

} // namespace

} // namespace game
