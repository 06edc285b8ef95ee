#pragma once

#include "economy/CountableInventoryItem.h"

#include <optional>

namespace game {

class DateProvider;
class TimerService;

// The energy that levels cost. One unit comes back in each refill interval, also while the game is closed,
// until the cap is reached. Rewards may exceed the cap.
class EnergyInventoryItem {
public:
    void Initialize(std::chrono::minutes refillInterval, int cap);
    void ChangeRefill(std::chrono::minutes interval, int cap);

    // Energy that the player sees and can spend.
    int EnergyCount() const { return _count.GetClaimedAmount(); }
    // Includes unclaimed grants.
    int Get() const { return _count.Get(); }
    int EnergyCap() const { return _cap; }
    // At the cap or above.
    bool IsFull() const { return EnergyCount() >= _cap; }
    // When the next unit comes; now if the energy is full.
    Date GetRefillTime() const;

    void Increment(int amount, Grant grant = Grant::Claimed) { _count.Increment(amount, grant); }
    void Claim(int amount) { _count.Claim(amount); }
    void RestartRefill();
    // Does nothing if the player has less.
    void Spend(int amount);
    // False where it is full already.
    bool SetFull();
    // Replaces the amount: see CountableInventoryItem::Set. The next unit comes at `refillTime`, or at once
    // without it.
    void Set(int amount, std::optional<Date> refillTime);

    // Called each second. Adds the units that are due, and fires EnergyRefillTimeUpdatedSignal.
    void OnSecond();

private:
    void OnRefillNeeded(bool wasFull);
    void SetRefillTime(Date time);

    DateProvider& _dateProvider = inject;
    SignalBus& _bus = inject;
    TimerService& _timerService = inject;
    UserPrefs& _userPrefs = inject;

    CountableInventoryItem _count;
    std::chrono::minutes _refillInterval{0};
    int _cap = 0;
    Date _refillTime;
};

} // namespace game
