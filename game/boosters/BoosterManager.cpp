/*
 * Takes a booster from the press of its button to its use. OnBoosterSelected makes sure that there
 * is one to use, by paying or through the shop; UseBooster then shows the BoosterScreen or asks
 * for the use at once. OnBoosterUseRequested starts the transaction, and OnBoosterUseResponse
 * settles the account. Coins are spent on selection, the booster itself only after a success, so a
 * cancelled one stays in the inventory. _isScreenShown pairs each hiding of the game's screen with
 * one return.
 */
#include "boosters/BoosterManager.h"

#include "board/data/ItemId.h"
#include "board/data/LevelPlacementData.h"
#include "board/data/LevelStatusData.h"
#include "board/level/GameplayBackgroundDarkener.h"
#include "board/level/LastPlayedLevelData.h"
#include "board/level/Level.h"
#include "board/level/LevelInputSystem.h"
#include "board/transactions/LevelSettleData.h"
#include "board/transactions/TransactionManager.h"
#include "boosters/BoosterScreen.h"
#include "boosters/ChilibombTransaction.h"
#include "boosters/CutterTransaction.h"
#include "boosters/HammerTransaction.h"
#include "boosters/LadleTransaction.h"
#include "economy/BoosterPrices.h"
#include "economy/Freebies.h"
#include "economy/GameDemoModel.h"
#include "economy/InGameBoosters.h"
#include "economy/PlayerInventoryModel.h"
#include "economy/shop/ShopRequestData.h"
#include "engine/Frame.h"
#include "engine/assets/ContentCheck.h"
#include "engine/container/SignalBus.h"
#include "engine/graphics/Camera.h"
#include "level_scene/LevelSceneSignals.h"
#include "mechanics/PossibleMatchData.h"
#include "online/ServerManager.h"
#include "online/commands/SaveCommand.h"
#include "ui/audio/AudioManager.h"
#include "ui/popups/PopupManager.h"

#include <utility>

namespace game {

namespace {

// A missing table, a missing price and a price of 0 or less are all refused, each booster by its
// own message.
void CheckBoosterPrices(ContentCheck& check)
{
    const auto* const table = check.Find<TextAsset>(BoosterPrices::Key);
    for (const InGameBooster& booster : inGameBoosters)
        if (table == nullptr || BoosterPrices::Find(*table, booster.ItemId).value_or(0) <= 0)
            check.Refuse("{} has no price for the {}", BoosterPrices::Key,
                         ItemId::GetServerName(booster.ItemId));
}
REGISTER_CHECK(CheckBoosterPrices);

} // namespace

void BoosterManager::Initialize()
{
    _bus.Subscribe(this, &BoosterManager::OnBoosterSelected);
    // This handler takes no signal, so its type has to be named; the others show it by their
    // parameter.
    _bus.Subscribe<BoosterSelectionCancelledSignal>(this, &BoosterManager::OnBoosterSelectionCancelled);
    _bus.Subscribe(this, &BoosterManager::OnBoosterUseRequested);
    _bus.Subscribe(this, &BoosterManager::OnBoosterUseResponse);
}

int BoosterManager::GetBoosterCoinCost(int boosterId) const
{
    return _boosterPrices.Find(boosterId).value_or(-1);
}

bool BoosterManager::CanUseBooster() const
{
    // The board may still look settled when a move waits for the end of the game loop, hence the
    // last check.
    return _levelSettleData.IsSettled && _possibleMatchData.State == PossibleMatchData::SearchState::Ready &&
           _level.IsValidInputState() && !_levelInputSystem.IsLocked() && !_tm.HasPostGameLoopTransactions();
}

void BoosterManager::OnBoosterSelected(const BoosterSelectedSignal& signal)
{
    const int id = signal.BoosterId;
    // UseBooster and OpenShop rely on this check: they use what FindInGameBooster returns without
    // another.
    if (FindInGameBooster(id) == nullptr || !CanUseBooster())
        return;
    // The order spares the coins: TryBuy runs only if the booster is neither free nor owned.
    if (IsFree(id) || _inventory.InGameBooster(id).HaveEnough(1) || TryBuy(id))
        UseBooster(id);
    else
        OpenShop(id);
}

// In demo mode all boosters are free.
bool BoosterManager::IsFree(int boosterId) const
{
    return _demoModel.IsDemo || _freebies.IsBoosterFree(boosterId);
}

bool BoosterManager::TryBuy(int boosterId)
{
    const int cost = GetBoosterCoinCost(boosterId);
    // An item without a price costs -1 and can't be bought.
    if (cost < 0 || !_inventory.Coin.HaveEnough(cost))
        return false;
    _inventory.Coin.Decrement(cost);
    // The bought booster goes through the inventory, where Consume later takes it out: 0 becomes 1
    // now and 0 again after the use.
    _inventory.InGameBooster(boosterId).Increment(1);
    Launch(_serverManager.Execute<BoosterSaveCommand>());
    return true;
}

void BoosterManager::OpenShop(int boosterId)
{
    _popupManager.Show(
        "shop", ShopRequestData{.CoinNeeded = _inventory.Coin.GetNeededAmount(GetBoosterCoinCost(boosterId)),
                                .Trigger = ShopOpenTrigger::InGameBoosters,
                                .TriggerDetails = std::string(FindInGameBooster(boosterId)->Cook),
                                .PostPurchaseAction = [this, boosterId] { OnPostPurchase(boosterId); }});
}

// The purchase may have contained the booster itself.
void BoosterManager::OnPostPurchase(int boosterId)
{
    // If the coins still don't suffice, nothing more happens; the player has to select the booster
    // again.
    if (_inventory.InGameBooster(boosterId).HaveEnough(1) || TryBuy(boosterId))
        UseBooster(boosterId);
}

// An aimed booster gets its request from the touch on the screen; for the others ScreenPosition
// stays unset, as they don't use the cell.
void BoosterManager::UseBooster(int boosterId)
{
    if (FindInGameBooster(boosterId)->IsAimed)
        ShowBoosterScreen(boosterId);
    else
        _bus.Fire(BoosterUseRequestSignal{.BoosterId = boosterId});
}

void BoosterManager::ShowBoosterScreen(int boosterId)
{
    // A second call changes nothing, so the signals below aren't sent twice.
    if (std::exchange(_isScreenShown, true))
        return;
    _bus.Fire(SetHintStateSignal{.Owner = this, .IsEnabled = false});
    _boosterScreen.Show(boosterId);
    _bus.Fire(HideGameScreenSignal{});
    // Darkens only what lies behind the board.
    _darkener.DarkenGameplay(Color::FromHex(0x040405, 0.78f), 100ms, SortingLayer::BoardBackground,
                             SnappingType::Floor);
}

Task<> BoosterManager::ShowGameScreen()
{
    // Cleared before the fade, not after: a booster chosen during those 150 ms can then set it
    // again through ShowBoosterScreen, and the check below sees that.
    if (!std::exchange(_isScreenShown, false))
        co_return;
    constexpr Seconds fading = 150ms;
    _bus.Fire(SetHintStateSignal{.Owner = this, .IsEnabled = true});
    _darkener.RemoveDarkening(fading);
    co_await _boosterScreen.Hide(fading);
    // The player may already use another booster.
    if (!_isScreenShown)
        _bus.Fire(ShowGameScreenSignal{.Duration = fading});
}

void BoosterManager::OnBoosterSelectionCancelled()
{
    // The second tap of a double tap on the exit would otherwise reach the button behind it and
    // could buy a booster.
    _popupManager.PauseTouches();
    Launch(ShowGameScreen());
}

void BoosterManager::OnBoosterUseRequested(const BoosterUseRequestSignal& signal)
{
    const Vec2 position(Camera::Main()->ToWorld(signal.ScreenPosition));
    const GridIndex cell = _levelPlacementData.GetGridIndexAtPosition(position);
    // The board may have changed since the selection. The refusal takes nothing from the
    // inventory.
    if (!CanUseBooster())
        _bus.Fire(BoosterUseResponseSignal{.BoosterId = signal.BoosterId});
    else if (signal.BoosterId == ItemId::Hammer)
        _tm.AddAndStart(_tm.CreateTransaction<HammerTransaction>("BoosterManager").SetData(cell));
    else if (signal.BoosterId == ItemId::Cutter)
        _tm.AddAndStart(_tm.CreateTransaction<CutterTransaction>("BoosterManager").SetData(cell));
    else if (signal.BoosterId == ItemId::Chilibomb)
        _tm.AddAndStart(_tm.CreateTransaction<ChilibombTransaction>("BoosterManager"));
    else if (signal.BoosterId == ItemId::Ladle)
        _tm.AddAndStart(_tm.CreateTransaction<LadleTransaction>("BoosterManager"));
}

void BoosterManager::OnBoosterUseResponse(const BoosterUseResponseSignal& signal)
{
    // Nothing is consumed, and the BoosterScreen stays unless a cancellation came first.
    if (!signal.IsSuccessful) {
        _audioManager.PlayOnce("sfx_button_exit");
        return;
    }
    Consume(signal.BoosterId);
    _bus.Fire(AnalyticsBoosterUseSignal{.BoosterId = signal.BoosterId,
                                        .MovesLeft = _levelStatus.MoveCount(),
                                        .Trigger = BoosterTrigger::InGameBooster});
    Launch(ShowGameScreenAfter(signal.BoosterScreenDelay));
}

void BoosterManager::Consume(int boosterId)
{
    _lastPlayedLevelData.InGameBoosterUsed(boosterId);
    if (_demoModel.IsDemo)
        return;
    // Read before the flag is cleared, since it decides the decrement: with one owned, a free use
    // leaves 1, another leaves 0.
    const bool isFree = _freebies.IsBoosterFree(boosterId);
    if (isFree)
        _freebies.SetBoosterFree(boosterId, false);
    // A decrement by 0 still tells the booster's button that the free one is gone.
    _inventory.InGameBooster(boosterId).Decrement(isFree ? 0 : 1);
    // Saved right away: a game killed after the blow mustn't give the booster back.
    Launch(_serverManager.Execute<BoosterSaveCommand>());
}

Task<> BoosterManager::ShowGameScreenAfter(Seconds delay)
{
    co_await Delay(delay);
    co_await ShowGameScreen();
}

} // namespace game
