#pragma once

#include "economy/CountableInventoryItem.h"

namespace game {

// Something of which the player can own no more than a cap. Grants can raise the cap, too. Not used yet.
class CappedInventoryItem {
public:
    void Initialize(const std::string& saveKey, int initialAmount, int initialCap,
                    CountableInventoryItem::OnChanged onChanged,
                    CountableInventoryItem::OnChanged onCapChanged);

    // Includes unclaimed grants.
    int Get() const { return _count.Get(); }
    int GetClaimedAmount() const { return _count.GetClaimedAmount(); }
    bool HaveEnough(int amount) const { return _count.HaveEnough(amount); }
    // How much of the amount wouldn't fit any more.
    int GetExcess(int amount) const;

    // Returns what didn't fit, which is lost.
    int Increment(int amount, Grant grant = Grant::Claimed);
    void Decrement(int amount) { _count.Decrement(amount); }
    void Claim(int amount) { _count.Claim(amount); }
    // See CountableInventoryItem::Set. It may be above the cap.
    void Set(int amount) { _count.Set(amount); }

    // Unclaimed grants of the cap make no room until they are claimed.
    CountableInventoryItem Cap;

private:
    CountableInventoryItem _count;
};

} // namespace game
