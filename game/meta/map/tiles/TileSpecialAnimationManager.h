#pragma once

#include "engine/container/Inject.h"
#include "engine/tasks/Task.h"

#include <vector>

namespace game {

using namespace engine;

class DeferCallService;
class MapData;
class MapManager;
class Tile;

// Now and then lets one of the buildings do something special, each in its turn.
class TileSpecialAnimationManager {
public:
    // Collects the buildings that have special animations. Call this when the city is loaded and after each
    // new building.
    void Reset();
    void Disable();

private:
    Task<> PlaySpecialAnimation();

    DeferCallService& _deferCallService = inject;
    MapData& _mapData = inject;
    MapManager& _mapManager = inject;

    std::vector<Tile*> _tiles;
    std::size_t _next = 0;
    int _call = -1;
};

} // namespace game
