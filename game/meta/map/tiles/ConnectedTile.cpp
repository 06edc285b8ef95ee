/*
 * Ties tiles with the same sibling id into a group that shares one link, shown when all of them
 * are unlocked. Whether the group is complete is read from MapData, while the tile objects to
 * animate come from MapManager. Each tile runs its own unlock, and the one whose animation ends
 * last brings in the link for all.
 */
#include "meta/map/tiles/ConnectedTile.h"

#include "engine/scene/Object.h"
#include "meta/map/MapManager.h"
#include "meta/map/episodes/MapData.h"
#include "meta/map/tiles/TileVisual.h"
#include "ui/audio/AudioManager.h"

#include <algorithm>
#include <fmt/format.h>

namespace game {

REGISTER_COMPONENT(ConnectedTile, Tile, CityTourTile);

Task<> ConnectedTile::Init(Parts parts)
{
    co_await Tile::Init(parts);
    // Only a tile with a link has more to set up; its siblings stop here.
    if (_link == nullptr)
        co_return;
    _link->SortingParent().SetSortingLayer("Roof");
    _link->object().SetActive(IsAllSiblingTilesUnlocked());
    _link->PlayIdleAnimation();
}

// The link appears when the last sibling has been built, which needn't be the one that was bought last.
Task<> ConnectedTile::Unlock()
{
    // Marks this tile as busy for its siblings. If A and B are both recorded as unlocked while
    // their animations overlap, A finishes first, sees B's flag and returns. B then finds no flag
    // set and plays the link.
    _isUnlockAnimationInProgress = true;
    co_await Tile::Unlock();
    _isUnlockAnimationInProgress = false;
    const std::vector<ConnectedTile*> siblings = Siblings();
    if (!IsAllSiblingTilesUnlocked() ||
        std::ranges::any_of(siblings, &ConnectedTile::_isUnlockAnimationInProgress))
        co_return;
    // With 0 members the list holds nothing but the "_merge" key, so back() is the link's sound.
    _audioManager.PlayOnce(SoundsOf(_mapData.Id(), 0).back());
    for (ConnectedTile* const sibling : siblings)
        if (sibling->_link != nullptr) {
            sibling->_link->object().SetActive(true);
            co_await sibling->_link->PlayUnlockAnimation();
        }
}

Task<> ConnectedTile::PlaySpecialAnimation()
{
    return IsAllSiblingTilesUnlocked() ? Tile::PlaySpecialAnimation() : Task<>();
}

void ConnectedTile::OnClicked()
{
    CityTourTile::OnClicked();
    if (!IsAllSiblingTilesUnlocked())
        return;
    for (ConnectedTile* const sibling : Siblings())
        if (sibling != this)
            sibling->PlayPunchAnimation(Punched::Building);
}

void ConnectedTile::PrepareTileToCelebrationAnimation(LockTileVisual& plot)
{
    Tile::PrepareTileToCelebrationAnimation(plot);
    // Hidden even if the whole group is built.
    if (_link != nullptr)
        _link->object().SetActive(false);
}

std::string ConnectedTile::TileUnlockSFXName() const
{
    const int built = GetUnlockedSiblingTileCount();
    // This tile must already count as unlocked, so that built is at least 1. For the second of
    // three, built is 2 and the list is _0, _1, _merge, so index 1 picks _1.
    return SoundsOf(_mapData.Id(), built)[static_cast<std::size_t>(built - 1)];
}

std::vector<std::string> ConnectedTile::SoundsOf(std::string_view episodeId, int members) const
{
    const std::string base = fmt::format("sfx_tile_unlock_{}_{}", episodeId, _name);
    std::vector<std::string> sounds;
    for (int i = 0; i < members; ++i)
        sounds.push_back(fmt::format("{}_{}", base, i));
    sounds.push_back(base + "_merge");
    return sounds;
}

// Includes this tile itself. Tiles that share a sibling id must all be ConnectedTiles, because the
// callers use the result of the cast directly.
std::vector<ConnectedTile*> ConnectedTile::Siblings() const
{
    std::vector<ConnectedTile*> siblings;
    for (Tile* const tile : _mapManager.Tiles())
        if (tile->Data().SiblingId == Data().SiblingId)
            siblings.push_back(dynamic_cast<ConnectedTile*>(tile));
    return siblings;
}

int ConnectedTile::GetUnlockedSiblingTileCount() const
{
    return static_cast<int>(std::ranges::count_if(_mapData.Tiles(), [this](const TileData& tile) {
        return tile.SiblingId == Data().SiblingId && _mapData.IsUnlocked(tile.tileIndex);
    }));
}

bool ConnectedTile::IsAllSiblingTilesUnlocked() const
{
    // Both counts include this tile, and both run over the same list, so they are equal only when
    // no sibling is left to unlock.
    return GetUnlockedSiblingTileCount() ==
           std::ranges::count(_mapData.Tiles(), Data().SiblingId, &TileData::SiblingId);
}

} // namespace game
