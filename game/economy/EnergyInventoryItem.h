#pragma once

#include "economy/CountableInventoryItem.h"

#include <optional>

namespace game {

class DateProvider;
class TimerService;

// What levels cost. It comes back by itself, one after the other up to the cap, also while the game is
// closed. Rewards may take it above the cap; then none comes until the player has spent that.
class EnergyInventoryItem {
public:
    void Initialize(std::chrono::minutes refillInterval, int cap);
    void ChangeRefill(std::chrono::minutes interval, int cap);

    // What the player sees and may spend.
    int EnergyCount() const { return _count.GetClaimedAmount(); }
    // With what is unclaimed.
    int Get() const { return _count.Get(); }
    int EnergyCap() const { return _cap; }
    // At the cap or above.
    bool IsFull() const { return EnergyCount() >= _cap; }
    // When the next one comes. Now while it is full.
    Date GetRefillTime() const;
    // How long it takes until there are so many, as the player reads it: "40 minutes".
    std::string GetTimeUntil(int amount) const;

    void Increment(int amount, Grant grant = Grant::Claimed) { _count.Increment(amount, grant); }
    void Claim(int amount) { _count.Claim(amount); }
    // The next one takes its whole time again.
    void RestartRefill();
    // All or nothing: who has too little should have been asked first.
    void Spend(int amount);
    // False where it is full already.
    bool SetFull();
    // See CountableInventoryItem::Set. The time is that of the next one: now, if nobody knows.
    void Set(int amount, std::optional<Date> refillTime);

    // Adds what has come since the last time, and tells how long the next one takes.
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
