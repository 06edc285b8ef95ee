#pragma once

#include "engine/container/Hooks.h"
#include "engine/container/Inject.h"

namespace game {

using namespace engine;

class MapData;
class MapManager;
struct BuildData;

// The developers' key on the map: F7 builds all tiles but one, and pressed again the last one. It does
// nothing in builds for players.
class MapDeveloperKeys : public Tickable {
public:
    void Tick() override;

private:
    BuildData& _buildData = inject;
    MapData& _mapData = inject;
    MapManager& _mapManager = inject;
};

} // namespace game
