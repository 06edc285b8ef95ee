#pragma once

#include "meta/map/tiles/Tile.h"

namespace game {

// The headquarters, a restaurant that flies from city to city.
class HQTile : public Tile {
public:
    void PlayLiftoffSFX();

protected:
    void PlayUnlockTileEffect() override;
};

} // namespace game
