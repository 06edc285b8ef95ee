/*
 * Passes text, tint and touch settings on to the view's label, image and button, so that
 * LevelDebugLayer needn't know these parts.
 */
#include "devtools/layers/ItemDebugView.h"

#include "engine/text/Label.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"

namespace game {

REGISTER_COMPONENT(ItemDebugView);

void ItemDebugView::Show(std::string_view text, const Color& tint)
{
    _text.SetText(text);
    _area.SetTint(tint);
}

void ItemDebugView::SetInteractable(bool isInteractable)
{
    _area.SetTouchTarget(isInteractable);
}

Listeners<>& ItemDebugView::Clicked() const
{
    return _button.Clicked;
}

} // namespace game
