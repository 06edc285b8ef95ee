#pragma once

#include "board/items/IBoardHiderItem.h"
#include "board/items/ISpreadingItem.h"
#include "board/items/RectangleMultiGridItem.h"
#include "obstacles/tileable/ITileableItem.h"

#include <array>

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
    int GetHelibombComboHitCount(int) const override { return 1; }
};

// Grows where it can.
class TestSpreadingItem : public TestItemOf<Item>, public ISpreadingItem {
public:
    Transaction* CreateCreationTransaction(const GridIndex&) override { return nullptr; }
    int HelibombSpreadValue() const override { return 10; }
};

// Hides its cell, and tells the ItemHiderManager when it pops.
class TestHiderItem : public TestItemOf<Item>, public IBoardHiderItem {
public:
    void OnPopped(int poppedInstanceId) override;
    bool CanHelibombTarget() const override { return HasOpenSide; }

    bool HasOpenSide = true;

private:
    ItemHiderManager& _itemHiderManager = inject;
};

// Has three layers, and keeps the tiles that it was told to show.
class TestTileableItem : public TestItemOf<Item>, public ITileableItem {
public:
    struct Tile {
        TileableSides Sides;
        TileableCorners Corners;
    };

    int MaxHealth() const override { return 3; }
    int TileableLayerCount() const override { return MaxHealth(); }
    bool IsTileable(int layer, const Item& other) const override
    {
        return other.Id() == Id() && other.CurrentHealth() > layer;
    }
    void ShowTile(int layer, TileableSides sides, TileableCorners corners) override
    {
        Tiles.at(static_cast<std::size_t>(layer)) = {sides, corners};
    }

    std::array<Tile, 3> Tiles{};
};

} // namespace game
