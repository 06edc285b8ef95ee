/*
 * Starts an item's movement record from its board record and computes its speed within fixed
 * bounds.
 */
#include "mechanics/ItemMoveData.h"

#include <algorithm>

namespace game {

ItemMoveData ItemMoveData::Of(const ItemData& itemData)
{
    return {.Index = itemData.Index,
            .State = itemData.State,
            .gridIndex = itemData.gridIndex,
            .Pos = itemData.Pos};
}

void ItemMoveData::ResetSpeed()
{
    Speed = DropConstantValues::MinSpeed;
    Inertia = DropConstantValues::Inertia;
}

float ItemMoveData::GetNextSpeed(Seconds step) const
{
    // A step of 0.05 s adds 2, so 6 becomes 8, while 22 stops at 23.
    return std::clamp(Speed + DropConstantValues::Acceleration * step.count(), DropConstantValues::MinSpeed,
                      DropConstantValues::MaxSpeed);
}

} // namespace game
