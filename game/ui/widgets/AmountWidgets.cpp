/*
 * Shows the claimed amount of coins or money and follows its changes. Start() writes the amount as
 * it stands; from then on the signal of each currency leads to Follow(), which lets the number
 * run. The touch, the icon and the popup are left to CurrencyWidget.
 */
#include "economy/InventorySignals.h"
#include "economy/PlayerInventoryModel.h"
#include "economy/shop/ShopRequestData.h"
#include "engine/container/SignalBus.h"
#include "engine/text/Label.h"
#include "ui/widgets/CurrencyWidget.h"

namespace game {

// Coins or money. The number runs up when something new arrives.
class AmountWidget : public CurrencyWidget {
protected:
    void Show(const CountableInventoryItem& item) { _amount.SetText(GroupDigits(item.GetClaimedAmount())); }

    void Follow(const AmountChange& change)
    {
        // What is granted but not yet claimed stays out of the number until its claim is
        // signalled.
        if (!change.Claimed)
            return;
        // Two counts at once would both write to the label.
        Tween::Kill(&_amount);
        _amount.Count(change.OldValue, change.NewValue, 0.4s);
    }

    PlayerInventoryModel& _inventory = inject;
    SignalBus& _bus = inject;

private:
    Label& _amount = field("amount");
};

class CoinWidget : public AmountWidget {
    void Awake() override
    {
        // Connects the button and the popup manager. Without this call a touch would do nothing.
        CurrencyWidget::Awake();
        _bus.Subscribe(this, &CoinWidget::OnChanged);
    }
    void Start() override { Show(_inventory.Coin); }
    // Tells the shop what led to it. MoneyWidget doesn't override this, so its popup gets empty
    // data.
    std::any PopupData() const override { return ShopRequestData{.Trigger = _trigger}; }
    void OnChanged(const CoinChangedSignal& change) { Follow(change); }

    // How the player came to the shop, for its reports.
    ShopOpenTrigger _trigger = field("trigger", ShopOpenTrigger::Hud);
};

class MoneyWidget : public AmountWidget {
    void Awake() override
    {
        CurrencyWidget::Awake();
        _bus.Subscribe(this, &MoneyWidget::OnChanged);
    }
    void Start() override { Show(_inventory.Money); }
    void OnChanged(const MoneyChangedSignal& change) { Follow(change); }
};

// Registered with its base as well, so that code which looks for a CurrencyWidget finds it.
REGISTER_COMPONENT(CoinWidget, CurrencyWidget);
REGISTER_COMPONENT(MoneyWidget, CurrencyWidget);

} // namespace game
