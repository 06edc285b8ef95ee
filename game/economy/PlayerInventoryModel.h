#pragma once

#include "economy/EnergyInventoryItem.h"
#include "economy/UnlimitedInventoryItem.h"
#include "engine/Forward.h"
#include "engine/Hooks.h"

#include <array>
#include <optional>
#include <vector>

namespace game {

class BetController;
class ChefsJourneyManager;
class DeferCallService;
class FeatureManager;
class Freebies;
struct GameStateModel;
struct InGameBoosterNetworkModel;
struct PreLevelBoosterNetworkModel;

// All that the player owns. It is there before the other services of its scene are initialized.
class PlayerInventoryModel : public Initializable {
public:
    static constexpr int EnergySpendAmountPerLevel = 10;
    // By item id, in the order in which they are shown and sent.
    static constexpr std::array<int, 4> PreLevelBoosterIds{21, 22, 23, 24};
    static constexpr std::array<int, 4> InGameBoosterIds{1001, 1002, 1003, 1004};

    void Initialize() override;

    CountableInventoryItem Coin;
    CountableInventoryItem Money;
    CountableInventoryItem XP;
    EnergyInventoryItem Energy;
    // While it is active, levels pay twice the money.
    LimitedTimeInventoryItem MoneyMultiplier;
    // Throw where there is no such booster.
    UnlimitedInventoryItem& PreLevelBooster(int itemId);
    CountableInventoryItem& InGameBooster(int itemId);
    // For one. Nothing where coins don't buy it.
    static std::optional<int> GetPreLevelBoosterCoinCost(int itemId);

    int GetLevelEnergyCostWithCurrentBet() const;
    bool HasEnoughEnergy(int betMultiplier) const;
    // As the player reads it, when he hasn't enough.
    std::string GetTimeUntilEnoughEnergy(int betMultiplier) const;
    // Pays for the level.
    void LevelStarted();
    // For a level that can't go on.
    void GiveEnergyBack(int betMultiplier);

    int GetTileCost(int rawCost) const;
    bool CanOpenTile(int rawCost) const { return Money.HaveEnough(GetTileCost(rawCost)); }
    float TileCostMultiplier = 1.0f;

    // A rank has changed how energy comes back. That begins when the player sees the rank-up, or with the
    // next start of the game. Then the energy is filled up too, or grows as the cap does where it is above.
    void OnEnergyFeaturesChanged(int capIncrease);
    void ClaimEnergyFeatures();

    std::vector<PreLevelBoosterNetworkModel> GetPreLevelBoosterNetworkModel() const;
    std::vector<InGameBoosterNetworkModel> GetInGameBoosterNetworkModel() const;
    // Without a fault in the state: see FindFault.
    void Update(const GameStateModel& state);

private:
    // Energy that waits for a greater cap to be claimed.
    int CapIncrease() const;
    void InitializeBoosters();
    void UpdateBoosters(const GameStateModel& state);
    void OnSecond();

    BetController& _betController = inject;
    ChefsJourneyManager& _chefsJourneyManager = inject;
    DeferCallService& _deferCallService = inject;
    FeatureManager& _featureManager = inject;
    Freebies& _freebies = inject;
    InventoryVersion& _version = inject;
    SignalBus& _bus = inject;
    UserPrefs& _userPrefs = inject;

    std::array<UnlimitedInventoryItem, PreLevelBoosterIds.size()> _preLevelBoosters;
    std::array<CountableInventoryItem, InGameBoosterIds.size()> _inGameBoosters;
};

} // namespace game
