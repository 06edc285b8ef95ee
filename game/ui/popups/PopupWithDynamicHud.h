#pragma once

#include "ui/popups/DynamicHudPanel.h"
#include "ui/popups/Popup.h"

namespace game {

// A popup over which the player sees his coins, energy and money, since he may spend them there. Its template
// names the rectangle in whose middle they lie. In a popup that covers the screen that is
//     "ShopPopup": {"dynamicHudParent": "counters/place"},
//     "children": {"counters": {"use": "counters_place"}}
// With data, derive from `PopupWith<ShopRequestData, PopupWithDynamicHud>`.
class PopupWithDynamicHud : public Popup {
protected:
    // Called each time the popup appears. Overrides call this one and change its result.
    virtual DynamicHudData SetupDynamicHudData() { return {.Parent = &_dynamicHudParent}; }
    // Call this when the result of SetupDynamicHudData() changes while the popup is open.
    void UpdateDynamicHud() { _dynamicHudPanel.Enable(SetupDynamicHudData()); }

private:
    // A popup is also enabled for a moment when it is made.
    void OnEnable() final
    {
        if (IsOpen())
            UpdateDynamicHud();
    }
    void OnDisable() final { _dynamicHudPanel.Disable(_dynamicHudParent); }

    DynamicHudPanel& _dynamicHudPanel = inject;

    RectTransform& _dynamicHudParent = field("dynamicHudParent");
};

} // namespace game
