#pragma once

#include "economy/Reward.h"
#include "engine/container/Inject.h"
#include "ui/attention/Attention.h"

namespace game {

class CurrencyRewardVisual;
class LastPlayedLevelData;
class MapInputSystem;
class MetaScreen;
class RewardManager;
class RewardVisualLoader;

// The rewards of the last level burst out of the play button and fly to their counters.
class LevelWonRewardsAttention : public IAttention {
public:
    Task<> Run() override;
    AttentionProperties GetProperties() const override;
    void OnAttentionCancelled(Stage) override;

private:
    std::vector<Reward> TakeWonRewards();
    // The visual lies on the play button, invisible until it flies.
    CurrencyRewardVisual& MakeVisual(const Reward& reward);

    LastPlayedLevelData& _lastPlayedLevelData = inject;
    MapInputSystem& _mapInput = inject;
    MetaScreen& _metaScreen = inject;
    RewardManager& _rewardManager = inject;
    RewardVisualLoader& _visualLoader = inject;
};

} // namespace game
