#include "meta/screens/LevelWonRewardsAttention.h"

#include "board/items/LastPlayedLevelData.h"
#include "economy/RewardManager.h"
#include "economy/rewards/CurrencyRewardVisual.h"
#include "economy/rewards/RewardVisualLoader.h"
#include "engine/Frame.h"
#include "meta/map/MapInputSystem.h"
#include "meta/screens/MetaScreen.h"

#include <algorithm>
#include <utility>

namespace game {

namespace {

constexpr Seconds Anticipation = 350ms;
constexpr Seconds BetweenMoneyAndOthers = 150ms;

} // namespace

AttentionProperties LevelWonRewardsAttention::GetProperties() const
{
    return {.Name = "level_won_rewards",
            .Priority = AttentionPriorities::LevelWinAnimations,
            .Group = AttentionGroup::LevelWonRewardsCurrency,
            .Layer = AttentionLayers::Home};
}

// Claims the rewards that haven't been shown yet. Visuals that are already flying claim theirs when they are
// despawned.
void LevelWonRewardsAttention::OnAttentionCancelled(Stage)
{
    _rewardManager.ClaimRewards(TakeWonRewards());
}

Task<> LevelWonRewardsAttention::Run()
{
    std::vector<CurrencyRewardVisual*> money, others;
    for (const Reward& reward : TakeWonRewards())
        (reward.Type == RewardTypes::Money ? money : others).push_back(&MakeVisual(reward));
    for (std::size_t i = 0; i < others.size(); ++i) {
        const float aside = 300 * (static_cast<float>(i) - static_cast<float>(others.size() - 1) / 2);
        others[i]->SetCurrencyEffectDistributionType(CurrencyEffectDistributionType::Center);
        others[i]->SetPlayButtonOffset({aside, 400});
    }

    // A tapped tile would ask for the money that is still flying.
    _mapInput.DisableTileClick();
    _metaScreen.OverrideSorting();
    std::vector<Task<>> flights;
    for (const auto& visuals : {money, others}) {
        if (visuals.empty())
            continue;
        _metaScreen.ShakePlayButton();
        co_await Delay(Anticipation);
        for (CurrencyRewardVisual* const visual : visuals)
            flights.push_back(visual->AnimateCollectToCounter());
        co_await Delay(BetweenMoneyAndOthers);
    }
    for (const Task<>& flight : flights)
        co_await flight;
    _metaScreen.ResetSorting();
    _mapInput.EnableTileClick();
}

// Sums up rewards by type: money for remaining moves comes beside the level's own.
std::vector<Reward> LevelWonRewardsAttention::TakeWonRewards()
{
    std::vector<Reward> won;
    for (const Reward& reward : std::exchange(_lastPlayedLevelData.Rewards, {})) {
        const auto same = std::ranges::find(won, reward.Type, &Reward::Type);
        if (same != won.end())
            same->Amount += reward.Amount;
        else if (reward.Amount > 0)
            won.push_back(reward);
    }
    return won;
}

CurrencyRewardVisual& LevelWonRewardsAttention::MakeVisual(const Reward& reward)
{
    CurrencyRewardVisual& visual = *_visualLoader.GetRewardVisualPrefab<CurrencyRewardVisual>(reward.Type);
    visual.UpdateVisual(reward, 2);
    visual.ClaimOnArrival();
    visual.transform().SetPosition(_metaScreen.PlayButton().Position());
    return visual;
}

} // namespace game
