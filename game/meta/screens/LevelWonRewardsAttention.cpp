/*
 * Adds up rewards by type and lets them fly as visuals from the play button to their counters.
 * SetData() has to come before Run(), which makes one visual for each entry of _won, sends off the
 * money first and the rest after it, and ends when the flights are over. Meanwhile tiles can't be
 * clicked and the play button is drawn on top; both are undone at the end.
 */
#include "meta/screens/LevelWonRewardsAttention.h"

#include "economy/rewards/CurrencyRewardVisual.h"
#include "economy/rewards/RewardVisualLoader.h"
#include "engine/Frame.h"
#include "meta/map/MapInputSystem.h"
#include "meta/screens/MetaScreen.h"

#include <algorithm>

namespace game {

namespace {

constexpr Seconds Anticipation = 350ms;
constexpr Seconds BetweenMoneyAndOthers = 150ms;

} // namespace

AttentionProperties LevelWonRewardsAttention::GetProperties() const
{
    return {.Name = "LevelWonRewardsAttention",
            .Priority = AttentionPriorities::LevelWinAnimations,
            .Group = AttentionGroup::LevelWonRewardsCurrency,
            .Layer = AttentionLayers::Home};
}

Task<> LevelWonRewardsAttention::Run()
{
    std::vector<CurrencyRewardVisual*> money, others;
    for (const Reward& reward : _won)
        (reward.Type == RewardTypes::Money ? money : others).push_back(&MakeVisual(reward));
    for (std::size_t i = 0; i < others.size(); ++i) {
        // Spreads them 300 apart around the middle: three stand at -300, 0 and 300, two at -150
        // and 150, one at 0.
        const float aside = 300 * (static_cast<float>(i) - static_cast<float>(others.size() - 1) / 2);
        others[i]->SetCurrencyEffectDistributionType(CurrencyEffectDistributionType::Center);
        others[i]->SetPlayButtonOffset({aside, 400});
    }

    // A tapped tile would ask for the money that is still flying.
    _mapInput.DisableTileClick();
    _metaScreen.OverrideSorting();
    // Awaited after both groups have left, so that the others don't wait for the money to land.
    std::vector<Task<>> flights;
    // The button also shakes a second time if there is only money.
    for (const auto& visuals : {money, others}) {
        _metaScreen.ShakePlayButton();
        co_await Delay(Anticipation);
        for (CurrencyRewardVisual* const visual : visuals)
            flights.push_back(visual->AnimateCollectToCounter());
        // With the next anticipation, the others leave 150 + 350 = 500 ms after the money.
        co_await Delay(BetweenMoneyAndOthers);
    }
    for (const Task<>& flight : flights)
        co_await flight;
    _metaScreen.ResetSorting();
    _mapInput.EnableTileClick();
}

void LevelWonRewardsAttention::SetData(const std::vector<Reward>& rewards)
{
    for (const Reward& reward : rewards) {
        const auto same = std::ranges::find(_won, reward.Type, &Reward::Type);
        // Money of 100 and then of 50 becomes one entry of 150. A new type with an amount of 0 is
        // left out.
        if (same != _won.end())
            same->Amount += reward.Amount;
        else if (reward.Amount > 0)
            _won.push_back(reward);
    }
}

CurrencyRewardVisual& LevelWonRewardsAttention::MakeVisual(const Reward& reward)
{
    CurrencyRewardVisual& visual = *_visualLoader.GetRewardVisualPrefab<CurrencyRewardVisual>(reward.Type);
    visual.UpdateVisual(reward, reward.Type == RewardTypes::Money ? 2 : 1.95f);
    visual.ClaimOnArrival();
    visual.transform().SetPosition(_metaScreen.PlayButton().Position());
    return visual;
}

} // namespace game
