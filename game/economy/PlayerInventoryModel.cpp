#include "economy/PlayerInventoryModel.h"

#include "app/persistence/Prefs.h"
#include "app/time/DeferCallService.h"
#include "board/data/ItemId.h"
#include "economy/BetController.h"
#include "economy/ChefsJourneyManager.h"
#include "economy/FeatureManager.h"
#include "economy/Freebies.h"
#include "economy/GameStateModel.h"
#include "economy/InGameBoosters.h"
#include "economy/InventoryVersion.h"
#include "engine/container/SignalBus.h"

#include <algorithm>
#include <cmath>
#include <fmt/format.h>

namespace game {

namespace {

constexpr int InitialCoinAmount = 2000;
constexpr int InitialXpAmount = 1;
constexpr int InitialBoosterCount = 1;

// The names of the boosters in saves, in the order of PreLevelBoosterIds.
constexpr std::array<const char*, 4> preLevelBoosterKeys{"Helibomb", "Rocket", "TNT", "Discoball"};

// The growth of the energy cap that ClaimEnergyFeatures still has to apply. The key exists, perhaps with 0,
// while a change of the energy features is due.
constexpr std::string_view EnergyIncreaseKey = "cached_energy_increment";

template <class Signal> CountableInventoryItem::OnChanged Telling(SignalBus& bus)
{
    return [&bus](const AmountChange& change) { bus.Fire(Signal{change}); };
}

// `ids` holds the ids of `boosters`, in the same order.
template <std::size_t count, class Booster>
Booster* Find(std::array<Booster, count>& boosters, const std::array<int, count>& ids, std::optional<int> id)
{
    const auto found = std::ranges::find(ids, id);
    return found != ids.end() ? &boosters[static_cast<std::size_t>(found - ids.begin())] : nullptr;
}

template <class Booster> Booster& Require(Booster* booster, int id)
{
    return booster != nullptr ? *booster
                              : throw std::invalid_argument(fmt::format("Nobody can own a booster {}.", id));
}

} // namespace

void PlayerInventoryModel::Initialize()
{
    const std::int64_t version = _version.Get();
    XP.Initialize("XP", InitialXpAmount, Telling<XPChangedSignal>(_bus));
    // Unlocks the features on which Energy depends.
    _chefsJourneyManager.Initialize();
    Coin.Initialize("Coin", InitialCoinAmount, Telling<CoinChangedSignal>(_bus));
    Money.Initialize("Money", 0, Telling<MoneyChangedSignal>(_bus));
    MoneyMultiplier.Initialize(
        "MoneyX2",
        {.Activated = [this] { _bus.Fire(MoneyMultiplierActivatedSignal()); },
         .Updated = [this](const RemainingTimeUpdate& time) { _bus.Fire(MoneyMultiplierTimeUpdate{time}); },
         .Deactivated = [this] { _bus.Fire(MoneyMultiplierDeactivatedSignal()); }});
    Energy.Initialize(_featureManager.EnergyRechargeDuration, _featureManager.EnergyCap - CapIncrease());
    ClaimEnergyFeatures();
    InitializeBoosters();
    // Claiming what the player hasn't seen before the game ended has raised it. A device that was only
    // started must not seem to be ahead of the one on which he has gone on.
    _version.Set(version);
    // Deferred calls stop before the player's progress is replaced, so no old amounts get into the new one.
    _deferCallService.RepeatedDeferCall(this, std::chrono::seconds(1), [this] { OnSecond(); });
}

void PlayerInventoryModel::InitializeBoosters()
{
    for (std::size_t i = 0; i < _preLevelBoosters.size(); ++i) {
        const int id = PreLevelBoosterIds[i];
        _preLevelBoosters[i].Initialize(
            preLevelBoosterKeys[i], InitialBoosterCount,
            [this, id](const AmountChange& change) { _bus.Fire(PreLevelBoosterChangedSignal{change, id}); },
            {.Updated =
                 [this, id](const RemainingTimeUpdate& time) {
                     _bus.Fire(PreLevelBoosterRemainingLimitedTimeUpdatedSignal{time, id});
                 },
             .Deactivated = [this, id] { _bus.Fire(PreLevelBoosterLimitedTimeDeactivatedSignal{id}); }});
    }
    for (std::size_t i = 0; i < _inGameBoosters.size(); ++i) {
        const int id = InGameBoosterIds[i];
        _inGameBoosters[i].Initialize(
            inGameBoosters[i].InventoryKey, InitialBoosterCount,
            [this, id](const AmountChange& change) { _bus.Fire(BoosterChangedSignal{change, id}); });
    }
}

void PlayerInventoryModel::OnSecond()
{
    Energy.OnSecond();
    MoneyMultiplier.OnSecond();
    for (UnlimitedInventoryItem& booster : _preLevelBoosters)
        booster.UnlimitedTime.OnSecond();
}

UnlimitedInventoryItem& PlayerInventoryModel::PreLevelBooster(int itemId)
{
    return Require(Find(_preLevelBoosters, PreLevelBoosterIds, itemId), itemId);
}

CountableInventoryItem& PlayerInventoryModel::InGameBooster(int itemId)
{
    return Require(Find(_inGameBoosters, InGameBoosterIds, itemId), itemId);
}

int PlayerInventoryModel::GetLevelEnergyCostWithCurrentBet() const
{
    return _betController.CurrentMultiplier() * EnergySpendAmountPerLevel;
}

bool PlayerInventoryModel::HasEnoughEnergy(int betMultiplier) const
{
    return (betMultiplier == 2 && _freebies.FreeBet2XPlay()) ||
           Energy.EnergyCount() >= betMultiplier * EnergySpendAmountPerLevel;
}

void PlayerInventoryModel::LevelStarted()
{
    if (_betController.CurrentMultiplier() == 2 && _freebies.FreeBet2XPlay())
        _freebies.SetFreeBet2XPlay(false);
    else
        Energy.Spend(GetLevelEnergyCostWithCurrentBet());
}

void PlayerInventoryModel::GiveEnergyBack(int betMultiplier)
{
    Energy.Increment(betMultiplier * EnergySpendAmountPerLevel);
}

int PlayerInventoryModel::GetTileCost(int rawCost) const
{
    return static_cast<int>(std::floor(TileCostMultiplier * static_cast<float>(rawCost)));
}

int PlayerInventoryModel::CapIncrease() const
{
    return std::clamp(_userPrefs.GetInt(EnergyIncreaseKey), 0, _featureManager.EnergyCap);
}

void PlayerInventoryModel::OnEnergyFeaturesChanged(int capIncrease)
{
    _userPrefs.SetInt(EnergyIncreaseKey, CapIncrease() + capIncrease);
}

void PlayerInventoryModel::ClaimEnergyFeatures()
{
    Energy.ChangeRefill(_featureManager.EnergyRechargeDuration, _featureManager.EnergyCap);
    if (!_userPrefs.ContainsKey(EnergyIncreaseKey))
        return;
    const int capIncrease = CapIncrease();
    _userPrefs.Delete(EnergyIncreaseKey);
    if (!Energy.SetFull())
        Energy.Increment(capIncrease);
}

int PlayerInventoryModel::GetGrantedEnergy() const
{
    const int granted = Energy.Get() + (_freebies.FreeBet2XPlay() ? 2 * EnergySpendAmountPerLevel : 0);
    if (!_userPrefs.ContainsKey(EnergyIncreaseKey))
        return granted;
    const int missing = _featureManager.EnergyCap - Energy.EnergyCount();
    return granted + (missing > 0 ? missing : CapIncrease());
}

std::vector<PreLevelBoosterNetworkModel> PlayerInventoryModel::GetPreLevelBoosterNetworkModel() const
{
    std::vector<PreLevelBoosterNetworkModel> boosters;
    for (std::size_t i = 0; i < _preLevelBoosters.size(); ++i)
        boosters.push_back({.BoosterType = std::string(ItemId::GetServerName(PreLevelBoosterIds[i])),
                            .BoosterCount = _preLevelBoosters[i].GetAmount() +
                                            (_freebies.IsBoosterFree(PreLevelBoosterIds[i]) ? 1 : 0),
                            .BoosterExpiry = _preLevelBoosters[i].UnlimitedTime.GetGrantedEndTime()});
    return boosters;
}

std::vector<InGameBoosterNetworkModel> PlayerInventoryModel::GetInGameBoosterNetworkModel() const
{
    std::vector<InGameBoosterNetworkModel> boosters;
    for (std::size_t i = 0; i < _inGameBoosters.size(); ++i)
        boosters.push_back({.BoosterType = std::string(ItemId::GetServerName(InGameBoosterIds[i])),
                            .BoosterCount = _inGameBoosters[i].Get() +
                                            (_freebies.IsBoosterFree(InGameBoosterIds[i]) ? 1 : 0)});
    return boosters;
}

void PlayerInventoryModel::Update(const GameStateModel& state)
{
    Coin.Set(*state.Coin);
    Money.Set(*state.Money);
    XP.Set(*state.XP);
    _chefsJourneyManager.OnXPReplaced();
    // The player has seen on his other device how these bets unlock.
    for (int bet = 2; bet <= BetController::MaxBetMultiplier; ++bet)
        if (_betController.CanBeUnlocked(bet))
            _betController.UnlockBetMultiplier(bet);
    Energy.ChangeRefill(_featureManager.EnergyRechargeDuration, _featureManager.EnergyCap);
    Energy.Set(*state.Energy, state.EnergyRefillTime);
    UpdateBoosters(state);
    // Last, since all of the above has raised it. A device that has only taken over a progress must not seem
    // to be ahead of the one on which the player goes on.
    _version.Set(*state.InventoryVersion);
    _version.SetSaved(*state.InventoryVersion);
}

// Skips boosters that this version of the game doesn't know.
void PlayerInventoryModel::UpdateBoosters(const GameStateModel& state)
{
    if (state.PreLevelBoosterData)
        for (const auto& [type, count, expiry] : *state.PreLevelBoosterData)
            if (auto* booster = Find(_preLevelBoosters, PreLevelBoosterIds, ItemId::FindByServerName(type))) {
                booster->SetAmount(count);
                booster->UnlimitedTime.SetEndTime(expiry.value_or(Date()));
            }
    if (state.InGameBoosterData)
        for (const auto& [type, count] : *state.InGameBoosterData)
            if (auto* booster = Find(_inGameBoosters, InGameBoosterIds, ItemId::FindByServerName(type)))
                booster->Set(count);
}

} // namespace game
