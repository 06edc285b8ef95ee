#pragma once

#include "engine/Forward.h"
#include "engine/tasks/Task.h"

#include <optional>
#include <string>
#include <string_view>

namespace game {

// UserInput: answers a touch of the player and starts at once. Default: waits in the queue.
enum class AttentionShowType { Default, UserInput };

// Each layer has its own queue. Only the queue of the active layer runs.
enum class AttentionLayers { Home, Leaderboard, Game };

// Lower ones run first.
enum class AttentionPriorities {
    HQUnlock = -2,
    Reward = -1,
    DefaultPopup = 0,
    MoneyGainedAttention = 1,
    CustomAction = 2,

    LevelWinAnimations = 501,
    BirthdayCakeCandleCollect = 502,
    SpecialItemCollectItemCollect = 502,
    HelibombCollectItemCollect = 502,
    ElectroChefSpatulaCollect = 502,
    DiceAndCookDiceCollect = 502,
    TileUnlockTutorial = 503,
    ChefJourneyMilestoneReached = 551,
    TrackedRewards = 601,
    CityTourReward = 701,
    BirthdayCakeReward = 703,
    SpecialItemCollectReward = 704,
    ElectroChefReward = 705,
    IconicTastesReward = 706,
    DiceAndCookReward = 707,

    BirthdayCakeLost = 1001,
    RocketCollectLost = 1002,
    HelibombCollectLost = 1003,
    ElectroChefLost = 1004,
    DiceAndCookLost = 1005,

    BirthdayCakeWon = 2001,
    RocketCollectWon = 2002,
    HelibombCollectWon = 2003,
    ElectroChefWon = 2004,

    BirthdayCakeProgress = 6001,
    RocketCollectProgress = 6001,
    HelibombCollectProgress = 6001,
    ElectroChefProgress = 6001,

    BirthdayCakeStarted = 8001,
    RocketCollectStarted = 8002,
    HelibombCollectStarted = 8003,
    ElectroChefStarted = 8004,
    DiceAndCookStarted = 8005,

    EpisodeFinishedReward = 10000,
    EpisodeFinished = 10001,
    TileUnlockReminderForFirstEpisode = 20000,
};

// Says which attentions may run at the same time. While one with InParallel runs, all waiting ones with its
// Id start, too. When one with InParallel leaves the queue, the others with InParallel and its Id start with
// it. An empty Id forms no group.
struct AttentionGroup {
    std::string_view Id;
    bool InParallel = false;

    static const AttentionGroup Default;
    static const AttentionGroup DefaultParallel;
    static const AttentionGroup LevelWonRewardsCurrency;
    static const AttentionGroup LevelWonRewardsLiveops;
    static const AttentionGroup MetaGameRewards;
    static const AttentionGroup LiveOpsProgress;
    static const AttentionGroup LiveOpsStarted;
    static const AttentionGroup LiveOpsEnded;
    static const AttentionGroup Reward;
    static const AttentionGroup TrackedRewards;
    static const AttentionGroup EpisodeReward;
    static const AttentionGroup EpisodeFinished;
    static const AttentionGroup CityTour;
    static const AttentionGroup ChefsJourney;
    static const AttentionGroup IconicTastes;
    static const AttentionGroup DiceAndCook;
    static const AttentionGroup TileUnlockTutorial;
};

inline constexpr AttentionGroup AttentionGroup::Default{};
inline constexpr AttentionGroup AttentionGroup::DefaultParallel{"", true};
inline constexpr AttentionGroup AttentionGroup::LevelWonRewardsCurrency{"LevelWonCurrency", false};
inline constexpr AttentionGroup AttentionGroup::LevelWonRewardsLiveops{"LevelWonLiveops", true};
inline constexpr AttentionGroup AttentionGroup::MetaGameRewards{"MetaGameRewards", false};
inline constexpr AttentionGroup AttentionGroup::LiveOpsProgress{"LiveOpsProgress", true};
inline constexpr AttentionGroup AttentionGroup::LiveOpsStarted{"LiveOpsProgress", false};
inline constexpr AttentionGroup AttentionGroup::LiveOpsEnded{"LiveOpsProgress", false};
inline constexpr AttentionGroup AttentionGroup::Reward{"Reward", true};
inline constexpr AttentionGroup AttentionGroup::TrackedRewards{"TrackedRewards", false};
inline constexpr AttentionGroup AttentionGroup::EpisodeReward{"EpisodeReward", true};
inline constexpr AttentionGroup AttentionGroup::EpisodeFinished{"EpisodeFinished", true};
inline constexpr AttentionGroup AttentionGroup::CityTour{"CityTour", false};
inline constexpr AttentionGroup AttentionGroup::ChefsJourney{"ChefsJourney", true};
inline constexpr AttentionGroup AttentionGroup::IconicTastes{"IconicTastes", false};
inline constexpr AttentionGroup AttentionGroup::DiceAndCook{"DiceAndCook", true};
inline constexpr AttentionGroup AttentionGroup::TileUnlockTutorial{"TileUnlockTutorial", false};

// When an attention runs, beside which others, and whether the player can touch anything meanwhile.
struct AttentionProperties {
    // For the log.
    std::string Name;
    AttentionShowType ShowType = AttentionShowType::Default;
    AttentionPriorities Priority = AttentionPriorities::DefaultPopup;
    AttentionGroup Group = AttentionGroup::Default;
    // If empty, the layer that is active when the attention is added.
    std::optional<AttentionLayers> Layer;
    bool ShouldLockInputWhileActive = false;
    bool ShouldLockInputWhileInQueue = false;
    // While it runs, other attentions don't lock the touches.
    bool RequiresInput = false;
};

// Something that the player is to see by itself: a popup, a reward that flies to its counter, a lesson. An
// AttentionManager decides when.
class IAttention {
public:
    // The attention is over when this task ends, even by an exception. The next one then starts at once.
    virtual Task<> Run() = 0;
    // Asked when the attention is queued.
    virtual AttentionProperties GetProperties() const = 0;

    virtual void OnAttentionQueued() {}
    // Called when the layer is cleared. Finish here what must not be lost, such as unclaimed rewards: the
    // manager no longer waits for Run().
    enum class Stage { Queued, Running };
    virtual void OnAttentionCancelled(Stage) {}

protected:
    ~IAttention() = default;
};

} // namespace game
