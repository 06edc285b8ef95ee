#pragma once

#include "meta/map/tiles/CityTourTile.h"

#include <vector>

namespace game {

class MapManager;

// One of several connected landmarks, such as the stations of a ropeway. When all with the same sibling id
// are built, their link appears, they react to touches together, and their special animations begin. The link
// is in the template of one of them.
class ConnectedTile : public CityTourTile {
public:
    Task<> Init(Parts parts) override;
    Task<> Unlock() override;
    Task<> PlaySpecialAnimation() override;
    void OnClicked() override;
    void PrepareTileToCelebrationAnimation(LockTileVisual& plot) override;

    // The keys of the sounds of a group with so many members: one for each of them, in the order in which
    // they are built, and one for their link.
    std::vector<std::string> SoundsOf(std::string_view episodeId, int members) const;

protected:
    // Depends on how many of the siblings are built.
    std::string TileUnlockSFXName() const override;

private:
    std::vector<ConnectedTile*> Siblings() const;
    int GetUnlockedSiblingTileCount() const;
    bool IsAllSiblingTilesUnlocked() const;

    MapManager& _mapManager = inject;

    // Part of the keys of its sounds.
    std::string _name = field("name", std::string());
    TileVisual* _link = field("link");

    bool _isUnlockAnimationInProgress = false;
};

} // namespace game
