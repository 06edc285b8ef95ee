#pragma once

#include "economy/Reward.h"
#include "meta/map/tiles/Tile.h"

namespace game {

class MetaScreen;
class RewardManager;

struct ChestTileCustomData {
    std::vector<Reward> Rewards = column("rewards");
};

// A chest. What it holds belongs to the player as soon as it is paid.
class ChestTile : public Tile {
public:
    void OnUnlockRecorded() override;
    Task<> Unlock() override;
    void OnClicked() override;

private:
    MetaScreen& _metaScreen = inject;
    RewardManager& _rewardManager = inject;

    std::vector<Reward> _rewards;
};

} // namespace game
