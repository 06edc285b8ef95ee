#pragma once

#include "obstacles/Obstacle.h"
#include "obstacles/tileable/ITileableItem.h"

namespace game {

class TileableItemVisual;

// An obstacle that grows together with its like in the cells around it, each layer only with those that still
// have that layer.
class TileableObstacle : public Obstacle, public ITileableItem {
public:
    void OnSpawn(SpawnSource spawnSource) override;
    void OnHit(const GridIndex& hitGridIndex, const PopSource& popSource) override;

    int TileableLayerCount() const override { return static_cast<int>(_surfaces.size()); }
    bool IsTileable(int layer, const Item& other) const override;
    void ShowTile(int layer, TileableSides sides, TileableCorners corners) override;

private:
    void ShowSurfaces() const;

    // For each layer, from the bottom to the top. Upper layers may have none of their own.
    std::vector<TileableItemVisual*> _surfaces = field("surfaces");
};

} // namespace game
