#pragma once

#include "economy/Reward.h"
#include "meta/map/tiles/Tile.h"
#include "ui/attention/Attention.h"

namespace game {

class AttentionManager;
class PopupManager;
class RewardManager;

struct ChestTileCustomData {
    std::vector<Reward> Rewards = column("rewards");
};

// The player waits until the chest's rewards are on the screen.
class ChestUnlockAttention : public IAttention {
public:
    // That of the rewards.
    AttentionGroup Group;
    Completion RewardsShown;

    Task<> Run() override { co_await RewardsShown; }
    AttentionProperties GetProperties() const override;
};

// A chest, which opens soon after it has come. What it holds belongs to the player as soon as it is paid.
class ChestTile : public Tile {
public:
    Task<> Init(Parts parts) override;
    void OnUnlockRecorded() override;
    void PreUnlock() override;
    Task<> AnimateTileProgressOnUnlocked(Seconds delay) override;
    void OnClicked() override;

private:
    AttentionManager& _attentionManager = inject;
    PopupManager& _popupManager = inject;
    RewardManager& _rewardManager = inject;

    std::vector<Reward> _rewards;
    Completion _emptied;
    ChestUnlockAttention* _unlockAttention = nullptr;
};

} // namespace game
