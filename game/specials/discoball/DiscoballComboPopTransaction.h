#pragma once

#include "specials/discoball/DiscoballPopTransaction.h"

namespace game {

class EnhancedManager;
class ItemSpawnerSystem;

// A discoball turns what it strikes into special items, which then pop one after the other, from the middle
// outwards.
class DiscoballComboPopTransaction : public DiscoballPopTransaction {
public:
    // The special item with which it is combined.
    void SetPartner(int itemId) { _partner = itemId; }

    Task<> Start() override;
    void Reset() override;

protected:
    void OnReached(const GridIndex& cell) override;
    Task<> PopAll(ItemColor color) override;
    bool HasBlueLightning() const override;
    bool HasToLand(const ItemData& itemData) const override { return itemData.State == ItemState::Dropping; }
    // Does nothing: PopAll puts a special item into this cell, which explodes there.
    void HitOwnCell() override {}

private:
    // Rockets fly in columns and rows by turns.
    int GetNextItem() const;
    void Add(const ItemData& created);

    EnhancedManager& _enhancedManager = inject;
    ItemSpawnerSystem& _itemSpawnerSystem = inject;

    int _partner = 0;
    // In the order in which they were made.
    std::vector<ItemHandle> _created;
};

} // namespace game
