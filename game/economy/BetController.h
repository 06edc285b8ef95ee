#pragma once

#include "engine/Inject.h"

namespace game {

using namespace engine;

class PlayerInventoryModel;
class UserPrefs;
class FeatureManager;

// The player may bet on the next level: it costs and pays twice or three times as much.
class BetController {
public:
    static constexpr int MaxBetMultiplier = 3;

    // From 1 to 3. It stays for further levels.
    int CurrentMultiplier() const;
    void SetCurrentMultiplier(int multiplier);
    // The next higher one, and after the highest, or where that is locked, 1.
    int NextBetValue() const;

    // The chef's journey allows it.
    bool CanBeUnlocked(int multiplier) const;
    // And the player has been shown how.
    bool IsUnlocked(int multiplier) const;
    void UnlockBetMultiplier(int multiplier);

    // Lowers the bet to one that the player has the energy for.
    void CheckIfCurrentBetUsableWithCurrentEnergy();

private:
    FeatureManager& _featureManager = inject;
    PlayerInventoryModel& _inventory = inject;
    UserPrefs& _userPrefs = inject;
};

} // namespace game
