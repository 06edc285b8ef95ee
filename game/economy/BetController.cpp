/*
 * Keeps the chosen bet and the unlocked bets in the user's preferences, and holds no state itself.
 * A bet is open only if both its feature flag and its stored unlock are set; a bet of 1 needs
 * neither.
 */
#include "economy/BetController.h"

#include "app/persistence/Prefs.h"
#include "economy/FeatureManager.h"
#include "economy/PlayerInventoryModel.h"

#include <algorithm>

namespace game {

namespace {

constexpr std::string_view MultiplierKey = "bet_multiplier";

std::string UnlockedKey(int multiplier)
{
    return "bet_unlocked_x" + std::to_string(multiplier);
}

} // namespace

int BetController::CurrentMultiplier() const
{
    // Clamped on reading as well, so a stored value out of range can't reach the callers.
    return std::clamp(_userPrefs.GetInt(MultiplierKey, 1), 1, MaxBetMultiplier);
}

void BetController::SetCurrentMultiplier(int multiplier)
{
    _userPrefs.SetInt(MultiplierKey, std::clamp(multiplier, 1, MaxBetMultiplier));
}

int BetController::NextBetValue() const
{
    // After 3 comes 4, which CanBeUnlocked refuses, so the choice goes round to 1.
    const int next = CurrentMultiplier() + 1;
    return IsUnlocked(next) ? next : 1;
}

bool BetController::CanBeUnlocked(int multiplier) const
{
    return multiplier == 1 || (multiplier == 2 && _featureManager.BetX2Unlocked) ||
           (multiplier == 3 && _featureManager.BetX3Unlocked);
}

bool BetController::IsUnlocked(int multiplier) const
{
    return CanBeUnlocked(multiplier) && (multiplier == 1 || _userPrefs.GetBool(UnlockedKey(multiplier)));
}

void BetController::UnlockBetMultiplier(int multiplier)
{
    _userPrefs.SetBool(UnlockedKey(multiplier), true);
}

void BetController::CheckIfCurrentBetUsableWithCurrentEnergy()
{
    int bet = IsUnlocked(CurrentMultiplier()) ? CurrentMultiplier() : 1;
    // Ends at 1 without asking for energy, as there is no lower bet.
    while (bet > 1 && !_inventory.HasEnoughEnergy(bet))
        --bet;
    SetCurrentMultiplier(bet);
}

} // namespace game
