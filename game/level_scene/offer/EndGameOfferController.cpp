/*
 * Runs the sale of further moves when the player has none left. The last move starts a camera
 * zoom, and OnOutOfMoves() then launches Offer(), which shows up to three popups in turn until one
 * leads to a purchase. A purchase goes through TryToBuy() to GoOn(), which returns the level to
 * play; otherwise GiveUp() announces the loss. The flags _isZoomedOut and _isOffering prevent a
 * second zoom or offer, and GoOn() clears both.
 */
#include "level_scene/offer/EndGameOfferController.h"

#include "board/data/LevelStatusData.h"
#include "board/level/LevelSignals.h"
#include "board/transactions/TransactionManager.h"
#include "economy/Freebies.h"
#include "economy/InventorySignals.h"
#include "economy/PlayerInventoryModel.h"
#include "engine/Frame.h"
#include "engine/container/SignalBus.h"
#include "level_scene/GameplayCameraManager.h"
#include "level_scene/ILevelScreen.h"
#include "level_scene/LevelSceneSignals.h"
#include "level_scene/offer/EndGameOfferBoughtTransaction.h"
#include "level_scene/offer/EndGameOfferPopup.h"
#include "level_scene/offer/ProgressAtStake.h"
#include "specials/enhanced/EnhancedManager.h"
#include "ui/audio/AudioManager.h"
#include "ui/popups/PopupManager.h"
#include "ui/settings/SettingsModel.h"

#include <algorithm>
#include <fmt/format.h>
#include <utility>

namespace game {

namespace {

// More popups would annoy the player.
constexpr std::size_t MostLosses = 2;

} // namespace

void EndGameOfferController::Initialize()
{
    _bus.Subscribe<LastMoveSpentSignal>(this, &EndGameOfferController::OnLastMoveSpent);
}

void EndGameOfferController::OnLastMoveSpent()
{
    // The task is kept so that Offer() can wait for the zoom to end.
    if (!std::exchange(_isZoomedOut, true))
        _zoomingOut = _cameraManager.ZoomIn(CameraZoom::OutOfMoves);
}

void EndGameOfferController::OnOutOfMoves()
{
    // GiveUp() leaves the flag set, so a lost level gets no further offer.
    if (!std::exchange(_isOffering, true))
        Launch(Offer());
}

Task<> EndGameOfferController::Offer()
{
    EndGameOffer offer = EndGameOffer::ForStep(++_step);
    // This is a copy, so the popups and the purchase agree that there is no meter to fill when the
    // enhanced mode is off.
    offer.FillsMeter = offer.FillsMeter && _enhancedManager.IsEnabled();

    co_await _zoomingOut;
    // He may have left the level meanwhile.
    if (!_levelStatus.LastMove())
        co_return;
    if (co_await AskIn("end_game_offer", {.Offer = offer}))
        co_return;
    for (std::size_t i = 0; i < std::min(MostLosses, _progressAtStake.FindLosses().size()); ++i) {
        // Looks the losses up anew at each call, as they may change while the popup is open. If
        // the second popup has i = 1 but one loss remains, the index falls back to 0.
        const auto findLoss = [this, i] {
            const std::vector<ProgressLoss> losses = _progressAtStake.FindLosses();
            return losses[std::min(i, losses.size() - 1)];
        };
        // The cook enters with the first of these popups and is already there in the second.
        const auto cook = i == 0 ? CookEntrance::Enters : CookEntrance::IsThere;
        if (co_await AskIn("end_game_progress_lost", {.Offer = offer, .FindLoss = findLoss, .Cook = cook}))
            co_return;
    }
    GiveUp();
}

Task<bool> EndGameOfferController::AskIn(std::string popup, EndGameOfferPopupData data)
{
    data.IsFree = _freebies.FreeEgo();
    data.Number = _lastPlayedLevelData.UsedEgoCount + 1;
    // The offer is copied into the callback, because `data` itself is moved away in the next
    // statement.
    data.TryToBuy = [this, offer = data.Offer] { return TryToBuy(offer); };
    if (Popup* const shown = co_await _popupManager.ShowAsyncAndStart(std::move(popup), std::move(data)))
        co_await shown->Dismissed();
    // TryToBuy() sets the flag while the popup is open. Reading it also resets it, so the next
    // question starts without a purchase. If no popup was shown, this counts as declined.
    co_return std::exchange(_isBought, false);
}

bool EndGameOfferController::TryToBuy(const EndGameOffer& offer)
{
    // Has to be read before the free offer is used up below. A free purchase goes the same way as
    // a paid one, with an amount of 0.
    const int price = _freebies.FreeEgo() ? 0 : offer.Price;
    // Nothing has been changed yet at this point, so the player can try again.
    if (!_inventory.Coin.HaveEnough(price))
        return false;
    _isBought = true;
    _freebies.SetFreeEgo(false);

    // Each report says how many coins the player has, this one how many he had before.
    ++_lastPlayedLevelData.UsedEgoCount;
    Report(Answer::Bought);
    _inventory.Coin.Decrement(price);
    _bus.Fire(AnalyticsCoinSpendSignal{.ItemName = fmt::format("Ego_{}", _lastPlayedLevelData.UsedEgoCount),
                                       .Amount = price});
    // Launched rather than awaited, since the popup needs its answer at once. GoOn() takes the
    // offer by value because it outlives this call.
    Launch(GoOn(offer));
    return true;
}

Task<> EndGameOfferController::GoOn(EndGameOffer offer)
{
    if (_settings.IsOn(Setting::Sound))
        _audioManager.ResumeMusic();
    _audioManager.PlayStinger("sfx_stinger_ego_accept");
    _bus.Fire(PlayAvatarAnimationSignal{AvatarAnimation::Idle});
    // Runs alongside the gifts and the zoom, and is awaited further down.
    const Task<> adding = _screen.AddMoves(EndGameOffer::MoveCount);
    // The transaction also fills the meter. It can be left out without items, because the offers
    // that fill the meter all contain some.
    if (!offer.SpecialItems.empty())
        Launch(_tm.StartTransaction(
            _tm.CreateTransaction<EndGameOfferBoughtTransaction>().SetData(std::move(offer))));
    co_await Delay(50ms);
    // Cleared before the zoom back, so that spending the last new move can zoom again.
    _isZoomedOut = false;
    Launch(_cameraManager.ZoomBack(CameraZoom::OutOfMoves));

    co_await adding;
    // The moves become real only after they have been shown arriving. The offer flag is cleared
    // last, so a call of OnOutOfMoves() during the animation can't start another offer.
    _levelStatus.AddMove(EndGameOffer::MoveCount);
    _isOffering = false;
}

void EndGameOfferController::GiveUp()
{
    _audioManager.PlayStinger("sfx_stinger_level_fail");
    // UsedEgoCount isn't raised here, so it tells how many offers were bought before this refusal.
    Report(Answer::Declined);
    _bus.Fire(LevelLostSignal{LoseReason::OutOfMoves});
}

void EndGameOfferController::Report(Answer answer)
{
    // A percentage of -1 marks a level without the enhanced mode, as distinct from an empty meter.
    _bus.Fire(AnalyticsEgoSignal{.Goals = _lastPlayedLevelData.GetGoalDataForAnalytics(),
                                 .Ego = _lastPlayedLevelData.UsedEgoCount,
                                 .Bet = _lastPlayedLevelData.CurrentBetMultiplier,
                                 .EnhancedPercentage =
                                     _enhancedManager.IsEnabled() ? _enhancedManager.FillRatio() : -1,
                                 .Response = answer == Answer::Bought,
                                 .TryCount = _lastPlayedLevelData.LevelTryCount});
}

} // namespace game
