#pragma once

#include "board/data/ItemId.h"
#include "economy/EnergyInventoryItem.h"
#include "economy/InGameBoosters.h"
#include "economy/UnlimitedInventoryItem.h"
#include "engine/Forward.h"
#include "engine/container/Hooks.h"

#include <algorithm>
#include <array>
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
    // Item ids, in the order in which the boosters are shown and sent to the server.
    static constexpr std::array PreLevelBoosterIds{ItemId::Helibomb, ItemId::Rocket, ItemId::TNT,
                                                   ItemId::Discoball};
    static constexpr auto InGameBoosterIds = [] {
        std::array<int, inGameBoosters.size()> ids{};
        std::ranges::transform(inGameBoosters, ids.begin(), &InGameBooster::ItemId);
        return ids;
    }();

    void Initialize() override;

    CountableInventoryItem Coin;
    CountableInventoryItem Money;
    CountableInventoryItem XP;
    EnergyInventoryItem Energy;
    // While it is active, levels pay twice the money. Nothing in the game activates it yet.
    LimitedTimeInventoryItem MoneyMultiplier;
    // Throw where there is no such booster.
    UnlimitedInventoryItem& PreLevelBooster(int itemId);
    CountableInventoryItem& InGameBooster(int itemId);

    int GetLevelEnergyCostWithCurrentBet() const;
    bool HasEnoughEnergy(int betMultiplier) const;
    // Takes the energy for a level at the current bet, or uses up the free double bet.
    void LevelStarted();
    // Gives back the energy of a level that ended without the player's fault: no moves were possible any
    // more, or all scenes were reloaded.
    void GiveEnergyBack(int betMultiplier);

    int GetTileCost(int rawCost) const;
    bool CanOpenTile(int rawCost) const { return Money.HaveEnough(GetTileCost(rawCost)); }
    float TileCostMultiplier = 1.0f;

    // Notes that a rank has changed the energy cap or the recharge time. ClaimEnergyFeatures applies that and
    // fills up the energy: when the player has seen the rank-up, or at the next start of the game.
    void OnEnergyFeaturesChanged(int capIncrease);
    void ClaimEnergyFeatures();

    // What the player would find on another device: with all that he hasn't claimed yet, and with a booster
    // or the energy for a level in place of each free first use.
    int GetGrantedEnergy() const;
    std::vector<PreLevelBoosterNetworkModel> GetPreLevelBoosterNetworkModel() const;
    std::vector<InGameBoosterNetworkModel> GetInGameBoosterNetworkModel() const;
    // FindFault(state) has to be empty.
    void Update(const GameStateModel& state);

private:
    // The growth of the energy cap that isn't claimed yet.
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
