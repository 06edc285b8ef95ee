#pragma once

#include "economy/ChefsJourneyData.h"
#include "engine/Forward.h"
#include "engine/Inject.h"

namespace game {

class AssetBundleManager;
class Freebies;
class PlayerInventoryModel;
class RewardManager;
class FeatureManager;
struct XPChangedSignal;

// The player has won a higher rank. Its features are there and its rewards are granted, but the player
// doesn't know yet.
struct ChefsJourneyRankUpSignal {
    ChefsJourneyMilestoneData OldMilestone;
    ChefsJourneyMilestoneData NewMilestone;
};

// The player sees XP that are enough for a higher rank.
struct ChefsJourneyMilestoneReachedSignal {
    ChefsJourneyMilestoneData OldMilestone;
    ChefsJourneyMilestoneData NewMilestone;
    int CurrentXp = 0;
};

// Every level brings XP, and these bring ranks, each with its rewards and features.
class ChefsJourneyManager {
public:
    // Called by the inventory as soon as it knows the XP.
    void Initialize();

    // What the player sees.
    int CurrentXp() const;
    const ChefsJourneyData& Data() const { return *_data; }
    const ChefsJourneyMilestoneData& GetCurrentMilestoneData() const;
    const ChefsJourneyMilestoneData& GetNextMilestoneData() const;
    // How much of the way to the next one is done, from 0 to 1. 0 when all are reached.
    float GetXPPercentForNextMilestone() const { return GetXPPercentForNextMilestone(CurrentXp()); }
    float GetXPPercentForNextMilestone(int xp) const;

    // The rank-up that the player is yet to see, for whoever shows it now.
    std::optional<ChefsJourneyRankUpSignal> TakeRankUp();

private:
    void OnXPChanged(const XPChangedSignal& change);
    void RankUp(const ChefsJourneyMilestoneData& from, const ChefsJourneyMilestoneData& to);
    void GiveFreebies(const ChefsJourneyMilestoneData& milestone);
    void UnlockReachedFeatures();

    AssetBundleManager& _assetBundleManager = inject;
    FeatureManager& _featureManager = inject;
    Freebies& _freebies = inject;
    PlayerInventoryModel& _inventory = inject;
    RewardManager& _rewardManager = inject;
    SignalBus& _bus = inject;

    ChefsJourneyData _noData;
    const ChefsJourneyData* _data = &_noData;
    // The highest rank whose rewards the player has.
    int _paidXp = 0;
    std::optional<ChefsJourneyRankUpSignal> _rankUp;
};

} // namespace game
