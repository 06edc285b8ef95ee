/*
 * Moves one set of counters to whichever popup asked for it last. Enable() and Disable() edit a
 * stack of settings, in which the parent rectangle identifies an entry, and both lead to
 * OnDataStackUpdated(), which places the panel by the last entry or sends it home.
 */
#include "ui/popups/DynamicHudPanel.h"

#include "economy/Reward.h"
#include "engine/container/SignalBus.h"
#include "engine/scene/Object.h"
#include "ui/attention/AttentionManager.h"
#include "ui/widgets/CurrencyWidget.h"

#include <algorithm>

namespace game {

REGISTER_COMPONENT(DynamicHudPanel);

void DynamicHudPanel::Enable(DynamicHudData data)
{
    // A known parent keeps its position in the stack, so new data for a lower popup don't pull the
    // counters away from the one above it.
    const auto known = std::ranges::find(_currentStack, data.Parent, &DynamicHudData::Parent);
    if (known != _currentStack.end())
        *known = std::move(data);
    else
        _currentStack.push_back(std::move(data));
    OnDataStackUpdated();
}

void DynamicHudPanel::Disable(const RectTransform& parent)
{
    if (std::erase_if(_currentStack, [&](const DynamicHudData& data) { return data.Parent == &parent; }) > 0)
        OnDataStackUpdated();
}

void DynamicHudPanel::OnDataStackUpdated()
{
    // Read before SetActive() changes it. The signals tell only of the change between hidden and
    // shown: when a second popup takes the panel from the first, none is fired.
    const bool wasEnabled = object().IsActive(), isEnabled = !_currentStack.empty();
    // Without entries the panel goes back to its home, so that it doesn't lie below a popup that
    // may be destroyed.
    if (isEnabled)
        ApplyData(_currentStack.back());
    else
        transform().SetParent(_home, Placement::KeepLocal);
    object().SetActive(isEnabled);
    if (isEnabled && !wasEnabled)
        _bus.Fire(DynamicHudPanelEnabledSignal{});
    else if (wasEnabled && !isEnabled)
        _bus.Fire(DynamicHudPanelDisabledSignal{});
}

void DynamicHudPanel::ApplyData(const DynamicHudData& data)
{
    transform().SetParent(data.Parent, Placement::KeepLocal);
    Rectangle().SetAnchoredPosition(data.AnchoredPosition);

    const auto apply = [](CurrencyWidget* counter, bool isInteractable, const std::function<void()>& action) {
        if (counter == nullptr)
            return;
        counter->SetButtonInteractable(isInteractable);
        // Passed on even if it is empty, because the counters are shared and would otherwise keep
        // the action of the popup before.
        counter->SetOnClickAction(action);
    };
    apply(_coins, data.CoinWidgetInteractable, data.CoinWidgetOnClickAction);
    apply(_energy, data.EnergyWidgetInteractable, data.EnergyWidgetOnClickAction);
    // The popup that explains money belongs to the map.
    apply(_money, data.MoneyWidgetInteractable && _attentionManager.ActiveLayer() == AttentionLayers::Home,
          data.MoneyCoinWidgetOnClickAction);
}

CurrencyWidget* DynamicHudPanel::GetRelatedCurrencyWidget(RewardTypes type) const
{
    if (!object().IsActive())
        return nullptr;
    switch (type) {
    case RewardTypes::Coin:
        return _coins;
    case RewardTypes::Energy:
        return _energy;
    case RewardTypes::Money:
        return _money;
    default:
        return nullptr;
    }
}

} // namespace game
