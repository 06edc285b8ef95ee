/*
 * Links a button to PopupManager::Show() by a popup id from the content. The check expects the
 * template under the name that the loader builds, so "shop" needs "popup_shop".
 */
#include "engine/assets/ContentCheck.h"
#include "engine/ui/Button.h"
#include "ui/popups/Popup.h"
#include "ui/popups/PopupManager.h"

namespace game {

// Opens a popup that needs no data.
class PopupButton : public Component {
    void Awake() override { _button.Clicked.Add(this, &PopupButton::OnClicked); }
    void CheckContent(ContentCheck& check) override { check.Expect<Popup>("popup_" + _popup); }

    void OnClicked() { _popupManager.Show(_popup); }

    PopupManager& _popupManager = inject;

    Button& _button = field("button");
    // Popup id.
    std::string _popup = field("popup", std::string());
};

REGISTER_COMPONENT(PopupButton);

} // namespace game
