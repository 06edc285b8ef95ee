#pragma once

#include "engine/Types.h"
#include "engine/container/Hooks.h"
#include "engine/container/Inject.h"
#include "engine/tasks/Task.h"
#include "meta/map/episodes/TileIndex.h"

#include <optional>
#include <vector>

namespace game {

using namespace engine;

class AssetBundleManager;
class AttentionManager;
class CityTourManager;
class EpisodeContentManager;
class EpisodeLoader;
class EpisodeProgress;
class LockTileVisual;
class LockedTileViewIdleAnimationManager;
class MapCameraController;
class MapData;
class MapInputSystem;
class MapTileViewManager;
class MetaScreen;
class MetaTutorialLockedTileReminder;
class PlayerInventoryModel;
class PopupManager;
class Tile;
class TilePositionService;
class TileSpecialAnimationManager;
class TileUnlockRewards;
struct TileData;
struct TileTemplates;

// The city on the map: builds what is seen of it, and lets the player buy tiles. What is bought is stored at
// once (see EpisodeProgress), what is seen follows.
class MapManager {
public:
    // Loads the player's city and shows it. False where its content can't be had.
    Task<bool> Initialize();
    void Unload();
    // Queues what the player sees first on the map: the headquarters of a new city, or, after the last city,
    // that more will come.
    void AddOpeningAttention();

    const std::vector<Tile*>& Tiles() const { return _tiles; }
    // The cell must have a tile.
    Tile& GetTile(const TileIndex& cell) const;
    // The tile at a point of the world: the one whose price or timer is there, or else the one in front. Null
    // if there is none, or only a hidden one.
    Tile* FindTileAt(Vec2 point) const;

    void OnTileClicked(TileIndex cell);
    // Set by lessons: touches on all other tiles then do nothing.
    std::optional<TileIndex> HighlightedTile;

    // False where the player can't pay it, or it is still coming into view.
    bool TryUnlockTile(const TileIndex& cell);

    // Clears the finished city but for its headquarters, for the farewell in which all goes up once more.
    void PrepareTilesToCelebrationAnimation();

    // For developers: builds all tiles but the first `tileSkipCount` that aren't built yet, for no money, and
    // loads the game anew.
    void DebugUnlockTiles(int tileSkipCount);

private:
    // A template of the loaded episode. Throws if it is missing.
    const Template& Get(std::string_view key) const;
    Task<> MakeTile(const TileData* data);
    LockTileVisual& MakePlot(const TileData& data, const TileTemplates& templates, Transform& tile);
    TileTemplates GetTemplates(const TileData& data) const;
    Task<> UnlockTile(TileIndex cell);
    Task<> RevealTile(TileIndex cell, Seconds delay);

    AssetBundleManager& _assetBundleManager = inject;
    AttentionManager& _attentionManager = inject;
    CityTourManager& _cityTour = inject;
    Container& _container = inject;
    EpisodeContentManager& _episodeContent = inject;
    EpisodeLoader& _episodeLoader = inject;
    EpisodeProgress& _episodeProgress = inject;
    LockedTileViewIdleAnimationManager& _lockedTileViewIdleAnimationManager = inject;
    MapCameraController& _mapCamera = inject;
    MapData& _mapData = inject;
    MapInputSystem& _mapInput = inject;
    MapTileViewManager& _tileViews = inject;
    MetaScreen& _metaScreen = inject;
    MetaTutorialLockedTileReminder& _lockedTileReminder = inject;
    PlayerInventoryModel& _inventory = inject;
    PopupManager& _popupManager = inject;
    SignalBus& _bus = inject;
    TilePositionService& _tilePositions = inject;
    TileSpecialAnimationManager& _tileSpecialAnimationManager = inject;
    TileUnlockRewards& _unlockRewards = inject;

    Transform* _map = nullptr;
    // Column by column.
    std::vector<Tile*> _tiles;
};

} // namespace game
