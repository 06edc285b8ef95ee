#pragma once

#include "board/items/IBoardHiderItem.h"
#include "board/items/ISpreadingItem.h"
#include "board/items/RectangleMultiGridItem.h"

namespace game {

class ItemHiderManager;

// Any kind of item, without a look: it follows the rules of its family and pops at once.
template <class Base> class TestItemOf : public Base {
public:
    ItemFeatures Features() const override;
    Transaction* CreatePopTransaction(const ItemData& itemData, const PopSource& popSource) override;
    Transaction* CreatePopCollectTransaction(const ItemData& itemData, const PopSource& popSource,
                                             const Vec3& collectPosition) override;
    float GetHelibombValue(int) const override;
};

class TestItem : public TestItemOf<Item> {};

// Two by two cells.
class TestWideItem : public TestItemOf<RectangleMultiGridItem> {
public:
    TestWideItem() { _width = _height = 2; }
    int GetHelibombComboHitCount(int) const override { return 1; }
};

// Grows where it can.
class TestSpreadingItem : public TestItemOf<Item>, public ISpreadingItem {
public:
    Transaction* CreateCreationTransaction(const GridIndex&) override { return nullptr; }
    int HelibombSpreadValue() const override { return 10; }
};

// Tells of its pop, as those do that hide the board.
class TestHiderItem : public TestItemOf<Item>, public IBoardHiderItem {
public:
    void OnPopped(int poppedInstanceId) override;
    bool CanHelibombTarget() const override { return HasOpenSide; }

    bool HasOpenSide = true;

private:
    ItemHiderManager& _itemHiderManager = inject;
};

} // namespace game
