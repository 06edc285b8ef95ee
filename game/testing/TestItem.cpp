/*
 * Gives board items a plain behaviour without any look: one template, laid over the one-cell and
 * the multi-cell base, answers from the item's id which features it has and how good a helibomb
 * target it is. Its two pop methods only create and fill a transaction, which the caller receives.
 * The hider also reports its cell when popped.
 */
#include "testing/TestItem.h"

#include "board/data/ItemKind.h"
#include "board/sorting/VisualParent.h"
#include "board/transactions/InPlacePopTransaction.h"
#include "board/transactions/TransactionManager.h"
#include "mechanics/ItemHiderManager.h"

namespace game {

REGISTER_COMPONENT(TestItem, Item);
REGISTER_COMPONENT(TestWideItem, Item);
REGISTER_COMPONENT(TestSpreadingItem, Item);
REGISTER_COMPONENT(TestHiderItem, Item);
REGISTER_COMPONENT(TestTileableItem, Item);

template <class Base> ItemFeatures TestItemOf<Base>::Features() const
{
    return ItemId::IsSpecialItemOrCombo(this->Id()) ? ItemFeatures::SpecialItem
                                                    : ItemKind::Of(this->Id()).Features;
}

template <class Base>
Transaction* TestItemOf<Base>::CreatePopTransaction(const ItemData& itemData, const PopSource& popSource)
{
    // _tm belongs to a base that depends on the template parameter, so it is found only through
    // this->.
    return &this->_tm.template CreateTransaction<PopTransaction>().SetData(itemData, popSource);
}

template <class Base>
Transaction* TestItemOf<Base>::CreatePopCollectTransaction(const ItemData& itemData,
                                                           const PopSource& popSource, const Vec3&)
{
    return &this->_tm.template CreateTransaction<InPlacePopTransaction>().SetData(itemData, popSource,
                                                                                  GoalCount::One);
}

void TestHiderItem::OnPopped(int poppedInstanceId)
{
    TestItemOf<Item>::OnPopped(poppedInstanceId);
    _itemHiderManager.HiderItemPopped(visualParent().Cell());
}

template <class Base> float TestItemOf<Base>::GetHelibombValue(int) const
{
    if (this->Id() == ItemId::Mushroom)
        return -100;
    // The mushroom was handled above, so its -100 holds whichever family its id belongs to.
    return ItemId::IsMatchItem(this->Id()) ? 0 : ItemId::IsSpecialItem(this->Id()) ? -80 : 100;
}

// The methods are defined here and not in the header, so a further base needs its own
// instantiation.
template class TestItemOf<Item>;
template class TestItemOf<RectangleMultiGridItem>;

} // namespace game
