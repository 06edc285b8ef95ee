#pragma once

#include "meta/map/tiles/CityTourTile.h"

#include <vector>

namespace game {

class MapManager;

// One of several landmarks that belong together: the stations of a ropeway. Once all with the same sibling id
// are built, what joins them comes into view, and they answer a touch together. One of them has it in its
// template.
class ConnectedTile : public CityTourTile {
public:
    Task<> Init(Parts parts) override;
    Task<> Unlock() override;
    void OnClicked() override;

protected:
    // The first to be built has another one than the second.
    std::string TileUnlockSFXName() const override;

private:
    std::vector<ConnectedTile*> Siblings() const;
    int GetUnlockedSiblingTileCount() const;
    bool IsAllSiblingTilesUnlocked() const;
    std::string BaseSFXName() const;

    MapManager& _mapManager = inject;

    // What it is, for the names of its sounds.
    std::string _name = field("name", std::string());
    TileVisual* _link = field("link");

    bool _isUnlockAnimationInProgress = false;
};

} // namespace game
