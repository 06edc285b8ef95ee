#pragma once

#include "economy/ChefsJourneyData.h"
#include "engine/Forward.h"
#include "engine/container/Inject.h"

namespace game {

class AssetBundleManager;
class FeatureManager;
class Freebies;
class PlayerInventoryModel;
class RewardManager;
struct XPChangedSignal;

// Fired when the player is given the XP for a higher rank, claimed or not. By then the rank's features are
// unlocked and its rewards are granted unclaimed.
struct ChefsJourneyRankUpSignal {
    ChefsJourneyMilestoneData OldMilestone;
    ChefsJourneyMilestoneData NewMilestone;
};

// Fired when the claimed XP reach a higher rank.
struct ChefsJourneyMilestoneReachedSignal {
    ChefsJourneyMilestoneData OldMilestone;
    ChefsJourneyMilestoneData NewMilestone;
    int CurrentXp = 0;
};

// A rank's rewards have been claimed.
struct ChefsJourneyRankUpClaimedSignal {};

// Each level won brings XP, and these bring ranks, with rewards and features.
class ChefsJourneyManager {
public:
    // Called by PlayerInventoryModel once it has read the XP.
    void Initialize();
    // Call this after the XP were replaced, for example by the server's. It unlocks the features of their
    // ranks, but grants no rewards.
    void OnXPReplaced();

    const ChefsJourneyData& Data() const { return *_data; }
    // The claimed XP.
    int CurrentXp() const;
    const ChefsJourneyMilestoneData& GetCurrentMilestoneData() const;
    const ChefsJourneyMilestoneData& GetNextMilestoneData() const;
    // How much of the way from one milestone to the next is done, from 0 to 1. 0 when all are reached.
    float GetXPPercentForNextMilestone() const { return GetXPPercentForNextMilestone(CurrentXp()); }
    float GetXPPercentForNextMilestone(int xp) const;

    // Ranks that the player has won but not seen. They wait until the map takes them to show them.
    bool HasRankUps() const { return !_rankUps.empty(); }
    std::vector<ChefsJourneyRankUpSignal> TakeRankUps() { return std::exchange(_rankUps, {}); }
    // Applies the energy cap and recharge time of new ranks. Call it when their rewards have been claimed.
    void FinishRankUp();

private:
    void OnXPChanged(const XPChangedSignal& change);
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
    // All XP, claimed or not. The rewards of the ranks that they reach have been granted.
    int _totalXp = 0;
    std::vector<ChefsJourneyRankUpSignal> _rankUps;
};

} // namespace game
