#pragma once

#include "engine/container/Listeners.h"
#include "engine/ui/PointerEvent.h"
#include "engine/ui/RectTransform.h"

namespace game {

using namespace engine;

enum class NavigationTabType { Shop, Tovrins, Home, Team, Settings };

// An icon on a MenuNavigationPanel. While it is selected, it is larger and stands on the card.
class NavigationTab : public RectComponent, public IPointerClick {
public:
    Listeners<NavigationTabType> Clicked;

    NavigationTabType Type() const { return _type; }

    void Select(const Transform& iconPivot);
    void Deselect();
    // Its part of the bar.
    void MoveTo(float x, float width);

    void OnPointerClick(PointerEvent&) override;

private:
    NavigationTabType _type = field("type", NavigationTabType());
    RectTransform& _icon = field("icon");
    Skeleton& _iconSkeleton = field("icon");
    float _selectedScale = field("selectedScale", 1.0f);
};

} // namespace game
