#pragma once

#include "specials/discoball/DiscoballPopTransaction.h"

namespace game {

class EnhancedManager;
class ItemSpawnerSystem;
class SpecialItem;

// A discoball turns what it strikes into special items, which then pop one after the other, from the middle
// outwards.
class DiscoballComboPopTransaction : public DiscoballPopTransaction {
public:
    // The special item with which it is combined.
    void SetPartner(int itemId) { _partner = itemId; }

protected:
    void OnReached(const GridIndex& cell) override;
    Task<> PopAll(ItemColor color) override;

private:
    int GetNextItem() const;
    void Add(Item& item);

    EnhancedManager& _enhancedManager = inject;
    ItemSpawnerSystem& _itemSpawnerSystem = inject;

    int _partner = 0;
};

} // namespace game
