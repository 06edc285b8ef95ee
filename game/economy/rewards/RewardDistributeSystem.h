#pragma once

#include "economy/Reward.h"
#include "engine/Types.h"
#include "engine/container/Inject.h"
#include "engine/tasks/Task.h"

#include <any>
#include <string>
#include <vector>

namespace game {

class Popup;
class PopupManager;
class RewardManager;
class RewardStage;
class RewardVisual;
class RewardVisualLoader;

// A reward with the visual that shows it.
struct RewardVisualDistributeData {
    game::Reward Reward;
    game::RewardVisual* RewardVisual;
    // In the space of its parent.
    Vec3 SpawnPoint;
};

// The arrangement of several rewards. Rows that are too wide for the screen are scaled down.
struct RewardLayout {
    // Null for the RewardStage, which lies over everything.
    Transform* Parent = nullptr;
    float Scale = 1;
    float DistanceBetweenRows = 300;
    float DistanceBetweenRewards = 300;
    Vec2 Offset{0};
    enum class Order { MostImportantFirst, MostImportantLast } Order = Order::MostImportantFirst;
};

// Rewards fly to counters or shrink in place.
enum class RewardDestination { Counters, InPlace };

// The way in which every screen hands rewards to the player. They were granted unclaimed; here they come out
// one after the other, wait and fly to where they are counted:
//
//     auto rewards = _distributeSystem.DistributeRewards(_rewards, {.Parent = &_plate, .Scale = 1.5f});
//     for (const auto& reward : rewards) {
//         reward.RewardVisual->AnimateSpawn(reward.SpawnPoint);
//         co_await Delay(80ms);
//     }
//     co_await Delay(1s);
//     co_await _distributeSystem.CollectRewards(std::move(rewards));
//
// Each reward is claimed when it arrives, or when its scene unloads before that. The caller never claims it.
class RewardDistributeSystem {
public:
    // Shows a popup that hands over these rewards, and ends when it has closed. Where the popup can't be had,
    // the player gets them at once.
    //     co_await _distributeSystem.ShowPopup("reward", ClocheRewardPopupData{.Rewards = won}, won);
    Task<> ShowPopup(std::string id, std::any data, std::vector<Reward> rewards);

    // The visuals are invisible until AnimateSpawn is called, and claim their rewards by themselves. Rewards
    // that can't be shown are claimed at once and left out.
    std::vector<RewardVisualDistributeData> DistributeRewards(const std::vector<Reward>& rewards,
                                                              const RewardLayout& layout = {});
    // The number of rows in which the rewards are arranged: one for each category, but categories with a
    // single reward share a row.
    static int GetRowCount(const std::vector<Reward>& rewards);

    // Sends the rewards to their destination, and ends when the last one has arrived. The visuals leave their
    // parent, which may close meanwhile.
    Task<> CollectRewards(std::vector<RewardVisualDistributeData> rewards, Seconds between = 0.06s,
                          RewardDestination destination = RewardDestination::Counters);

private:
    Task<> AwaitPopup(Task<Popup*> opening, std::vector<Reward> rewards);
    std::vector<Reward> TakeVisible(const std::vector<Reward>& rewards);

    PopupManager& _popupManager = inject;
    RewardManager& _rewardManager = inject;
    RewardStage& _stage = inject;
    RewardVisualLoader& _visualLoader = inject;
};

} // namespace game
