/*
 * Takes the player from a new rank to its rewards. ChefsJourneyRankUps queues an attention when a
 * rank is signalled or the map opens; once run, the attention takes all waiting ranks, shows them
 * in a single popup, waits until that is gone and then lets the rewards fly. FinishRankUp comes
 * last, after the rewards have been collected.
 */
#include "meta/journey/ChefsJourneyRankUpAttention.h"

#include "economy/rewards/CurrencyRewardVisual.h"
#include "economy/rewards/RewardDistributeSystem.h"
#include "engine/container/SignalBus.h"
#include "meta/journey/ChefsJourneyMilestoneReachedPopup.h"
#include "ui/attention/AttentionManager.h"
#include "ui/popups/PopupManager.h"

namespace game {

AttentionProperties ChefsJourneyRankUpAttention::GetProperties() const
{
    return {.Name = "chef_journey_rank_up_attention",
            .Priority = AttentionPriorities::ChefJourneyMilestoneReached,
            .Group = AttentionGroup::ChefsJourney,
            .Layer = AttentionLayers::Home,
            .ShouldLockInputWhileInQueue = true};
}

Task<> ChefsJourneyRankUpAttention::Run()
{
    // In ascending order, usually just one.
    const std::vector<ChefsJourneyRankUpSignal> rankUps = _chefsJourney.TakeRankUps();
    // An earlier attention may have taken the ranks already, as several can be queued.
    if (rankUps.empty())
        co_return;
    // Spans all ranks: going from 3 to 4 and from 4 to 5 shows one step from 3 to 5.
    ChefsJourneyMilestoneReachPopupData data{.OldMilestone = rankUps.front().OldMilestone,
                                             .NewMilestone = rankUps.back().NewMilestone,
                                             .OnSeen = [this] { _seen.Complete(); }};
    // After several ranks at once, shows the rewards of all.
    std::vector<Reward> won;
    // Copied from the last rank, whose features the loop adds again; without this they would show
    // twice.
    data.NewMilestone.FeatureUnlocks.clear();
    for (const auto& [from, to] : rankUps) {
        won.insert(won.end(), to.Rewards.begin(), to.Rewards.end());
        data.NewMilestone.FeatureUnlocks.insert(data.NewMilestone.FeatureUnlocks.end(),
                                                to.FeatureUnlocks.begin(), to.FeatureUnlocks.end());
    }
    // A copy, because `data` is moved into the popup and `won` is still needed for the
    // distribution below.
    data.NewMilestone.Rewards = won;
    // If no popup comes, nothing would ever complete `_seen`, so it is awaited only after a popup
    // was returned. The rewards are handed out either way.
    if (co_await _popupManager.ShowAsyncAndStart("chef_journey_milestone_reached", std::move(data)) !=
        nullptr)
        co_await _seen;

    // All rewards come out of the middle of the screen.
    auto rewards = _distributeSystem.DistributeRewards(
        won, {.Scale = 1.95f, .DistanceBetweenRows = 0, .DistanceBetweenRewards = 0});
    for (const RewardVisualDistributeData& reward : rewards)
        if (auto* const currency = dynamic_cast<CurrencyRewardVisual*>(reward.RewardVisual))
            currency->DisableText();
    co_await _distributeSystem.CollectRewards(std::move(rewards), 0s);
    _chefsJourney.FinishRankUp();
}

void ChefsJourneyRankUps::Initialize()
{
    _bus.Subscribe<ChefsJourneyRankUpSignal>(this, &ChefsJourneyRankUps::AddAttention);
}

// The attention keeps the touches locked until the player has seen the rank.
void ChefsJourneyRankUps::AddAttention()
{
    // Called for each signal and when the map opens, so often there is nothing waiting.
    if (_chefsJourney.HasRankUps())
        _attentionManager.AddInTurn(_attentionManager.RequestAttention<ChefsJourneyRankUpAttention>());
}

} // namespace game
