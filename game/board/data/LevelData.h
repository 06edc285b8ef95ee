#pragma once

#include "board/data/Grid.h"
#include "board/items/ItemData.h"

#include <functional>
#include <vector>

namespace game {

struct LevelParseData;

// Which items a pop may hit.
using PopPredicate = std::function<bool(const ItemData&)>;

// The running board: a record for each cell and layer.
//     const ItemData& below = _levelData[cell.Bottom()];
//     if (below.Has(ItemFeatures::Swipeable)) ...
// A cell outside the board reads as a wall, and writing to it does nothing.
class LevelData {
public:
    // Sets the walls, separators and empty cells. The cells of items are empty until the items are placed.
    void Initialize(const LevelParseData& level);

    int Width() const { return _width; }
    int Height() const { return _height; }
    int BottomLayer() const { return _bottomLayer; }
    int TopLayer() const { return _bottomLayer + static_cast<int>(_layers.size()) - 1; }

    // The cells of the main layer, column by column from the top. Random choices go through them in this
    // order, so another order would change every game with a fixed seed.
    const std::vector<GridIndex>& Cells() const { return _cells; }

    bool IsInsideGridBounds(const GridIndex& cell) const
    {
        return cell.X >= 0 && cell.X < _width && cell.Y >= 0 && cell.Y < _height;
    }

    // A reference to the cell's record. Copy the record where the cell may change meanwhile.
    const ItemData& operator[](const GridIndex& cell) const
    {
        return IsInsideGridBounds(cell) ? At(cell) : ItemData::Wall;
    }
    // The stored record gets this cell as its gridIndex.
    void SetItem(GridIndex cell, const ItemData& itemData)
    {
        if (!IsInsideGridBounds(cell))
            return;
        At(cell) = itemData;
        At(cell).gridIndex = cell;
    }
    // Empties the cell. A wall cell, which items may fall through, becomes a wall again.
    void Clear(GridIndex cell) { SetItem(cell, GetEmptyRecord(cell)); }
    // To change a record in place. The cell has to be inside.
    ItemData& GetRef(const GridIndex& cell) { return At(cell); }

    // The highest layer of the cell that holds an item, or the lowest layer where none does.
    GridIndex GetVisibleGridIndex(const GridIndex& cell) const;
    // The item above the cell that keeps it from matching, swapping and popping; Null where there is none.
    GridIndex GetMatchBlocker(const GridIndex& cell) const;
    bool HasMatchBlocker(const GridIndex& cell) const { return !GetMatchBlocker(cell).IsNull(); }
    // The topmost item at this column and row, on whatever layer, that can be popped and that the filter
    // accepts. Null if there is none, or if a match blocker or an item that still pops shields it.
    GridIndex GetFirstAvailableGridIndexToPop(const GridIndex& cell, const PopPredicate& filter = {}) const;

private:
    const ItemData& At(const GridIndex& cell) const
    {
        return _layers[static_cast<std::size_t>(cell.Layer - _bottomLayer)][cell];
    }
    ItemData& At(const GridIndex& cell)
    {
        return _layers[static_cast<std::size_t>(cell.Layer - _bottomLayer)][cell];
    }

    const ItemData& GetEmptyRecord(const GridIndex& cell) const
    {
        return cell.Layer == GridIndex::MainLayer && _isWall[cell] ? ItemData::Wall : ItemData::Null;
    }

    int _width = 0;
    int _height = 0;
    std::vector<GridIndex> _cells;
    // From the bottom to the top.
    std::vector<Grid<ItemData>> _layers;
    int _bottomLayer = GridIndex::MainLayer;
    Grid<bool> _isWall;
};

} // namespace game
