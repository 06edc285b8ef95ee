#pragma once

#include "engine/container/Inject.h"

namespace game {

using namespace engine;

class PlayerInventoryModel;
class UserPrefs;
class FeatureManager;

// The player may bet on the next level: it costs and pays twice or three times as much.
class BetController {
public:
    static constexpr int MaxBetMultiplier = 3;

    // From 1 to 3. Kept for the levels that follow.
    int CurrentMultiplier() const;
    void SetCurrentMultiplier(int multiplier);
    // The next higher bet; 1 if that is locked or doesn't exist.
    int NextBetValue() const;

    // Whether the player's rank allows this bet.
    bool CanBeUnlocked(int multiplier) const;
    // Whether the player can choose this bet: his rank allows it, and UnlockBetMultiplier was called for it.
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
