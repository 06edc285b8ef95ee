/*
 * Builds the city when its scene opens and carries each purchase from the tap to the standing
 * building. Initialize fills _map and _tiles, on which the other methods rely. A tap on a tile
 * that isn't built goes from OnTileClicked to TryUnlockTile, which refuses it or launches
 * UnlockTile. That task records the purchase before it first waits, and the animations follow the
 * record. Tiles revealed by it stay closed to purchases through AnimationLocked until RevealTile
 * has brought them into view.
 */
#include "meta/map/MapManager.h"

#include "app/Signals.h"
#include "app/bundles/AssetBundleManager.h"
#include "economy/PlayerInventoryModel.h"
#include "engine/Frame.h"
#include "engine/Log.h"
#include "engine/container/SignalBus.h"
#include "engine/scene/Object.h"
#include "engine/scene/Template.h"
#include "engine/scene/Transform.h"
#include "meta/map/EpisodeCompleteAttention.h"
#include "meta/map/FinishedEpisodeContentAttention.h"
#include "meta/map/HQUnlockAttention.h"
#include "meta/map/MapBackground.h"
#include "meta/map/MapCameraController.h"
#include "meta/map/MapInputSystem.h"
#include "meta/map/MapProgressWidget.h"
#include "meta/map/TileUnlockRewards.h"
#include "meta/map/episodes/EpisodeContentManager.h"
#include "meta/map/episodes/EpisodeLoader.h"
#include "meta/map/episodes/EpisodeProgress.h"
#include "meta/map/episodes/MapData.h"
#include "meta/map/tiles/LockTileVisual.h"
#include "meta/map/tiles/LockedTileView.h"
#include "meta/map/tiles/LockedTileViewIdleAnimationManager.h"
#include "meta/map/tiles/MapTileViewManager.h"
#include "meta/map/tiles/Tile.h"
#include "meta/map/tiles/TilePositionService.h"
#include "meta/map/tiles/TileSpecialAnimationManager.h"
#include "meta/map/tiles/TileTemplates.h"
#include "meta/map/tiles/TileVisual.h"
#include "meta/map/tour/CityTourManager.h"
#include "meta/screens/MetaScreen.h"
#include "meta/screens/MetaTutorialLockedTileReminder.h"
#include "ui/attention/AttentionManager.h"
#include "ui/popups/PopupManager.h"

#include <algorithm>

namespace game {

Task<bool> MapManager::Initialize()
{
    // On failure nothing has been built: _map stays as it was, and the touches aren't switched on.
    if (!co_await _episodeLoader.Load())
        co_return false;

    _map = &Object::Make(_container, "Map").transform();
    _mapCamera.Initialize(Get(_mapData.Id()).Make<MapBackground>(_container, _map).Size());
    std::vector<Task<>> tiles;
    for (const TileData& data : _mapData.Tiles())
        tiles.push_back(MakeTile(&data));
    // MakeTile is no coroutine, so by now each tile stands in _tiles with its parts. What is left
    // to wait for is the task of its Init.
    for (const Task<>& tile : tiles)
        co_await tile;

    const bool isNew = !_mapData.IsUnlocked(_mapData.HQ().tileIndex);
    _mapCamera.FocusCameraToHQ(isNew ? CameraFocusLevel::Max : CameraFocusLevel::Default, 0s).Complete();
    _tileViews.Initialize();
    // Touches come after the tiles and their views, since FindTileAt searches both.
    _mapInput.Initialize();
    _metaScreen.Progress().Initialize();
    _cityTour.Initialize();
    _tileSpecialAnimationManager.Reset();
    _lockedTileViewIdleAnimationManager.Set();
    if (_episodeContent.IsFirstEpisode(_mapData.Id()))
        _lockedTileReminder.Set();
    co_return true;
}

const Template& MapManager::Get(std::string_view key) const
{
    const auto* const found = _assetBundleManager.LoadAsset<Template>(key);
    return found != nullptr ? *found : throw std::runtime_error("The map can't be built.");
}

Task<> MapManager::MakeTile(const TileData* data)
{
    const TileTemplates templates = GetTemplates(*data);
    auto& tile = Get(templates.Kind).Make<Tile>(_container, _map);
    _tiles.push_back(&tile);
    tile.transform().SetPosition(_tilePositions.GetTilePosition(data->tileIndex));

    Tile::Parts parts{.Data = data,
                      .Building = &Get(templates.Building).Make<TileVisual>(_container, &tile.transform())};
    // The headquarters gets no plot, even in a new city where it is still to be unlocked. Any
    // other tile that isn't built gets one, also while it is hidden.
    if (!data->IsHQ() && !_mapData.IsUnlocked(data->tileIndex))
        parts.Plot = &MakePlot(*data, templates, tile.transform());
    return tile.Init(parts);
}

TileTemplates MapManager::GetTemplates(const TileData& data) const
{
    return {_mapData.Episode(), data,
            [this](std::string_view key) { return _assetBundleManager.ContainsKey(key); }};
}

LockTileVisual& MapManager::MakePlot(const TileData& data, const TileTemplates& templates, Transform& tile)
{
    auto& plot = Get(templates.Plot).Make<LockTileVisual>(_container, &tile);
    // An empty key means that there is no emblem, and the plot then gets null.
    plot.Init(data, _mapData.GetTileStatus(data.tileIndex),
              templates.Emblem.empty() ? nullptr : _assetBundleManager.LoadAsset<Sprite>(templates.Emblem));
    return plot;
}

void MapManager::PrepareTilesToCelebrationAnimation()
{
    for (Tile* const tile : _tiles) {
        const TileData& data = tile->Data();
        if (data.IsHQ())
            continue;
        // A tile that was already built when the map opened got no plot in MakeTile, so each gets
        // a new one here.
        tile->PrepareTileToCelebrationAnimation(MakePlot(data, GetTemplates(data), tile->transform()));
        Launch(_tileViews.RemoveTileView(data.tileIndex, MapTileViewManager::Exit::AtOnce));
    }
}

void MapManager::DebugUnlockTiles(int tileSkipCount)
{
    _episodeProgress.DebugUnlockTiles(tileSkipCount,
                                      [this](const TileIndex& cell) { GetTile(cell).OnUnlockRecorded(); });
    _bus.Fire(RestartGameSignal{});
}

void MapManager::Unload()
{
    _episodeContent.UnloadEpisode();
}

void MapManager::AddOpeningAttention()
{
    if (!_mapData.IsUnlocked(_mapData.HQ().tileIndex))
        _attentionManager.Add<HQUnlockAttention>();
    else
        _attentionManager.Add<FinishedEpisodeContentAttention>();
}

Tile& MapManager::GetTile(const TileIndex& cell) const
{
    // The first star reads the iterator, the second the pointer in _tiles. There is no answer for
    // an unknown cell, so it must come from the map's data.
    return **std::ranges::find(_tiles, cell, &Tile::Cell);
}

Tile* MapManager::FindTileAt(Vec2 point) const
{
    for (const TileView* const view : _tileViews.TileViews())
        if (view->IsHit(point))
            return &GetTile(view->Data().tileIndex);
    // Among tiles that overlap at the point the highest SortValue wins: of 3, 7 and 5 it is 7. On
    // a tie the earlier tile stays.
    Tile* front = nullptr;
    for (Tile* const tile : _tiles)
        if (tile->IsHit(point) && (front == nullptr || tile->Cell().SortValue() > front->Cell().SortValue()))
            front = tile;
    return front;
}

void MapManager::OnTileClicked(TileIndex cell)
{
    if (HighlightedTile && cell != *HighlightedTile)
        return;
    Log::I("Tile " + cell.ToString() + " Clicked");
    Tile& tile = GetTile(cell);
    if (_mapData.IsUnlocked(cell)) {
        tile.OnClicked();
    } else if (!TryUnlockTile(cell)) {
        // Reached for want of money, but also while the tile is still coming into view. It may
        // have no price yet then, hence the check for null.
        tile.PlayPunchAnimation(Tile::Punched::Plot);
        if (TileView* const price = _tileViews.GetTileView(cell))
            price->PlayWrongAnimation();
    }
}

bool MapManager::TryUnlockTile(const TileIndex& cell)
{
    if (GetTile(cell).AnimationLocked)
        return false;
    if (!_inventory.CanOpenTile(_mapData[cell]->Cost)) {
        _popupManager.Show("not_enough_money");
        return false;
    }
    Launch(UnlockTile(cell));
    return true;
}

// The cell is passed by value because the coroutine lives on after TryUnlockTile, whose reference
// may be gone by then.
Task<> MapManager::UnlockTile(TileIndex cell)
{
    Tile& tile = GetTile(cell);
    // The price stays on the screen until RemoveTileView below, so it stops listening before the
    // purchase changes anything. The cast gives null for a missing view or one of another kind.
    if (auto* const price = dynamic_cast<LockedTileView*>(_tileViews.GetTileView(cell)))
        price->UnsubscribeVisualUpdateSignal();
    Launch(_mapCamera.FocusCameraToUnlockedTile(cell));
    const EpisodeProgress::Unlock unlock =
        _episodeProgress.UnlockTile(cell, [&tile] { tile.OnUnlockRecorded(); });
    // From the record on these tiles could be bought, though they aren't seen yet. The flag must
    // be set before the first wait, or a tap could slip in.
    for (const TileIndex& revealed : unlock.Revealed)
        GetTile(revealed).AnimationLocked = true;
    _tileSpecialAnimationManager.Reset();
    _lockedTileViewIdleAnimationManager.Reset();
    _lockedTileReminder.Reset();
    EpisodeCompleteAttention* end = nullptr;
    if (unlock.IsEpisodeCompleted) {
        end = &_attentionManager.RequestAttention<EpisodeCompleteAttention>();
        // Started before the animations, while its CityStands is completed at the very end, after
        // the building, the neighbours and the rewards.
        _attentionManager.AddAndStart(*end);
    }
    const Task<> gains = tile.Data().IsHQ() ? Task<>() : _unlockRewards.HandOver(&tile, unlock.Tier);

    tile.PreUnlock();
    co_await _tileViews.RemoveTileView(cell);
    co_await tile.Unlock();
    std::vector<Task<>> reveals;
    // Each tile waits a little longer than the one before: three of them wait 0, 100 and 200 ms.
    for (std::size_t i = 0; i < unlock.Revealed.size(); ++i)
        reveals.push_back(RevealTile(unlock.Revealed[i], 100ms * i));
    for (const Task<>& reveal : reveals)
        co_await reveal;
    co_await gains;
    if (end != nullptr)
        end->CityStands.Complete();
}

Task<> MapManager::RevealTile(TileIndex cell, Seconds delay)
{
    co_await Delay(delay);
    Tile& tile = GetTile(cell);
    co_await tile.Lock();
    co_await _tileViews.SetTileView(cell, MapTileViewManager::Enter::AtOnce);
    // Cleared as soon as the price is in place, so the player needn't wait for its entrance to buy
    // the tile.
    tile.AnimationLocked = false;
    if (TileView* const price = _tileViews.GetTileView(cell))
        co_await price->PlayEnterAnimation();
}

} // namespace game
