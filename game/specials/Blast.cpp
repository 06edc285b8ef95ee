/*
 * Pops the items that one explosion reaches, cell by cell, and remembers what it has hit so that
 * overlapping parts don't hit it again. Begin starts with an empty memory, or ContinueFrom takes
 * over that of another blast; then Pop is called for the cells. The level asks CanPop, which reads
 * the records that OnPopped makes.
 */
#include "specials/Blast.h"

#include "board/data/ItemId.h"
#include "board/items/IMultiGrid.h"
#include "board/items/Item.h"
#include "board/level/Level.h"
#include "board/level/MeritocracyData.h"
#include "mechanics/SpreadingItemController.h"

#include <algorithm>

namespace game {

void Blast::Begin(int itemId)
{
    _itemId = itemId;
    _items.clear();
    _cells.clear();
    _visited.clear();
}

void Blast::ContinueFrom(const Blast& other)
{
    // Copies the records, so from here on the two blasts no longer learn of each other's hits.
    _itemId = other._itemId;
    _items = other._items;
    _cells = other._cells;
    _visited = other._visited;
}

std::optional<ItemState> Blast::Pop(const GridIndex& cell, const PopSource& popSource,
                                    std::optional<Vec2> place)
{
    // Spreading is tried once per cell and blast, even if Pop comes to the cell again or finds
    // nothing to pop there.
    if (_spreadingItemController.HasSpreadingItemInLevel() && std::ranges::count(_visited, cell) == 0) {
        _visited.push_back(cell);
        _spreadingItemController.TrySpreadFromTransaction(*popSource.transaction, cell);
    }
    std::optional<ItemState> state;
    const auto onPopped = [this, &state](const ItemData& itemData) {
        // The first item popped decides the result. It stays nullopt if there was none.
        if (!state)
            state = itemData.State;
        OnPopped(itemData);
    };
    const auto canPop = [this, &place](const ItemData& itemData) {
        // Half a cell to each side, limits included: a place at x = 3 accepts items from 2.5 to
        // 3.5.
        return CanPop(itemData) && (!place || (std::abs(itemData.Pos.x - place->x) <= 0.5f &&
                                               std::abs(itemData.Pos.y - place->y) <= 0.5f));
    };
    _level.PopBySpecialItem(cell, popSource, onPopped, canPop);
    return state;
}

bool Blast::CanPop(const ItemData& itemData) const
{
    if (!itemData.IsItem() || itemData.IsPopped() || itemData.State == ItemState::Swapping ||
        !itemData.IsBreakableBySpecialItem() ||
        std::ranges::count(_items, itemData.item->PoolInstanceId()) > 0)
        return false;
    // A recorded index in the same grid blocks items with a different index. If the index is
    // equal, it blocks only static items.
    return std::ranges::none_of(_cells, [&](const GridIndex& cell) {
        return cell.IsSameGrid(itemData.gridIndex) &&
               (cell != itemData.gridIndex || itemData.Has(ItemFeatures::Static));
    });
}

// Called for every item that the explosion reaches, even one that is immune.
void Blast::OnPopped(const ItemData& itemData)
{
    // Items on several cells aren't recorded by id, so the id check in CanPop doesn't stop another
    // hit by the same blast.
    if (dynamic_cast<const IMultiGrid*>(itemData.item) == nullptr)
        _items.push_back(itemData.item->PoolInstanceId());
    // Special items leave no cell behind and so don't block others.
    if (!ItemId::IsSpecialItemOrCombo(itemData.Id))
        _cells.push_back(itemData.gridIndex);
    if (ItemId::IsMatchItem(itemData.Id))
        _meritocracyData.SpecialItemPopMatchItemPoint(_itemId);
}

} // namespace game
