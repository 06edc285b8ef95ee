#pragma once

#include "economy/Reward.h"
#include "meta/map/tiles/Tile.h"

namespace game {

class AttentionManager;
class RewardManager;
class TilePopupAttention;

struct ChestTileCustomData {
    std::vector<Reward> Rewards = column("rewards");
};

// A chest, which opens by itself after it was bought. Its rewards are granted and stored with the purchase.
class ChestTile : public Tile {
public:
    Task<> Init(Parts parts) override;
    void OnUnlockRecorded() override;
    void PreUnlock() override;
    Task<> AnimateTileProgressOnUnlocked(Seconds delay) override;
    void OnClicked() override;

private:
    AttentionManager& _attentionManager = inject;
    RewardManager& _rewardManager = inject;

    std::vector<Reward> _rewards;
    TilePopupAttention* _attention = nullptr;
};

} // namespace game
