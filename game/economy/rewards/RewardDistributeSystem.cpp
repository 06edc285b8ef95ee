/*
 * Arranges rewards in rows, gives each a visual with a place, and later sends these visuals to
 * their destination. DistributeRewards filters and sorts the rewards, groups them by category and
 * computes the places; its result goes to CollectRewards, usually after the caller has let the
 * visuals appear. Claiming is tied to the visuals through ClaimOnArrival(), so this code claims
 * only what gets no visual. ShowPopup is a path of its own, which claims the rewards if no popup
 * comes.
 */
#include "economy/rewards/RewardDistributeSystem.h"

#include "app/util/CollectionExtensions.h"
#include "economy/RewardManager.h"
#include "economy/rewards/RewardStage.h"
#include "economy/rewards/RewardVisualLoader.h"
#include "engine/Frame.h"
#include "engine/Log.h"
#include "ui/popups/Popup.h"
#include "ui/popups/PopupManager.h"

#include <algorithm>
#include <map>

namespace game {

namespace {

// Of a row, in canvas units.
constexpr float MostWidth = 1180;

// The more important reward lies further left.
bool IsMoreImportant(const Reward& a, const Reward& b)
{
    // A type that isn't listed, such as Helibomb, is found at the end of the array. It therefore
    // comes after all listed ones and ties with other unlisted types.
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
    return std::ranges::find(order, a.Type) < std::ranges::find(order, b.Type);
}

using Rows = std::map<RewardVisualCategory, std::vector<Reward>>;

// Coin, Hammer, Blender and Rocket give two rows: Hammer and Blender have a category in common,
// while Coin and Rocket are alone in theirs and are put together.
Rows GroupByCategory(const std::vector<Reward>& rewards)
{
    Rows rows;
    for (const Reward& reward : rewards)
        rows[GetRewardCategory(reward.Type)].push_back(reward);

    std::vector<Reward> single;
    RewardVisualCategory highest{};
    // Goes through the rewards and not the rows, so that the shared row keeps the order of the
    // input, which DistributeRewards has sorted by importance.
    for (const Reward& reward : rewards)
        if (const auto row = rows.find(GetRewardCategory(reward.Type));
            row != rows.end() && row->second.size() == 1) {
            single.push_back(reward);
            highest = std::max(highest, row->first);
        }
    // This has to come before the shared row is added. That row takes the key of a row erased
    // here, and it may itself hold just one reward.
    std::erase_if(rows, [](const auto& row) { return row.second.size() == 1; });
    if (!single.empty())
        rows[highest] = std::move(single);
    return rows;
}

} // namespace

Task<> RewardDistributeSystem::ShowPopup(std::string id, std::any data, std::vector<Reward> rewards)
{
    // Not a coroutine, so that PopupManager sees the caller's container: it doesn't show the popup if that
    // has closed meanwhile, since `data` may refer to it.
    return AwaitPopup(_popupManager.ShowAsyncAndStart(std::move(id), std::move(data)), std::move(rewards));
}

// The rewards are taken by value, because the coroutine may still need them long after ShowPopup
// has returned.
Task<> RewardDistributeSystem::AwaitPopup(Task<Popup*> opening, std::vector<Reward> rewards)
{
    Popup* const popup = co_await opening;
    if (popup == nullptr) {
        _rewardManager.ClaimRewards(rewards);
        co_return;
    }
    co_await popup->Dismissed();
}

int RewardDistributeSystem::GetRowCount(const std::vector<Reward>& rewards)
{
    return static_cast<int>(GroupByCategory(rewards).size());
}

std::vector<RewardVisualDistributeData>
RewardDistributeSystem::DistributeRewards(const std::vector<Reward>& rewards, const RewardLayout& layout)
{
    std::vector<RewardVisualDistributeData> visuals;
    const Rows rows = GroupByCategory(TakeVisible(rewards));
    // Centres the rows around the offset: two rows 300 apart lie at -150 and 150. The map is
    // sorted, so the lowest category gets the smallest y.
    float y = layout.Offset.y - static_cast<float>(rows.size() - 1) * layout.DistanceBetweenRows / 2;
    for (const auto& [category, row] : rows) {
        const float between = static_cast<float>(row.size() - 1);
        const float width = between * layout.DistanceBetweenRewards + RewardVisual::Width * layout.Scale;
        // Shrinks a wide row but never enlarges a narrow one. At the default distance five rewards
        // take 1200 plus the width of a visual, which exceeds 1180. Distance and scale shrink by
        // the same factor.
        const float fitting = std::min(MostWidth / width, 1.0f);
        const float distance = layout.DistanceBetweenRewards * fitting;
        Vec3 place{layout.Offset.x - between * distance / 2, y, 0};
        for (const Reward& reward : row) {
            RewardVisual& visual = *_visualLoader.GetRewardVisualPrefab(reward.Type);
            visual.UpdateVisual(reward, layout.Scale * fitting, layout.Parent);
            visual.ClaimOnArrival();
            visuals.push_back({.Reward = reward, .RewardVisual = &visual, .SpawnPoint = place});
            place.x += distance;
        }
        y += layout.DistanceBetweenRows;
    }
    // The places are fixed by now, so this only sets the order in which the caller goes through
    // the visuals. The reverse order swaps the arguments, since a negated comparison would put
    // equal rewards before each other.
    SortInPlace(visuals, [&](const auto& a, const auto& b) {
        return layout.Order == RewardLayout::Order::MostImportantFirst ? IsMoreImportant(a.Reward, b.Reward)
                                                                       : IsMoreImportant(b.Reward, a.Reward);
    });
    return visuals;
}

// What gets no visual has to be claimed here, because nothing later would do it. That includes
// amounts of 0 or less.
std::vector<Reward> RewardDistributeSystem::TakeVisible(const std::vector<Reward>& rewards)
{
    std::vector<Reward> visible;
    for (const Reward& reward : rewards) {
        if (reward.Amount > 0 && GetRewardPrefabType(reward.Type) != RewardVisualPrefabTypes::None) {
            visible.push_back(reward);
            continue;
        }
        Log::W("Reward", "{} of type {} can't be shown.", reward.Amount, static_cast<int>(reward.Type));
        _rewardManager.ClaimReward(reward);
    }
    SortInPlace(visible, &IsMoreImportant);
    return visible;
}

Task<> RewardDistributeSystem::CollectRewards(std::vector<RewardVisualDistributeData> rewards,
                                              Seconds between, RewardDestination destination)
{
    // All visuals move before the first wait below. Otherwise the last ones would still hang on a
    // parent that may close in the meantime.
    for (const RewardVisualDistributeData& reward : rewards)
        reward.RewardVisual->transform().SetParent(&_stage.transform());
    std::vector<Task<>> flights;
    for (const RewardVisualDistributeData& reward : rewards) {
        // The first reward starts at once. With 0.06 s between them, three start at 0, 0.06 and
        // 0.12 s; with 0 all start without a wait.
        if (!flights.empty() && between > 0s)
            co_await Delay(between);
        flights.push_back(destination == RewardDestination::Counters
                              ? reward.RewardVisual->AnimateCollectToCounter()
                              : reward.RewardVisual->AnimateCollect());
    }
    // The flights are already under way together, so awaiting them in turn lasts only as long as
    // the slowest.
    for (const Task<>& flight : flights)
        co_await flight;
}

} // namespace game
