#pragma once

#include "economy/Reward.h"
#include "meta/map/tiles/Tile.h"

namespace game {

class AttentionManager;
class CityTourManager;
class TilePopupAttention;
class TileUnlockRewards;

// A landmark. When it is built, a ticket flies to the city tour, which may have a present for the player.
class CityTourTile : public Tile {
public:
    void OnUnlockRecorded() override;
    void PreUnlock() override;
    Task<> AnimateTileProgressOnUnlocked(Seconds delay) override;
    void OnClicked() override;

private:
    AttentionManager& _attentionManager = inject;
    CityTourManager& _cityTour = inject;
    TileUnlockRewards& _unlockRewards = inject;

    std::vector<Reward> _rewards;
    TilePopupAttention* _attention = nullptr;
};

} // namespace game
