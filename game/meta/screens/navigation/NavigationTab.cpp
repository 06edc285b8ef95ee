/*
 * Animates the tab and its icon separately. A click only plays a clip and tells the listeners; the
 * panel then calls Select() or Deselect() on each tab.
 */
#include "meta/screens/navigation/NavigationTab.h"

#include "engine/animation/Skeleton.h"

namespace game {

REGISTER_COMPONENT(NavigationTab);

void NavigationTab::OnPointerClick(PointerEvent&)
{
    _iconSkeleton.Play("clicked");
    Clicked.Tell(_type);
}

void NavigationTab::Select(const Transform& iconPivot)
{
    Tween::Kill(&_icon);
    // The pivot needn't share the icon's parent, so this uses world coordinates. Deselect()
    // returns to the local 0.
    _icon.MoveYTo(iconPivot.Position().y, 0.025s, Ease::OutCirc);
    _icon.ScaleTo(1.3f * _selectedScale, 0.1s, Ease::Linear)
        .Then(_icon.ScaleTo(_selectedScale, 0.1s, Ease::Linear));
}

void NavigationTab::Deselect()
{
    _iconSkeleton.PlayEmpty();
    Tween::Kill(&_icon);
    _icon.LocalMoveYTo(0, 0.0125s).Then(_icon.ScaleTo(1, 0.1s, Ease::Linear));
}

void NavigationTab::MoveTo(float x, float width)
{
    constexpr Seconds duration = 0.15s;
    // Leaves the icon's tweens alone, which have their own target.
    Tween::Kill(&Rectangle());
    Rectangle().LocalMoveXTo(x, duration, Ease::OutCirc);
    Rectangle().SizeDeltaTo({width, Rectangle().SizeDelta().y}, duration, Ease::OutCirc);
}

} // namespace game
