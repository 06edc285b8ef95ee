#include "engine/ui/Button.h"
#include "ui/popups/Popup.h"

namespace game {

// Tells the player that the enhanced mode is unlocked. EnhancedTutorialPopup explains it next.
class EnhancedUnlockedPopup : public Popup {
public:
    PopupProperties Properties() const override
    {
        return {.BlockerAlpha = 0.9f, .Layer = AttentionLayers::Game};
    }

private:
    Task<> OnPopulated() override
    {
        _continueButton.Clicked.Add(this, &EnhancedUnlockedPopup::OnContinueClicked);
        return {};
    }
    void OnContinueClicked() { Launch(Dismiss()); }

    Button& _continueButton = field("continueButton");
};

REGISTER_COMPONENT(EnhancedUnlockedPopup, Popup);

} // namespace game
