#pragma once

#include "engine/container/Inject.h"
#include "engine/scene/Handle.h"
#include "engine/tasks/Task.h"
#include "meta/map/episodes/TileIndex.h"

#include <vector>

namespace game {

using namespace engine;

class AssetBundleManager;
class MapData;
class MapManager;
class SessionPersistence;
class Tile;
class TileView;

// The views above tiles: prices of those for sale, and timers of running live events.
class MapTileViewManager {
public:
    // Call this when the map's tiles are made.
    void Initialize();

    // Does nothing if the tile has a view already or needs none.
    enum class Enter { WithAnimation, AtOnce };
    Task<> SetTileView(TileIndex cell, Enter enter = Enter::WithAnimation);
    enum class Exit { WithAnimation, AtOnce };
    Task<> RemoveTileView(TileIndex cell, Exit exit = Exit::WithAnimation);

    // Null where there is none.
    TileView* GetTileView(const TileIndex& cell) const;
    std::vector<TileView*> TileViews() const;

private:
    std::string GetTemplateName(const Tile& tile) const;

    AssetBundleManager& _assetBundleManager = inject;
    Container& _container = inject;
    MapData& _mapData = inject;
    MapManager& _mapManager = inject;
    SessionPersistence& _sessionPersistence = inject;

    std::vector<Handle<TileView>> _views;
};

} // namespace game
