#pragma once

#include "board/items/ItemColor.h"
#include "specials/SpecialItem.h"

namespace game {

class BoardItemInfo;

// Pops all match items of one colour: that of the item with which it is swapped, else the most frequent one,
// which its light shows while it waits. Combined with another special item, it turns the match items of a
// colour into more special items of that kind.
class Discoball : public SpecialItem {
public:
    std::vector<std::string_view> RequiredEffects() const override;
    Transaction* CreatePopTransaction(const ItemData& itemData, const PopSource& popSource) override;

    void OnSpawn(SpawnSource spawnSource) override;
    void OnSwipeStarted() override { Slide(); }
    void OnSwappedWith(const ItemData& other) override { _swappedColor = other.Color; }
    void OnDespawn() override;
    void ResetVisuals() override;

    // Makes the next pop that of the combination with this special item.
    void CombineWith(int specialItemId) { _partner = specialItemId; }

    // The colour of the item with which the discoball was swapped; None where it has to choose.
    ItemColor SwappedColor() const { return _swappedColor; }
    void ShowColor(ItemColor color);

private:
    void OnBoardSettled();

    BoardItemInfo& _boardItemInfo = inject;

    std::vector<SpriteRenderer*> _lights = field("lights");
    // In the order of the match items' ids, from ItemId::Red on.
    std::vector<Color> _tints = field("tints");

    ItemColor _swappedColor = ItemColor::None;
    int _partner = 0;
};

} // namespace game
