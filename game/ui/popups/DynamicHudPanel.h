#pragma once

#include "engine/Forward.h"
#include "engine/ui/RectTransform.h"

#include <functional>

namespace game {

using namespace engine;

class AttentionManager;
class CurrencyWidget;
enum class RewardTypes;

// The counters of the popups have come, so the screen below hides its own, or they have gone again.
struct DynamicHudPanelEnabledSignal {};
struct DynamicHudPanelDisabledSignal {};

// What a popup wants of the counters that lie over it.
struct DynamicHudData {
    // The counters lie in its middle, or beside that.
    RectTransform* Parent = nullptr;
    Vec2 AnchoredPosition{0};
    // Whether a touch on the counter opens the popup that tells more. The action is called before.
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
    void Enable(DynamicHudData data);
    // The popup with that place closes. Nothing happens where it has none of the counters.
    void Disable(const RectTransform& parent);

    // Null for what isn't counted here, and while the panel isn't seen.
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

    // Where it waits.
    Transform* _home = nullptr;
    // Of all open popups that want it, the topmost last.
    std::vector<DynamicHudData> _currentStack;
};

} // namespace game
