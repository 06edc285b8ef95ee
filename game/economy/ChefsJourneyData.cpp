/*
 * Loads the list of ranks from JSON and tells which rank belongs to an amount of XP. The
 * constructor parses the file, numbers the milestones and throws at the first rule they break.
 * Since it insists on a non-empty list with strictly rising XP, the lookups can search it in
 * halves and return references without a check for an empty list.
 */
#include "economy/ChefsJourneyData.h"

#include "economy/FeatureManager.h"

#include <algorithm>
#include <fmt/format.h>
#include <iterator>
#include <limits>

namespace game {

namespace {

// The most XP from one win below the milestone, given by the highest bet unlocked by then.
int MostXpPerLevel(const std::vector<ChefsJourneyMilestoneData>& milestones, std::size_t below)
{
    // A win counts as at least 1 XP, so two milestones with the same XP, or in falling order, are
    // refused as well. The binary searches below need that order.
    int most = 1;
    for (std::size_t i = 0; i < below; ++i)
        for (const std::string& key : milestones[i].FeatureUnlocks)
            most = std::max(most, key == FeatureKeys::BetX3 ? 3 : key == FeatureKeys::BetX2 ? 2 : 1);
    return most;
}

void CheckRewards(const ChefsJourneyMilestoneData& milestone)
{
    for (const Reward& reward : milestone.Rewards)
        if (reward.Type == RewardTypes::XP || GetRewardCategory(reward.Type) == RewardVisualCategory::None)
            throw std::runtime_error(
                fmt::format("the milestone at {} XP pays what no milestone can pay", milestone.XP));
}

void CheckFeatures(const std::vector<ChefsJourneyMilestoneData>& milestones)
{
    // Starts at the largest int so that the first recharge time passes. Each later one, across all
    // milestones in order, has to be smaller than the one before.
    int recharge = std::numeric_limits<int>::max();
    for (const ChefsJourneyMilestoneData& milestone : milestones)
        for (const std::string& key : milestone.FeatureUnlocks) {
            if (!FeatureKeys::IsKnown(key))
                throw std::runtime_error("there is no feature '" + key + "'");
            if (const auto minutes = FeatureKeys::GetNumber(key, FeatureKeys::EnergyRecharge)) {
                if (*minutes >= recharge)
                    throw std::runtime_error("'" + key + "' makes energy come back no faster");
                recharge = *minutes;
            }
        }
}

} // namespace

REGISTER_ASSET(ChefsJourneyData, ".journey.json");

// One default milestone keeps the list non-empty, so both lookups have something to return before
// any content is loaded.
ChefsJourneyData::ChefsJourneyData() : _milestones(1) {}

ChefsJourneyData::ChefsJourneyData(const AssetFile& file)
{
    auto milestones = FromJson<std::vector<ChefsJourneyMilestoneData>>(file.Content, file.Key);
    if (!milestones)
        throw std::runtime_error(milestones.Error());
    _milestones = std::move(*milestones);
    if (_milestones.empty() || _milestones.front().XP > 1)
        throw std::runtime_error("everybody has a rank, so the first milestone is at 1 XP at most");

    // Whoever jumps over milestone i - 1 starts below it, so only the unlocks before it count, not
    // its own. With BetX3 at 1 XP and milestones at 4 and 6, a win could lead from 3 to 6, and 6 -
    // 4 = 2 is less than 3, so the file is refused.
    for (std::size_t i = 0; i < _milestones.size(); ++i) {
        _milestones[i].Index = static_cast<int>(i);
        // A single win must not skip a milestone, since ChefsJourneyManager only grants the rewards of the
        // highest one reached.
        if (i > 0 && _milestones[i].XP - _milestones[i - 1].XP < MostXpPerLevel(_milestones, i - 1))
            throw std::runtime_error(
                fmt::format("the milestone at {} XP can be jumped over: the next one is too near",
                            _milestones[i - 1].XP));
        CheckRewards(_milestones[i]);
    }
    CheckFeatures(_milestones);
}

const ChefsJourneyMilestoneData& ChefsJourneyData::GetMilestoneData(int xp) const
{
    const auto next = std::ranges::upper_bound(_milestones, xp, {}, &ChefsJourneyMilestoneData::XP);
    // With fewer XP than the first milestone takes, there is nothing before `next`, and the first
    // milestone is returned although it isn't reached.
    return next == _milestones.begin() ? *next : *std::prev(next);
}

const ChefsJourneyMilestoneData& ChefsJourneyData::GetNextMilestoneData(int xp) const
{
    const auto next = std::ranges::upper_bound(_milestones, xp, {}, &ChefsJourneyMilestoneData::XP);
    return next == _milestones.end() ? _milestones.back() : *next;
}

std::optional<int> ChefsJourneyData::GetXPOfFeature(std::string_view featureKey) const
{
    // Several milestones may list the same key. As their XP rise, the first match is the cheapest.
    for (const ChefsJourneyMilestoneData& milestone : _milestones)
        if (std::ranges::find(milestone.FeatureUnlocks, featureKey) != milestone.FeatureUnlocks.end())
            return milestone.XP;
    return std::nullopt;
}

} // namespace game
