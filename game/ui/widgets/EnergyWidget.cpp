#include "app/time/TimerService.h"
#include "economy/InventorySignals.h"
#include "economy/PlayerInventoryModel.h"
#include "engine/container/SignalBus.h"
#include "engine/scene/Object.h"
#include "engine/text/Label.h"
#include "ui/widgets/CurrencyWidget.h"
#include "ui/widgets/ProgressBar.h"

namespace game {

// Shows the energy and its cap, and below them the time until the next unit comes back.
class EnergyWidget : public CurrencyWidget {
    void Awake() override
    {
        CurrencyWidget::Awake();
        _bus.Subscribe(this, &EnergyWidget::OnEnergyChanged);
        _bus.Subscribe(this, &EnergyWidget::OnRefillTimeUpdated);
        _bus.Subscribe<AnimateEnergyGainSignal>(this, &EnergyWidget::OnEnergyBought);
    }

    void Start() override { _bar.Show(_inventory.Energy.EnergyCount(), _inventory.Energy.EnergyCap()); }

    void OnEnergyChanged(const EnergyChangedSignal& change)
    {
        if (!change.Claimed)
            return;
        // The cap may be a new one.
        _bar.Show(change.OldValue, _inventory.Energy.EnergyCap());
        _bar.CountTo(change.NewValue, 0.3s, 0.2s);
        if (_inventory.Energy.IsFull())
            _refill.SetActive(false);
    }

    void OnRefillTimeUpdated(const EnergyRefillTimeUpdatedSignal& update)
    {
        _refill.SetActive(true);
        _refillTime.SetText(
            _timerService.FormatString(update.RemainingTimeData, TimerStringFormat::Minimal, 2));
    }

    void OnEnergyBought() { AnimateCurrencyGain(0.1f, 0.2s); }

    PlayerInventoryModel& _inventory = inject;
    SignalBus& _bus = inject;
    TimerService& _timerService = inject;

    ProgressBar& _bar = field("bar");
    // Shown only while energy is coming back.
    Object& _refill = field("refill");
    Label& _refillTime = field("refillTime");
};

REGISTER_COMPONENT(EnergyWidget, CurrencyWidget);

} // namespace game
