#include "obstacles/Biscuit.h"

#include "board/data/ItemId.h"
#include "board/level/Level.h"

namespace game {

REGISTER_COMPONENT(Biscuit, Item);

// What special items do to a cell reaches the biscuit anyway.
void Biscuit::OnBroadcastPop(const ItemData& itemData, const PopSource& popSource)
{
    if (ItemId::IsMatchItem(itemData.Id))
        _level.PopFirstAvailable(itemData.gridIndex, popSource);
}

} // namespace game
