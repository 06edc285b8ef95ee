/*
 * Lets one item fill a rectangle of cells by placing proxy records in all but its main cell.
 * SetProxyGrids must run before SpawnProxies, which walks the list it makes.
 */
#include "board/items/RectangleMultiGridItem.h"

#include "board/data/ItemId.h"
#include "board/data/LevelData.h"
#include "board/data/LevelPlacementData.h"
#include "board/items/VisualRoot.h"

namespace game {

void RectangleMultiGridItem::SetProxyGrids(const GridIndex& mainGridIndex, const LevelParseData&)
{
    _mainGridIndex = mainGridIndex;
    _proxyGridIndices.clear();
    // For two by two cells at (1,1) this lists (1,2), (2,1) and (2,2).
    for (int x = 0; x < Width(); ++x)
        for (int y = 0; y < Height(); ++y)
            if (x != 0 || y != 0)
                _proxyGridIndices.push_back(mainGridIndex.Right(x).Bottom(y));
}

void RectangleMultiGridItem::SpawnProxies(const LevelPlacementData& placement, LevelData& levelData)
{
    ItemData proxy = ItemData::Of(*this);
    // Only the kind and colour change; the proxy keeps the Index and item pointer, so it compares
    // equal to the main cell's record.
    proxy.Id = ItemId::MultiGridProxyItem;
    proxy.Color = ItemColor::None;
    for (const GridIndex& cell : _proxyGridIndices) {
        proxy.Pos = placement.GetGridIndexPosition(cell);
        levelData.SetItem(cell, proxy);
    }
}

void RectangleMultiGridItem::SetVisual()
{
    visualRoot().SetRestPosition(Vec3(Width() - 1, 1 - Height(), 0) * 0.5f);
}

Vec3 RectangleMultiGridItem::GetHitPosition(int) const
{
    return visualRoot().transform().Position();
}

} // namespace game
