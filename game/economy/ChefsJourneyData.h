#pragma once

#include "economy/Reward.h"
#include "engine/assets/AssetType.h"

#include <optional>

namespace game {

// A rank: the XP that it takes, and what it brings.
struct ChefsJourneyMilestoneData {
    // Its place among the milestones, from 0.
    int Index = column("Index");
    int XP = column("XP");
    std::vector<Reward> Rewards = column("Rewards");
    std::vector<std::string> FeatureUnlocks = column("FeatureUnlocks");

    bool IsReached(int xp) const { return xp >= XP; }
};

// The ranks that a player can reach, from a file "NAME.journey.json":
//     [
//         {"XP": 1},
//         {"XP": 8, "Rewards": [{"reward_type": "coin", "amount": 250}]},
//         {"XP": 20, "FeatureUnlocks": ["streak_unlock"]}
//     ]
class ChefsJourneyData {
public:
    // A single rank, which every player has. Used until the content is loaded.
    ChefsJourneyData();
    // Throws an exception that says what is wrong with the file.
    explicit ChefsJourneyData(const AssetFile& file);

    const std::vector<ChefsJourneyMilestoneData>& Milestones() const { return _milestones; }

    // The highest milestone that is reached with these XP.
    const ChefsJourneyMilestoneData& GetMilestoneData(int xp) const;
    // The first milestone that isn't reached with these XP; the last one if all are.
    const ChefsJourneyMilestoneData& GetNextMilestoneData(int xp) const;
    // nullopt if no milestone unlocks it.
    std::optional<int> GetXPOfFeature(std::string_view featureKey) const;

private:
    std::vector<ChefsJourneyMilestoneData> _milestones;
};

} // namespace game
