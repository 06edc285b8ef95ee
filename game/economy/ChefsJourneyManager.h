#pragma once

#include "economy/ChefsJourneyData.h"
#include "engine/Forward.h"
#include "engine/Inject.h"

namespace game {

class AssetBundleManager;
class FeatureManager;
class Freebies;
class PlayerInventoryModel;
class RewardManager;
struct XPChangedSignal;

// The player has won a higher rank: its features are unlocked and its rewards granted, unclaimed.
struct ChefsJourneyRankUpSignal {
    ChefsJourneyMilestoneData OldMilestone;
    ChefsJourneyMilestoneData NewMilestone;
};

// The XP that the player sees have reached a higher rank.
struct ChefsJourneyMilestoneReachedSignal {
    ChefsJourneyMilestoneData OldMilestone;
    ChefsJourneyMilestoneData NewMilestone;
    int CurrentXp = 0;
};

// What a rank pays has been claimed.
struct ChefsJourneyRankUpClaimedSignal {};

// Each level won brings XP, and these bring ranks, with rewards and features.
class ChefsJourneyManager {
public:
    // As soon as the inventory knows the XP.
    void Initialize();
    // The player has other XP now, but wins no rank by that.
    void OnXPReplaced();

    const ChefsJourneyData& Data() const { return *_data; }
    // That the player sees.
    int CurrentXp() const;
    const ChefsJourneyMilestoneData& GetCurrentMilestoneData() const;
    const ChefsJourneyMilestoneData& GetNextMilestoneData() const;
    // How much of the way from one milestone to the next is done, from 0 to 1. 0 when all are reached.
    float GetXPPercentForNextMilestone() const { return GetXPPercentForNextMilestone(CurrentXp()); }
    float GetXPPercentForNextMilestone(int xp) const;

    // Ranks that the player has won but not seen. Whoever wants to show them takes them when
    // ChefsJourneyMilestoneReachedSignal comes, or before, and claims each of them afterwards. Those that
    // nobody takes are claimed at once.
    std::vector<ChefsJourneyRankUpSignal> TakeRankUps() { return std::exchange(_rankUps, {}); }
    // The player gets the rewards of the rank, and his energy comes back as it says.
    void ClaimRankUp(const ChefsJourneyRankUpSignal& rankUp);
    // The same for whoever has claimed the rewards already.
    void FinishRankUp();

private:
    void OnXPChanged(const XPChangedSignal& change);
    void ClaimReachedRankUps();
    void RankUp(const ChefsJourneyMilestoneData& from, const ChefsJourneyMilestoneData& to);
    void GiveFreebies(const ChefsJourneyMilestoneData& milestone);

    AssetBundleManager& _assetBundleManager = inject;
    FeatureManager& _featureManager = inject;
    Freebies& _freebies = inject;
    PlayerInventoryModel& _inventory = inject;
    RewardManager& _rewardManager = inject;
    SignalBus& _bus = inject;

    const ChefsJourneyData _withoutContent;
    const ChefsJourneyData* _data = &_withoutContent;
    // All XP that the player owns. Those up to here have paid.
    int _totalXp = 0;
    std::vector<ChefsJourneyRankUpSignal> _rankUps;
};

} // namespace game
