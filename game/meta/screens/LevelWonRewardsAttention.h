#pragma once

#include "economy/Reward.h"
#include "engine/container/Inject.h"
#include "ui/attention/Attention.h"

namespace game {

class CurrencyRewardVisual;
class MapInputSystem;
class MetaScreen;
class RewardVisualLoader;

// The rewards of the last level burst out of the play button and fly to their counters.
class LevelWonRewardsAttention : public IAttention {
public:
    // Sums up rewards by type: money for remaining moves comes beside the level's own.
    void SetData(const std::vector<Reward>& rewards);

    Task<> Run() override;
    AttentionProperties GetProperties() const override;

private:
    // The visual lies on the play button, invisible until it flies.
    CurrencyRewardVisual& MakeVisual(const Reward& reward);

    MapInputSystem& _mapInput = inject;
    MetaScreen& _metaScreen = inject;
    RewardVisualLoader& _visualLoader = inject;

    std::vector<Reward> _won;
};

} // namespace game
