/*
 * A dimmed popup whose two buttons do the same thing: once it is populated, both are connected to
 * one handler, which dismisses it.
 */
#include "engine/ui/Button.h"
#include "ui/popups/Popup.h"

namespace game {

// There is nothing left to play, for now.
class ComingSoonPopup : public Popup {
public:
    PopupProperties Properties() const override
    {
        return {.BlockerAlpha = 0.9f, .Layer = AttentionLayers::Home};
    }

protected:
    Task<> OnPopulated() override
    {
        for (Button* const button : {&_cantWaitButton, &_exitButton})
            button->Clicked.Add(this, &ComingSoonPopup::Close);
        return {};
    }

private:
    // A click handler returns nothing, so the task is launched here instead of awaited.
    void Close() { Launch(Dismiss()); }

    Button& _cantWaitButton = field("cantWaitButton");
    Button& _exitButton = field("exitButton");
};

REGISTER_COMPONENT(ComingSoonPopup, Popup);

} // namespace game
