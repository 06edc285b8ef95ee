#pragma once

#include <chrono>
#include <string_view>
#include <vector>

namespace game {

struct ChefsJourneyMilestoneData;

// What the content calls the features that milestones unlock.
namespace FeatureKeys {
inline constexpr std::string_view PreLevelBoosters = "pre_levels_unlock";
inline constexpr std::string_view Butcher = "butcher_unlock";
inline constexpr std::string_view Slicer = "slicer_unlock";
inline constexpr std::string_view MrFire = "mrfire_unlock";
inline constexpr std::string_view Monk = "monk_unlock";
inline constexpr std::string_view WinStreak = "streak_unlock";
inline constexpr std::string_view BetX2 = "bet_unlock_x2";
inline constexpr std::string_view BetX3 = "bet_unlock_x3";
// These are followed by a number: energy, minutes, percent.
inline constexpr std::string_view EnergyCap = "energy_cap_";
inline constexpr std::string_view EnergyRecharge = "charge_";
inline constexpr std::string_view MoneyIncrease = "money_inc_";

// Of an in-game booster, by item id. Empty for others.
std::string_view OfInGameBooster(int itemId);
} // namespace FeatureKeys

struct FeatureUnlockData {
    bool IsUnlocked = false;
    // By the last milestone.
    bool JustUnlocked = false;
};

// What the player's rank allows.
class FeatureManager {
public:
    FeatureUnlockData PreLevelBoostersUnlocked;
    FeatureUnlockData ButcherUnlocked;
    FeatureUnlockData SlicerUnlocked;
    FeatureUnlockData MrFireUnlocked;
    FeatureUnlockData MonkUnlocked;
    FeatureUnlockData WinStreakUnlocked;
    FeatureUnlockData BetX2Unlocked;
    FeatureUnlockData BetX3Unlocked;

    // On what levels pay.
    float MoneyMultiplier = 1.0f;
    int EnergyCap = 100;
    std::chrono::minutes EnergyRechargeDuration{4};

    void UnlockFeatures(const ChefsJourneyMilestoneData& milestone);
};

} // namespace game
