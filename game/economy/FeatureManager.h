#pragma once

#include <chrono>
#include <optional>
#include <string_view>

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
// These are followed by a number: so many more energy, the minutes until one comes back, so many percent more
// money.
inline constexpr std::string_view EnergyCap = "energy_cap_";
inline constexpr std::string_view EnergyRecharge = "charge_";
inline constexpr std::string_view MoneyIncrease = "money_inc_";

// Nothing where the key doesn't consist of the prefix and a number above zero.
std::optional<int> GetNumber(std::string_view key, std::string_view prefix);
bool IsKnown(std::string_view key);

// Of an in-game booster, by item id. Empty for others.
std::string_view OfInGameBooster(int itemId);

} // namespace FeatureKeys

// What the player's rank allows.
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

    // One of those above, by its key.
    bool IsUnlocked(std::string_view key) const;

    // Of what levels pay without a rank.
    int MoneyPercent = 100;
    float MoneyMultiplier() const { return static_cast<float>(MoneyPercent) / 100.0f; }
    int EnergyCap = 100;
    std::chrono::minutes EnergyRechargeDuration{4};

    void UnlockFeatures(const ChefsJourneyMilestoneData& milestone);
};

} // namespace game
