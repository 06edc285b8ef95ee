#include "obstacles/Biscuit.h"

#include "board/data/ItemId.h"
#include "board/level/Level.h"

namespace game {

REGISTER_COMPONENT(Biscuit, Item);

// A special item on the biscuit hits it with its own explosion, so only the pops of pieces count here.
void Biscuit::OnBroadcastPop(const ItemData& itemData, const PopSource& popSource)
{
    if (ItemId::IsMatchItem(itemData.Id))
        _level.PopFirstAvailable(itemData.gridIndex, popSource);
}

} // namespace game
