/*
 * Splits each increment into the part that fits under the cap, which is added, and the excess,
 * which is returned.
 */
#include "economy/CappedInventoryItem.h"

#include <algorithm>

namespace game {

void CappedInventoryItem::Initialize(const std::string& saveKey, int initialAmount, int initialCap,
                                     CountableInventoryItem::OnChanged onChanged,
                                     CountableInventoryItem::OnChanged onCapChanged)
{
    _count.Initialize(saveKey, initialAmount, std::move(onChanged));
    Cap.Initialize(saveKey + "_cap", initialCap, std::move(onCapChanged));
}

int CappedInventoryItem::GetExcess(int amount) const
{
    // Set can put the count above the cap, and the room is then 0, not negative. With a cap of 10
    // and 8 owned, 5 more leave an excess of 3.
    const int room = std::max(Cap.GetClaimedAmount() - Get(), 0);
    return std::max(amount - room, 0);
}

int CappedInventoryItem::Increment(int amount, Grant grant)
{
    const int excess = GetExcess(amount);
    _count.Increment(amount - excess, grant);
    return excess;
}

} // namespace game
