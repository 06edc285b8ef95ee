/*
 * Shows a surface for each layer that the health still covers, and lets a layer join only
 * neighbours that have it, too.
 */
#include "obstacles/TileableObstacle.h"

#include "engine/scene/Object.h"
#include "obstacles/tileable/TileableItemVisual.h"

namespace game {

void TileableObstacle::OnSpawn(SpawnSource spawnSource)
{
    Obstacle::OnSpawn(spawnSource);
    ShowSurfaces();
}

void TileableObstacle::OnHit(const GridIndex& hitGridIndex, const PopSource& popSource)
{
    // The base class lowers the health first, as the surfaces depend on it.
    Obstacle::OnHit(hitGridIndex, popSource);
    ShowSurfaces();
}

void TileableObstacle::ShowSurfaces() const
{
    // With health 2 and three surfaces, layers 0 and 1 show and layer 2 is hidden.
    for (int layer = 0; layer < TileableLayerCount(); ++layer)
        _surfaces[static_cast<std::size_t>(layer)]->object().SetActive(layer < CurrentHealth());
}

bool TileableObstacle::IsTileable(int layer, const Item& other) const
{
    return other.Id() == Id() && other.CurrentHealth() > layer;
}

void TileableObstacle::ShowTile(int layer, TileableSides sides, TileableCorners corners)
{
    _surfaces[static_cast<std::size_t>(layer)]->Show(sides, corners);
}

} // namespace game
