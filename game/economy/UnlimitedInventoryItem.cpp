/*
 * Sets up a booster's count and its unlimited time under the same save key, and takes from the
 * count only while that time isn't running.
 */
#include "economy/UnlimitedInventoryItem.h"

namespace game {

void UnlimitedInventoryItem::Initialize(const std::string& saveKey, int initialAmount,
                                        CountableInventoryItem::OnChanged onChanged,
                                        LimitedTimeInventoryItem::Events events)
{
    _count.Initialize(saveKey, initialAmount, std::move(onChanged));
    UnlimitedTime.Initialize(saveKey, std::move(events));
}

void UnlimitedInventoryItem::Decrement(int amount)
{
    if (!IsUnlimited())
        _count.Decrement(amount);
}

} // namespace game
