#include "economy/rewards/RewardDistributeSystem.h"

#include "economy/RewardManager.h"
#include "economy/rewards/RewardVisualLoader.h"
#include "engine/Frame.h"
#include "engine/Log.h"

#include <algorithm>
#include <map>

namespace game {

namespace {

// The higher ones lie further left.
int RewardDistributionPriority(RewardTypes type)
{
    constexpr std::array order{RewardTypes::XP,
                               RewardTypes::Coin,
                               RewardTypes::Money,
                               RewardTypes::MoneyMultiplier,
                               RewardTypes::Energy,
                               RewardTypes::Hammer,
                               RewardTypes::Slicer,
                               RewardTypes::ChiliBomb,
                               RewardTypes::Blender,
                               RewardTypes::Rocket,
                               RewardTypes::UnlimitedRocket,
                               RewardTypes::TNT,
                               RewardTypes::UnlimitedTNT,
                               RewardTypes::Discoball,
                               RewardTypes::UnlimitedDiscoball,
                               RewardTypes::LiveopsRewardToken};
    return static_cast<int>(order.end() - std::ranges::find(order, type));
}

// Those that are equal stay in the order in which they come.
template <class List, class Before>
void InsertInOrder(List& list, const typename List::value_type& item, Before isBefore)
{
    list.insert(std::upper_bound(list.begin(), list.end(), item, isBefore), item);
}

using Rows = std::map<RewardVisualCategory, std::vector<Reward>>;

Rows GroupByCategory(const std::vector<Reward>& rewards)
{
    Rows rows;
    for (const Reward& reward : rewards)
        rows[GetRewardCategory(reward.Type)].push_back(reward);

    std::vector<Reward> single;
    RewardVisualCategory highest{};
    for (const Reward& reward : rewards)
        if (const auto row = rows.find(GetRewardCategory(reward.Type));
            row != rows.end() && row->second.size() == 1) {
            single.push_back(reward);
            highest = std::max(highest, row->first);
        }
    std::erase_if(rows, [](const auto& row) { return row.second.size() == 1; });
    if (!single.empty())
        rows[highest] = std::move(single);
    return rows;
}

} // namespace

int RewardDistributeSystem::GetRowCount(const std::vector<Reward>& rewards)
{
    return static_cast<int>(GroupByCategory(rewards).size());
}

std::vector<RewardVisualDistributeData>
RewardDistributeSystem::DistributeRewards(const std::vector<Reward>& rewards, const RewardLayout& layout)
{
    const auto isBefore = [](const Reward& a, const Reward& b) {
        return RewardDistributionPriority(a.Type) > RewardDistributionPriority(b.Type);
    };
    std::vector<Reward> shown;
    for (const Reward& reward : rewards) {
        if (reward.Amount > 0 && GetRewardPrefabType(reward.Type) != RewardVisualPrefabTypes::None) {
            InsertInOrder(shown, reward, isBefore);
            continue;
        }
        Log::W("Reward", "{} of type {} can't be shown.", reward.Amount, static_cast<int>(reward.Type));
        _rewardManager.ClaimReward(reward);
    }

    const auto comesBefore = [&](const RewardVisualDistributeData& a, const RewardVisualDistributeData& b) {
        return layout.Order == RewardLayout::Order::MostImportantFirst ? isBefore(a.Reward, b.Reward)
                                                                       : isBefore(b.Reward, a.Reward);
    };
    std::vector<RewardVisualDistributeData> visuals;
    const Rows rows = GroupByCategory(shown);
    float y = layout.Offset.y - static_cast<float>(rows.size() - 1) * layout.DistanceBetweenRows / 2;
    for (const auto& [category, row] : rows) {
        float x = layout.Offset.x - static_cast<float>(row.size() - 1) * layout.DistanceBetweenRewards / 2;
        for (const Reward& reward : row) {
            RewardVisual& visual = *_visualLoader.GetRewardVisualPrefab(reward.Type);
            visual.UpdateVisual(reward, layout.Scale, layout.Parent);
            visual.ClaimOnArrival();
            InsertInOrder(visuals,
                          {
                              .Reward = reward, .RewardVisual = &visual, .SpawnPoint = {x, y, 0}
            },
                          comesBefore);
            x += layout.DistanceBetweenRewards;
        }
        y += layout.DistanceBetweenRows;
    }
    return visuals;
}

Task<> RewardDistributeSystem::CollectRewards(std::vector<RewardVisualDistributeData> rewards,
                                              Seconds between)
{
    std::vector<Task<>> flights;
    for (const RewardVisualDistributeData& reward : rewards) {
        if (!flights.empty())
            co_await Delay(between);
        flights.push_back(reward.RewardVisual->AnimateCollectToCounter());
    }
    for (const Task<>& flight : flights)
        co_await flight;
}

} // namespace game
