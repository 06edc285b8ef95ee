#pragma once

#include "engine/container/Hooks.h"
#include "engine/container/Inject.h"

namespace game {

using namespace engine;

class MapData;
class MapManager;
struct BuildData;

// F7 on the map: all tiles but one are built at once, and the last one when it is pressed again. Builds for
// players don't have it.
class MapDeveloperKeys : public Tickable {
public:
    void Tick() override;

private:
    BuildData& _buildData = inject;
    MapData& _mapData = inject;
    MapManager& _mapManager = inject;
};

} // namespace game
