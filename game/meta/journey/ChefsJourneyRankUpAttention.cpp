#include "meta/journey/ChefsJourneyRankUpAttention.h"

#include "economy/RewardManager.h"
#include "economy/rewards/RewardDistributeSystem.h"
#include "economy/rewards/RewardVisual.h"
#include "engine/Frame.h"
#include "engine/container/SignalBus.h"
#include "meta/journey/ChefsJourneyMilestoneReachedPopup.h"
#include "ui/attention/AttentionManager.h"
#include "ui/popups/PopupManager.h"

#include <utility>

namespace game {

AttentionProperties ChefsJourneyRankUpAttention::GetProperties() const
{
    return {.Name = "chef_journey_rank_up",
            .Priority = AttentionPriorities::ChefJourneyMilestoneReached,
            .Group = AttentionGroup::ChefsJourney,
            .Layer = AttentionLayers::Home,
            .ShouldLockInputWhileInQueue = true};
}

Task<> ChefsJourneyRankUpAttention::Run()
{
    ChefsJourneyMilestoneReachPopupData data{.OldMilestone = _rankUps.front().OldMilestone,
                                             .NewMilestone = _rankUps.back().NewMilestone,
                                             .OnSeen = [this] { _seen.Complete(); }};
    // After several ranks at once, shows the rewards of all.
    data.NewMilestone.Rewards.clear();
    data.NewMilestone.FeatureUnlocks.clear();
    for (const auto& [from, to] : _rankUps) {
        data.NewMilestone.Rewards.insert(data.NewMilestone.Rewards.end(), to.Rewards.begin(),
                                         to.Rewards.end());
        data.NewMilestone.FeatureUnlocks.insert(data.NewMilestone.FeatureUnlocks.end(),
                                                to.FeatureUnlocks.begin(), to.FeatureUnlocks.end());
    }
    if (co_await _popupManager.ShowAsyncAndStart("chef_journey_milestone_reached", std::move(data)) !=
        nullptr)
        co_await _seen;

    auto rewards = _distributeSystem.DistributeRewards(TakeRewards(), {.Scale = 1.5f});
    for (const RewardVisualDistributeData& reward : rewards)
        reward.RewardVisual->AnimateSpawn(reward.SpawnPoint);
    if (!rewards.empty())
        co_await Delay(0.6s);
    co_await _distributeSystem.CollectRewards(std::move(rewards));
    Finish();
}

// Empties _rankUps, so that OnAttentionCancelled doesn't claim the rewards a second time.
std::vector<Reward> ChefsJourneyRankUpAttention::TakeRewards()
{
    std::vector<Reward> rewards;
    for (const ChefsJourneyRankUpSignal& rankUp : std::exchange(_rankUps, {}))
        rewards.insert(rewards.end(), rankUp.NewMilestone.Rewards.begin(), rankUp.NewMilestone.Rewards.end());
    return rewards;
}

void ChefsJourneyRankUpAttention::Finish()
{
    if (!std::exchange(_isFinished, true))
        _chefsJourney.FinishRankUp();
}

void ChefsJourneyRankUpAttention::OnAttentionCancelled(Stage)
{
    if (_isFinished)
        return;
    for (const ChefsJourneyRankUpSignal& rankUp : std::exchange(_rankUps, {}))
        _rewardManager.ClaimRewards(rankUp.NewMilestone.Rewards);
    Finish();
}

void ChefsJourneyRankUps::Initialize()
{
    _bus.Subscribe<ChefsJourneyMilestoneReachedSignal>(this, &ChefsJourneyRankUps::OnMilestoneReached);
}

void ChefsJourneyRankUps::OnMilestoneReached()
{
    std::vector<ChefsJourneyRankUpSignal> rankUps = _chefsJourney.TakeRankUps();
    if (rankUps.empty())
        return;
    auto& attention = _attentionManager.RequestAttention<ChefsJourneyRankUpAttention>();
    attention.SetData(std::move(rankUps));
    _attentionManager.AddInTurn(attention);
}

} // namespace game
