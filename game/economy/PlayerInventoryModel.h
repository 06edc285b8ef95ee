#pragma once

#include "economy/EnergyInventoryItem.h"
#include "economy/UnlimitedInventoryItem.h"
#include "engine/Forward.h"
#include "engine/Hooks.h"

#include <array>
#include <optional>

namespace game {

class BetController;
class ChefsJourneyManager;
class Freebies;
class FeatureManager;
struct GameStateModel;
struct InGameBoosterNetworkModel;
struct PreLevelBoosterNetworkModel;

// All that the player owns. It is initialized before what else the scene has.
class PlayerInventoryModel : public Initializable {
public:
    static constexpr int EnergySpendAmountPerLevel = 10;
    static constexpr std::array<int, 4> PreLevelBoosterIds{21, 22, 23, 24};
    static constexpr std::array<int, 4> InGameBoosterIds{1001, 1002, 1003, 1004};

    void Initialize() override;

    CountableInventoryItem Coin;
    CountableInventoryItem Money;
    CountableInventoryItem XP;
    EnergyInventoryItem Energy;
    // While it is active, levels pay twice the money.
    LimitedTimeInventoryItem MoneyMultiplier;

    // By item id. Throw where there is no such booster.
    UnlimitedInventoryItem& PreLevelBooster(int itemId);
    CountableInventoryItem& InGameBooster(int itemId);
    // In coins, for one. Some can't be bought.
    static std::optional<int> GetPreLevelBoosterCoinCost(int itemId);

    bool HasEnoughEnergy(int betMultiplier) const;
    int GetLevelEnergyCostWithCurrentBet() const;
    // Pays for the level.
    void LevelStarted();
    // For a level that can't go on.
    void GiveEnergyBack(int betMultiplier);

    // In money, on the map.
    int GetTileCost(int rawCost) const;
    bool CanOpenTile(int rawCost) const { return Money.HaveEnough(GetTileCost(rawCost)); }
    float TileCostMultiplier = 1.0f;

    // A rank-up may bring a higher cap and faster refills. The energy takes them over when the player sees
    // the rank-up, or else at the next start, and is filled up then; above the cap, it grows as the cap does.
    void OnEnergyFeaturesChanged(int capIncrease);
    void ClaimEnergyFeatures();

    std::vector<PreLevelBoosterNetworkModel> GetPreLevelBoosterNetworkModel() const;
    std::vector<InGameBoosterNetworkModel> GetInGameBoosterNetworkModel() const;
    // The state must be without fault.
    void Update(const GameStateModel& state);

private:
    void InitializeBoosters();
    void OnSecond();

    BetController& _betController = inject;
    ChefsJourneyManager& _chefsJourneyManager = inject;
    FeatureManager& _featureManager = inject;
    Freebies& _freebies = inject;
    InventoryVersion& _version = inject;
    SignalBus& _bus = inject;
    UserPrefs& _userPrefs = inject;

    std::array<UnlimitedInventoryItem, PreLevelBoosterIds.size()> _preLevelBoosters;
    std::array<CountableInventoryItem, InGameBoosterIds.size()> _inGameBoosters;
};

} // namespace game
