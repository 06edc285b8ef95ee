#pragma once

#include "board/items/ItemData.h"
#include "board/transactions/PopSource.h"
#include "engine/Inject.h"

#include <optional>
#include <vector>

namespace game {

class Level;
class MeritocracyData;
class SpreadingItemController;

// Pops what one explosion reaches. However often it comes by a cell, it hits no item twice and digs only one
// layer deep, except through special items, which pop on their own account. It carries jam along, and match
// items that it pops earn money.
class Blast {
public:
    // The kind of item that explodes. The blast of its last use is forgotten.
    void Begin(int itemId);
    // A part of another blast leaves alone what that one has hit so far.
    void ContinueFrom(const Blast& other);

    // Answers in which state the first item was hit, or nothing where none was. With a place, an item is hit
    // only if it lies there now, whichever its cell is.
    std::optional<ItemState> Pop(const GridIndex& cell, const PopSource& popSource,
                                 std::optional<Vec2> place = {});

private:
    bool CanPop(const ItemData& itemData) const;
    void OnPopped(const ItemData& itemData);

    Level& _level = inject;
    MeritocracyData& _meritocracyData = inject;
    SpreadingItemController& _spreadingItemController = inject;

    int _itemId = 0;
    std::vector<int> _items;
    std::vector<GridIndex> _cells;
};

} // namespace game
