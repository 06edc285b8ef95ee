#pragma once

#include "economy/LimitedTimeInventoryItem.h"

namespace game {

// A pre-level booster: how many the player has, and a time in which using them costs none.
class UnlimitedInventoryItem {
public:
    void Initialize(const std::string& saveKey, int initialAmount,
                    CountableInventoryItem::OnChanged onChanged, LimitedTimeInventoryItem::Events events);

    // Includes unclaimed grants.
    int GetAmount() const { return _count.Get(); }
    int GetClaimedAmount() const { return _count.GetClaimedAmount(); }
    void Increment(int amount, Grant grant = Grant::Claimed) { _count.Increment(amount, grant); }
    // Does nothing while the booster is unlimited.
    void Decrement(int amount);
    void Claim(int amount) { _count.Claim(amount); }
    // See CountableInventoryItem::Set.
    void SetAmount(int amount) { _count.Set(amount); }

    bool IsUnlimited() const { return UnlimitedTime.IsActive(); }
    LimitedTimeInventoryItem UnlimitedTime;

private:
    CountableInventoryItem _count;
};

} // namespace game
