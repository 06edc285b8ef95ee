#pragma once

#include "board/data/GridIndex.h"

#include <vector>

namespace game {

class LevelData;
class LevelPlacementData;
struct LevelParseData;

// An item that covers several cells. It stands on its main cell; the records of the other cells refer to the
// same item.
class IMultiGrid {
public:
    // Called in this order when the item has been placed.
    virtual void SetProxyGrids(const GridIndex& mainGridIndex, const LevelParseData& level) = 0;
    virtual void SpawnProxies(const LevelPlacementData& placement, LevelData& levelData) = 0;
    virtual void SetVisual() = 0;

    virtual const GridIndex& MainGridIndex() const = 0;
    virtual const std::vector<GridIndex>& ProxyGridIndices() const = 0;
    virtual int Width() const = 0;
    virtual int Height() const = 0;

    // Whether the hammer strikes at GetHitPosition() instead of the touched cell.
    virtual bool ShouldReturnHitPositionToHammer() const = 0;
    // How many hits of one explosion the item can still take when `occupationCount` others are already on
    // their way to it.
    virtual int GetHelibombComboHitCount(int occupationCount) const = 0;

protected:
    ~IMultiGrid() = default;
};

} // namespace game
