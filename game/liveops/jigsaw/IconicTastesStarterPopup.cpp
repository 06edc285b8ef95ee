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
        if (IsOpen())
            Launch(ClosePopup());
    }
    void OnEnded() override {}

    // Stays until the jigsaw's picture is loaded, so that the map isn't seen between them.
    Task<> ClosePopup()
    {
        co_await _liveops.ShowPopup("from_info_popup",
                                    IconicTastesTileLiveopsController::Introduction::Skipped);
        co_await Dismiss();
    }

    IconicTastesTileLiveopsController& _liveops = inject;
};

REGISTER_COMPONENT(IconicTastesStarterPopup, Popup);

} // namespace

} // namespace game
