#pragma once

#include <chrono>
#include <optional>
#include <string_view>

namespace game {

struct ChefsJourneyMilestoneData;

// Names in the content for the features that milestones unlock.
namespace FeatureKeys {

inline constexpr std::string_view PreLevelBoosters = "pre_levels_unlock";
inline constexpr std::string_view Butcher = "butcher_unlock";
inline constexpr std::string_view Slicer = "slicer_unlock";
inline constexpr std::string_view MrFire = "mrfire_unlock";
inline constexpr std::string_view Monk = "monk_unlock";
inline constexpr std::string_view WinStreak = "streak_unlock";
inline constexpr std::string_view BetX2 = "bet_unlock_x2";
inline constexpr std::string_view BetX3 = "bet_unlock_x3";
// A number follows these prefixes: "energy_cap_20" raises the energy cap by 20, "charge_3" brings a unit of
// energy every 3 minutes, "money_inc_5" adds 5% money.
inline constexpr std::string_view EnergyCap = "energy_cap_";
inline constexpr std::string_view EnergyRecharge = "charge_";
inline constexpr std::string_view MoneyIncrease = "money_inc_";

// The number after the prefix. Nothing if the key isn't just the prefix and a positive number.
std::optional<int> GetNumber(std::string_view key, std::string_view prefix);
bool IsKnown(std::string_view key);

// The key that unlocks this in-game booster. Empty for other items.
std::string_view OfInGameBooster(int itemId);

} // namespace FeatureKeys

// Features and bonuses of the player's rank.
class FeatureManager {
public:
    bool PreLevelBoostersUnlocked = false;
    bool ButcherUnlocked = false;
    bool SlicerUnlocked = false;
    bool MrFireUnlocked = false;
    bool MonkUnlocked = false;
    bool WinStreakUnlocked = false;
    bool BetX2Unlocked = false;
    bool BetX3Unlocked = false;

    // `key` is one of FeatureKeys.
    bool IsUnlocked(std::string_view key) const;

    // The money that levels pay, in percent of what they pay without bonuses.
    int MoneyPercent = 100;
    float MoneyMultiplier() const { return static_cast<float>(MoneyPercent) / 100.0f; }
    int EnergyCap = 100;
    std::chrono::minutes EnergyRechargeDuration{4};

    void UnlockFeatures(const ChefsJourneyMilestoneData& milestone);
};

} // namespace game
