#pragma once

#include "board/data/ItemKind.h"
#include "board/items/IMultiGrid.h"
#include "board/items/Item.h"

namespace game {

// An item that covers a rectangle of cells, from its main cell to the right and down.
class RectangleMultiGridItem : public Item, public IMultiGrid {
public:
    void SetProxyGrids(const GridIndex& mainGridIndex, const LevelParseData& level) override;
    void SpawnProxies(const LevelPlacementData& placement, LevelData& levelData) override;
    // Puts the picture into the middle of the rectangle.
    void SetVisual() override;

    const GridIndex& MainGridIndex() const override { return _mainGridIndex; }
    const std::vector<GridIndex>& ProxyGridIndices() const override { return _proxyGridIndices; }
    int Width() const override { return ItemKind::Of(Id()).Width; }
    int Height() const override { return ItemKind::Of(Id()).Height; }

    bool ShouldReturnHitPositionToHammer() const override { return true; }
    Vec3 GetHitPosition(int flightId = 0) const override;

protected:
    GridIndex _mainGridIndex = GridIndex::Null;
    std::vector<GridIndex> _proxyGridIndices;
};

} // namespace game
