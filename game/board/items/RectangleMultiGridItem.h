#pragma once

#include "board/items/IMultiGrid.h"
#include "board/items/Item.h"

namespace game {

// An item that covers a rectangle of cells, from its main cell to the right and down.
class RectangleMultiGridItem : public Item, public IMultiGrid {
public:
    void SetProxyGrids(const GridIndex& mainGridIndex, const LevelParseData& level) override;
    void SpawnProxies(const LevelPlacementData& placement, LevelData& levelData) override;
    // Into the middle of the rectangle.
    void SetVisual() override;

    const GridIndex& MainGridIndex() const override { return _mainGridIndex; }
    const std::vector<GridIndex>& ProxyGridIndices() const override { return _proxyGridIndices; }
    int Width() const override { return _width; }
    int Height() const override { return _height; }

    bool ShouldReturnHitPositionToHammer() const override { return true; }
    Vec3 GetHitPosition(int transactionId = -1) const override;

protected:
    int _width = field("width", 1);
    int _height = field("height", 1);
    GridIndex _mainGridIndex = GridIndex::Null;
    std::vector<GridIndex> _proxyGridIndices;
};

} // namespace game
