/*
 * Stores the goal and the helibomb value that the marker's getters hand out.
 */
#include "obstacles/jam/EmptySpreadingItem.h"

namespace game {

REGISTER_COMPONENT(EmptySpreadingItem, Item);

void EmptySpreadingItem::Initialize(int goalId, int helibombValue)
{
    _goalId = goalId;
    _helibombValue = static_cast<float>(helibombValue);
}

} // namespace game
