#include "testing/TestItem.h"

#include "board/data/ItemId.h"
#include "board/transactions/InPlacePopCollectTransaction.h"
#include "board/transactions/TransactionManager.h"

namespace game {

REGISTER_COMPONENT(TestItem, Item);

ItemFeatures TestItem::Features() const
{
    if (ItemId::IsMatchItem(Id()))
        return ItemFeatures::MatchItem;
    switch (Id()) {
    case ItemId::Box1:
        return ItemFeatures::Box;
    case ItemId::Bush:
        return ItemFeatures::Bush;
    case ItemId::Gnome:
        return ItemFeatures::Gnome;
    case ItemId::Jam:
        return ItemFeatures::Jam;
    case ItemId::Mushroom:
        return ItemFeatures::Mushroom;
    default:
        return ItemFeatures::SpecialItem;
    }
}

Transaction* TestItem::CreatePopTransaction(const ItemData& itemData, const PopSource& popSource)
{
    return &_tm.CreateTransaction<PopTransaction>().SetData(itemData, popSource);
}

Transaction* TestItem::CreatePopCollectTransaction(const ItemData& itemData, const PopSource& popSource,
                                                   const Vec3&)
{
    return &_tm.CreateTransaction<InPlacePopCollectTransaction>().SetData(itemData, popSource);
}

} // namespace game
