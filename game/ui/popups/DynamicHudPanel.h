#pragma once

#include "engine/Forward.h"
#include "engine/ui/RectTransform.h"

#include <functional>

namespace game {

using namespace engine;

class AttentionManager;
class CurrencyWidget;
enum class RewardTypes;

// Fired when the counters over popups appear, so that the screen hides its own, and when they have gone.
struct DynamicHudPanelEnabledSignal {};
struct DynamicHudPanelDisabledSignal {};

// A popup's settings for the counters above it.
struct DynamicHudData {
    // The counters lie in the middle of this rectangle, moved by AnchoredPosition.
    RectTransform* Parent = nullptr;
    Vec2 AnchoredPosition{0};
    // Whether a touch on a counter opens the counter's popup. Its action below is called before that.
    bool CoinWidgetInteractable = true;
    bool EnergyWidgetInteractable = true;
    bool MoneyWidgetInteractable = true;
    std::function<void()> CoinWidgetOnClickAction;
    std::function<void()> EnergyWidgetOnClickAction;
    std::function<void()> MoneyCoinWidgetOnClickAction;
};

// The player's coins, energy and money over popups. There is one for the whole game, which the popup that was
// opened last gets. When that closes, it goes back to the one below. Popups derive from PopupWithDynamicHud,
// which does this.
class DynamicHudPanel : public RectComponent {
public:
    // Replaces earlier data with the same Parent.
    void Enable(DynamicHudData data);
    // Ends the Enable() whose data have this Parent. Does nothing if there is none.
    void Disable(const RectTransform& parent);

    // Null for rewards without a counter on this panel, and while the panel is hidden.
    CurrencyWidget* GetRelatedCurrencyWidget(RewardTypes type) const;

private:
    void Awake() override { _home = transform().Parent(); }
    void ApplyData(const DynamicHudData& data);
    void OnDataStackUpdated();

    AttentionManager& _attentionManager = inject;
    SignalBus& _bus = inject;

    CurrencyWidget* _coins = field("coins");
    CurrencyWidget* _energy = field("energy");
    CurrencyWidget* _money = field("money");

    // Parent of the panel while no popup uses it.
    Transform* _home = nullptr;
    // The data of all open popups that use the panel, the topmost last.
    std::vector<DynamicHudData> _currentStack;
};

} // namespace game
