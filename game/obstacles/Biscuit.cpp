#include "obstacles/Biscuit.h"

#include "board/data/ItemId.h"
#include "board/level/Level.h"

namespace game {

REGISTER_COMPONENT(Biscuit, Item);

// Special items hit the biscuit anyway, so only pieces break it by their pop.
void Biscuit::OnBroadcastPop(const ItemData& itemData, const PopSource& popSource)
{
    if (ItemId::IsMatchItem(itemData.Id))
        _level.PopFirstAvailable(itemData.gridIndex, popSource);
}

} // namespace game
