/*
 * Fills the board's records from a parsed level and answers which layer of a cell is seen, blocks
 * a match or takes a pop. The three searches walk a column of layers from the top down and differ
 * in what stops them. Initialize has to run first, since it sets the size and the layers that they
 * and SetItem rely on.
 */
#include "board/data/LevelData.h"

#include "board/data/ItemId.h"
#include "board/data/LevelParseData.h"

namespace game {

void LevelData::Initialize(const LevelParseData& level)
{
    _width = level.Width;
    _height = level.Height;
    _bottomLayer = level.BottomLayer;
    // TopLayer() is computed from the number of layers, and SetItem ignores cells outside the
    // size, so both must be set before the records are written.
    _layers.assign(level.Ids.size(), {});
    _cells.clear();
    for (int x = 0; x < _width; ++x)
        for (int y = 0; y < _height; ++y) {
            _cells.emplace_back(x, y);
            _isWall[{x, y}] = level.MainId(x, y) == ItemId::Wall;
        }

    // A wall fills its cell on all layers here, except where a layer has a separator.
    for (int layer = BottomLayer(); layer <= TopLayer(); ++layer)
        for (const GridIndex& cell : _cells) {
            if (level.Ids[static_cast<std::size_t>(layer - _bottomLayer)][cell] == ItemId::SpawnSeparator)
                SetItem(cell.OnLayer(layer), ItemData::SpawnSeparator);
            else
                SetItem(cell.OnLayer(layer), _isWall[cell] ? ItemData::Wall : ItemData::Null);
        }
}

GridIndex LevelData::GetVisibleGridIndex(const GridIndex& cell) const
{
    for (int layer = TopLayer(); layer > BottomLayer(); --layer)
        if ((*this)[cell.OnLayer(layer)].IsItem())
            return cell.OnLayer(layer);
    return cell.OnLayer(BottomLayer());
}

GridIndex LevelData::GetMatchBlocker(const GridIndex& cell) const
{
    // The first item from the top that isn't popped decides alone: if it doesn't block, a blocker
    // beneath it isn't looked at.
    for (int layer = TopLayer(); layer > cell.Layer; --layer) {
        const ItemData& itemData = (*this)[cell.OnLayer(layer)];
        if (itemData.IsItem() && !itemData.IsPopped())
            return itemData.Has(ItemFeatures::MatchBlocking) ? cell.OnLayer(layer) : GridIndex::Null;
    }
    return GridIndex::Null;
}

GridIndex LevelData::GetFirstAvailableGridIndexToPop(const GridIndex& cell, const PopPredicate& filter) const
{
    for (int layer = TopLayer(); layer >= BottomLayer(); --layer) {
        const ItemData& itemData = (*this)[cell.OnLayer(layer)];
        if (itemData.IsPopped() && itemData.Has(ItemFeatures::PreventsPoppingBelowWhileIsPopping))
            return GridIndex::Null;
        if (!itemData.IsItem() || itemData.IsPopped() || itemData.State == ItemState::Swapping)
            continue;
        if (!filter || filter(itemData))
            return cell.OnLayer(layer);
        // A rejected item lets the search go on below it unless it blocks matches. Popped and
        // swapping items are passed over before the filter sees them.
        if (itemData.Has(ItemFeatures::MatchBlocking))
            return GridIndex::Null;
    }
    return GridIndex::Null;
}

} // namespace game
