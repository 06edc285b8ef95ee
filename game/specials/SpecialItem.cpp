#include "specials/SpecialItem.h"

#include "board/transactions/PopTransaction.h"
#include "board/transactions/TransactionManager.h"

namespace game {

REGISTER_COMPONENT(SpecialItem, Item);

Transaction* SpecialItem::CreatePopTransaction(const ItemData& itemData, const PopSource& popSource)
{
    return &_tm.CreateTransaction<PopTransaction>().SetData(itemData, popSource);
}

} // namespace game
