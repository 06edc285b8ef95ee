/*
 * Turns changes of the player's XP into ranks, features and rewards. The features are rebuilt from
 * all XP at the start, and from then on each XP change is judged twice: all XP, claimed or not,
 * decide whether a rank pays, and the claimed XP decide whether a milestone counts as reached on
 * screen. Paid ranks wait in a queue until they are taken, and FinishRankUp() then ends the
 * process.
 */
#include "economy/ChefsJourneyManager.h"

#include "app/bundles/AssetBundleManager.h"
#include "board/data/ItemId.h"
#include "economy/FeatureManager.h"
#include "economy/Freebies.h"
#include "economy/PlayerInventoryModel.h"
#include "economy/RewardManager.h"
#include "engine/Log.h"
#include "engine/container/SignalBus.h"

#include <algorithm>
#include <fmt/ranges.h>

namespace game {

void ChefsJourneyManager::Initialize()
{
    // If nothing is loaded, _data keeps pointing to the built-in single rank, so it is never null.
    if (const auto* data = _assetBundleManager.LoadAsset<ChefsJourneyData>("chefs_journey"))
        _data = data;
    // Sets _totalXp to the saved XP before any change arrives. If it were still 0, the first
    // change would pay a rank that was paid in an earlier session.
    OnXPReplaced();
    _bus.Subscribe(this, &ChefsJourneyManager::OnXPChanged);
}

void ChefsJourneyManager::OnXPReplaced()
{
    _totalXp = _inventory.XP.Get();
    // Starts from nothing, since the new XP may be lower than the old. This assigns to the shared
    // object, so whoever holds a reference to it sees the new features.
    _featureManager = {};
    for (const ChefsJourneyMilestoneData& milestone : _data->Milestones())
        if (milestone.IsReached(_totalXp))
            _featureManager.UnlockFeatures(milestone);
}

int ChefsJourneyManager::CurrentXp() const
{
    return _inventory.XP.GetClaimedAmount();
}

const ChefsJourneyMilestoneData& ChefsJourneyManager::GetCurrentMilestoneData() const
{
    return _data->GetMilestoneData(CurrentXp());
}

const ChefsJourneyMilestoneData& ChefsJourneyManager::GetNextMilestoneData() const
{
    return _data->GetNextMilestoneData(CurrentXp());
}

float ChefsJourneyManager::GetXPPercentForNextMilestone(int xp) const
{
    const int current = _data->GetMilestoneData(xp).XP;
    const int next = _data->GetNextMilestoneData(xp).XP;
    // Both lookups give the same milestone at the end of the list and also below the first one.
    // Returning here avoids a division by zero.
    if (next == current)
        return 0;
    return std::clamp(static_cast<float>(xp - current) / static_cast<float>(next - current), 0.0f, 1.0f);
}

// A rank pays when the player owns its XP, whether they are claimed or not, so it never pays twice.
void ChefsJourneyManager::OnXPChanged(const XPChangedSignal& change)
{
    // Has to be looked up before _totalXp is overwritten. With ranks at 1 and 5 XP, an unclaimed
    // grant of 4 to a player with 1 XP moves the total to 5 and pays; claiming these 4 later
    // leaves the total at 5 and pays nothing.
    const ChefsJourneyMilestoneData& paid = _data->GetMilestoneData(_totalXp);
    _totalXp = _inventory.XP.Get();
    if (const ChefsJourneyMilestoneData& won = _data->GetMilestoneData(_totalXp); won.XP > paid.XP)
        RankUp(paid, won);

    const ChefsJourneyMilestoneData& before = _data->GetMilestoneData(change.OldValue);
    const ChefsJourneyMilestoneData& reached = _data->GetMilestoneData(change.NewValue);
    if (change.Claimed && reached.XP > before.XP)
        _bus.Fire(ChefsJourneyMilestoneReachedSignal{before, reached, change.NewValue});
}

void ChefsJourneyManager::FinishRankUp()
{
    _inventory.ClaimEnergyFeatures();
    _bus.Fire(ChefsJourneyRankUpClaimedSignal{});
}

void ChefsJourneyManager::RankUp(const ChefsJourneyMilestoneData& from, const ChefsJourneyMilestoneData& to)
{
    // A copy, to find out below what the new rank changes. If the cap goes from 100 to 120, the
    // inventory is told 20.
    const FeatureManager before = _featureManager;
    _featureManager.UnlockFeatures(to);
    Log::I("ChefsJourneyManager", "Rank {} is reached. It unlocks: {}.", to.Index,
           to.FeatureUnlocks.empty() ? "nothing" : fmt::format("{}", fmt::join(to.FeatureUnlocks, ", ")));
    if (before.EnergyCap != _featureManager.EnergyCap ||
        before.EnergyRechargeDuration != _featureManager.EnergyRechargeDuration)
        _inventory.OnEnergyFeaturesChanged(_featureManager.EnergyCap - before.EnergyCap);

    for (const Reward& reward : to.Rewards)
        _rewardManager.GiveReward(reward, "ChefJourney", Grant::Unclaimed);
    // Freebies come only with a rank-up. OnXPReplaced() doesn't hand them out, so a restart
    // doesn't renew them.
    GiveFreebies(to);

    const ChefsJourneyRankUpSignal rankUp{from, to};
    // Queued before the signal is fired, so that a listener which calls TakeRankUps() finds this
    // rank-up too.
    _rankUps.push_back(rankUp);
    _bus.Fire(rankUp);
}

void ChefsJourneyManager::GiveFreebies(const ChefsJourneyMilestoneData& milestone)
{
    for (const std::string& key : milestone.FeatureUnlocks) {
        if (key == FeatureKeys::PreLevelBoosters)
            for (const int booster : {ItemId::Rocket, ItemId::TNT, ItemId::Discoball})
                _freebies.SetBoosterFree(booster, true);
        else if (key == FeatureKeys::BetX2)
            _freebies.SetFreeBet2XPlay(true);
        else if (key == FeatureKeys::BetX3)
            _freebies.SetTutorialBet3X(true);
        else
            for (const int booster : PlayerInventoryModel::InGameBoosterIds)
                if (key == FeatureKeys::OfInGameBooster(booster))
                    _freebies.SetBoosterFree(booster, true);
    }
}

} // namespace game
