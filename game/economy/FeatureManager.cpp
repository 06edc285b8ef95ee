/*
 * Turns the feature keys of milestones into flags and bonuses. Plain keys are looked up in one
 * table that ties each to its flag, while GetNumber takes apart the keys that end in a number.
 * UnlockFeatures applies a milestone on top of the present values, so a milestone that is applied
 * twice adds its energy cap and money bonus twice.
 */
#include "economy/FeatureManager.h"

#include "economy/ChefsJourneyData.h"
#include "economy/InGameBoosters.h"

#include <algorithm>
#include <array>
#include <charconv>

namespace game {

namespace {

struct Feature {
    std::string_view Key;
    // A pointer to a member rather than to a flag of one object, so that a constant table serves
    // every FeatureManager.
    bool FeatureManager::* IsUnlocked;
};

// A plain key without a row here is unknown to IsKnown, stays locked in IsUnlocked and is skipped
// by UnlockFeatures.
constexpr std::array features{
    Feature{FeatureKeys::PreLevelBoosters, &FeatureManager::PreLevelBoostersUnlocked},
    Feature{FeatureKeys::Butcher,          &FeatureManager::ButcherUnlocked         },
    Feature{FeatureKeys::Slicer,           &FeatureManager::SlicerUnlocked          },
    Feature{FeatureKeys::MrFire,           &FeatureManager::MrFireUnlocked          },
    Feature{FeatureKeys::Monk,             &FeatureManager::MonkUnlocked            },
    Feature{FeatureKeys::WinStreak,        &FeatureManager::WinStreakUnlocked       },
    Feature{FeatureKeys::BetX2,            &FeatureManager::BetX2Unlocked           },
    Feature{FeatureKeys::BetX3,            &FeatureManager::BetX3Unlocked           },
};

} // namespace

std::optional<int> FeatureKeys::GetNumber(std::string_view key, std::string_view prefix)
{
    if (!key.starts_with(prefix))
        return std::nullopt;
    int number = 0;
    const char* end = key.data() + key.size();
    const auto [stop, error] = std::from_chars(key.data() + prefix.size(), end, number);
    // The number has to reach the end of the key. With the prefix "energy_cap_", "energy_cap_20"
    // gives 20, while "energy_cap_20x", "energy_cap_0", "energy_cap_" and a number too large for
    // an int give nothing.
    return error == std::errc() && stop == end && number > 0 ? std::optional(number) : std::nullopt;
}

bool FeatureKeys::IsKnown(std::string_view key)
{
    return std::ranges::find(features, key, &Feature::Key) != features.end() || GetNumber(key, EnergyCap) ||
           GetNumber(key, EnergyRecharge) || GetNumber(key, MoneyIncrease);
}

std::string_view FeatureKeys::OfInGameBooster(int itemId)
{
    const InGameBooster* const booster = FindInGameBooster(itemId);
    return booster != nullptr ? booster->FeatureKey : std::string_view();
}

bool FeatureManager::IsUnlocked(std::string_view key) const
{
    const auto* const feature = std::ranges::find(features, key, &Feature::Key);
    // Keys with a number have no row in the table, so they count as locked even after their bonus
    // was added.
    return feature != features.end() && this->*feature->IsUnlocked;
}

void FeatureManager::UnlockFeatures(const ChefsJourneyMilestoneData& milestone)
{
    for (const std::string& key : milestone.FeatureUnlocks) {
        if (const auto feature = std::ranges::find(features, key, &Feature::Key); feature != features.end())
            this->*feature->IsUnlocked = true;
        // Bonuses add up: "energy_cap_50" raises the initial cap of 100 to 150, and "money_inc_5"
        // makes 105 percent of 100.
        if (const auto energy = FeatureKeys::GetNumber(key, FeatureKeys::EnergyCap))
            EnergyCap += *energy;
        if (const auto percent = FeatureKeys::GetNumber(key, FeatureKeys::MoneyIncrease))
            MoneyPercent += *percent;
        // The shortest duration wins, in whatever order the milestones come: after "charge_3", a
        // "charge_5" changes nothing.
        if (const auto minutes = FeatureKeys::GetNumber(key, FeatureKeys::EnergyRecharge))
            EnergyRechargeDuration = std::min(EnergyRechargeDuration, std::chrono::minutes(*minutes));
    }
}

} // namespace game
