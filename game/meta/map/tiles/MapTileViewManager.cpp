/*
 * Creates, finds and removes the views that float above tiles, choosing the template by each
 * tile's status. Initialize walks the map once; later changes go through SetTileView and
 * RemoveTileView. The list holds handles, which become empty when a view is destroyed, so lookups
 * go through TileViews, which filters those out.
 */
#include "meta/map/tiles/MapTileViewManager.h"

#include "app/bundles/AssetBundleManager.h"
#include "app/persistence/SessionPersistence.h"
#include "engine/scene/Object.h"
#include "engine/scene/Template.h"
#include "meta/map/MapManager.h"
#include "meta/map/episodes/MapData.h"
#include "meta/map/tiles/Tile.h"
#include "meta/map/tiles/TileView.h"

#include <algorithm>

namespace game {

namespace {

// Prices come in once, not after every level.
constexpr std::string_view HaveEnteredKey = "locked_tile_view_initial_animation";
constexpr std::string_view LockedTileViewName = "locked_tile_view";

} // namespace

void MapTileViewManager::Initialize()
{
    // The flag is read before it is set below, so the first run in a session animates the prices
    // and later ones don't.
    const Enter enter = _sessionPersistence.GetBool(HaveEnteredKey) ? Enter::AtOnce : Enter::WithAnimation;
    for (Tile* const tile : _mapManager.Tiles()) {
        const TileStatus status = _mapData.GetTileStatus(tile->Cell());
        // Hidden tiles match neither branch and get no view.
        if (status == TileStatus::Locked)
            Launch(SetTileView(tile->Cell(), enter));
        else if (status == TileStatus::Unlocked)
            tile->ShowTileView();
    }
    _sessionPersistence.SetBool(HaveEnteredKey, true);
}

// An episode may have price tags of its own.
std::string MapTileViewManager::GetTemplateName(const Tile& tile) const
{
    switch (_mapData.GetTileStatus(tile.Cell())) {
    case TileStatus::Locked: {
        // For an episode with the id "ep01_ny" this looks for "ep01_ny_locked_tile_view", and
        // falls back to the common name if the bundles don't have it.
        const std::string own = _mapData.Id() + "_" + std::string(LockedTileViewName);
        return _assetBundleManager.ContainsKey(own) ? own : std::string(LockedTileViewName);
    }
    case TileStatus::Unlocked:
        return tile.TileViewAssetName();
    default:
        // An empty name tells SetTileView that the tile needs no view.
        return {};
    }
}

Task<> MapTileViewManager::SetTileView(TileIndex cell, Enter enter)
{
    const Tile& tile = _mapManager.GetTile(cell);
    const std::string name = GetTemplateName(tile);
    if (GetTileView(cell) != nullptr || name.empty())
        co_return;
    const auto* const source = _assetBundleManager.LoadAsset<Template>(name);
    if (source == nullptr)
        co_return;
    auto& view = source->Make<TileView>(_container, &tile.transform());
    // Listed before the animation is awaited, so that a second call for the same cell meanwhile
    // finds the view and makes no other.
    _views.emplace_back(view);
    view.Initialize(tile.Data());
    if (enter == Enter::WithAnimation)
        co_await view.PlayEnterAnimation();
}

Task<> MapTileViewManager::RemoveTileView(TileIndex cell, Exit exit)
{
    // A handle and not a plain pointer, because the view may be destroyed while its exit animation
    // is awaited. That is why it is tested again before DestroyNow.
    const Handle<TileView> view = GetTileView(cell);
    if (view && exit == Exit::WithAnimation)
        co_await view->PlayExitAnimation();
    if (view)
        view->object().DestroyNow();
}

TileView* MapTileViewManager::GetTileView(const TileIndex& cell) const
{
    const std::vector<TileView*> views = TileViews();
    const auto found =
        std::ranges::find(views, cell, [](const TileView* view) { return view->Data().tileIndex; });
    return found != views.end() ? *found : nullptr;
}

std::vector<TileView*> MapTileViewManager::TileViews() const
{
    // The pointers are good only as long as the views live, so fetch the list anew after a
    // co_await instead of keeping it.
    std::vector<TileView*> views;
    for (const Handle<TileView>& view : _views)
        if (view)
            views.push_back(view.Get());
    return views;
}

} // namespace game
