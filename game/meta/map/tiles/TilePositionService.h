#pragma once

#include "engine/Types.h"
#include "engine/container/Inject.h"
#include "meta/map/episodes/MapData.h"

namespace game {

// World positions of the map's cells: a slanted grid around the headquarters, which stands at the origin. A
// tile is one unit wide.
class TilePositionService {
public:
    // The width of the street between two tiles.
    static constexpr float Offset = 0.3553f;
    // For a tile of width 1.
    static constexpr float Height = 0.60181504f;

    Vec3 GetTilePosition(const TileIndex& cell) const
    {
        const TileIndex& hq = _mapData.HQ().tileIndex;
        const auto x = static_cast<float>(cell.X - hq.X), y = static_cast<float>(cell.Y - hq.Y);
        return {(x - y) * 0.5f * (1 + Offset), (x + y) * Height * 0.5f * (1 + Offset), 0};
    }

private:
    const MapData& _mapData = inject;
};

} // namespace game
