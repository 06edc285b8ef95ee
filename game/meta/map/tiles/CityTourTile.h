#pragma once

#include "economy/Reward.h"
#include "meta/map/tiles/Tile.h"

namespace game {

class AttentionManager;
class CityTourManager;
class PopupManager;
class RewardManager;
class TileRewardsAttention;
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
    PopupManager& _popupManager = inject;
    RewardManager& _rewardManager = inject;
    TileUnlockRewards& _unlockRewards = inject;

    std::vector<Reward> _rewards;
    Completion _claimed;
    TileRewardsAttention* _attention = nullptr;
};

} // namespace game
