#pragma once

#include "board/items/ItemData.h"
#include "board/transactions/PopSource.h"
#include "engine/container/Inject.h"

#include <optional>
#include <vector>

namespace game {

class Level;
class MeritocracyData;
class SpreadingItemController;

// Pops what one explosion reaches. However often it comes by a cell, it hits an item only once, or once in
// each cell that the item covers, and digs only one layer deep, except through special items. It carries the
// spreading item along, and match items that it pops earn money.
class Blast {
public:
    // Starts a new explosion of this kind of item and forgets what the last one has hit.
    void Begin(int itemId);
    // Starts a part of another explosion, which skips what that one has hit so far.
    void ContinueFrom(const Blast& other);

    // Hits the cell. Returns the state in which the first item was hit, or nothing where none was. With a
    // place in the world, only hits items that are at most half a cell away from it.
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
    // Cells that the blast has reached before. It tries to bring the spreading item into each cell only once,
    // so what it uncovers there later stays free of it.
    std::vector<GridIndex> _visited;
};

} // namespace game
