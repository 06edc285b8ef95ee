/*
 * Carries the player through the popups around the dice board: in from the tile, through the help
 * pages, and out when dice run short, the burger is complete or the time is up. Handlers launch
 * Dismiss() as a task of its own and return at once. Two popups get a callback in their data with
 * which they close the board behind them. The ended popup claims its rewards while it opens, and
 * only animates them once it is dismissed.
 */
#include "liveops/dice/DiceAndCookPopups.h"

#include "economy/rewards/RewardMarker.h"
#include "economy/rewards/RewardVisualLoader.h"
#include "engine/Frame.h"
#include "engine/container/SignalBus.h"
#include "engine/scene/Object.h"
#include "engine/text/Label.h"
#include "engine/text/Localization.h"
#include "engine/ui/Button.h"
#include "engine/ui/ParticleGraphic.h"
#include "liveops/LiveopsSignals.h"
#include "liveops/dice/DiceAndCookTileLiveopsController.h"
#include "meta/prelevel/PreLevelInvitation.h"
#include "ui/audio/AudioManager.h"
#include "ui/popups/PopupManager.h"
#include "ui/popups/TouchHint.h"
#include "ui/text/TypeWriter.h"

namespace game {

REGISTER_COMPONENT(DiceAndCookStarterPopup, Popup);
REGISTER_COMPONENT(DiceAndCookPagePopup, Popup);
REGISTER_COMPONENT(DiceAndCookMenuPopup, Popup);
REGISTER_COMPONENT(DiceAndCookNotEnoughDicesPopup, Popup);
REGISTER_COMPONENT(DiceAndCookCompletedPopup, Popup);
REGISTER_COMPONENT(DiceAndCookEndedPopup, Popup);

Task<> DiceAndCookStarterPopup::OnPreShow()
{
    // Cleared for each showing, since a flag left over from an earlier one would keep the button
    // dead.
    _isLeaving = false;
    _audioManager.PlayOnce("dice_and_cook_starter", 0.5s);
    return LiveopsStarterPopup::OnPreShow();
}

void DiceAndCookStarterPopup::OnPlayClicked()
{
    // IsOpen() is asked first, so a press that comes too early doesn't set the flag and use up the
    // only one that counts. The exchange lets a second press do nothing while ClosePopup() still
    // waits for the board.
    if (IsOpen() && !std::exchange(_isLeaving, true))
        Launch(ClosePopup());
}

// Stays until the board is loaded, so that the map isn't seen between them.
Task<> DiceAndCookStarterPopup::ClosePopup()
{
    // Also when the time is up, since the tile's first dice are still there to be rolled.
    if (!_data.IsCityComplete)
        co_await _popupManager.ShowAsync(Liveops().Id());
    co_await Dismiss();
}

PopupProperties DiceAndCookPagePopup::Properties() const
{
    return {.Group = AttentionGroup::DiceAndCook, .Layer = AttentionLayers::Home};
}

Task<> DiceAndCookPagePopup::OnPopulated()
{
    _exitButton.Clicked.Add(this, &DiceAndCookPagePopup::OnExitClicked);
    return {};
}

Task<> DiceAndCookMenuPopup::OnPreShow()
{
    const DiceAndCookLiveopsData* const record = _liveops.Record();
    // Without a record nothing is filled in. A tile may have fewer stages than the popup has
    // markers, so the shorter list sets the end.
    for (std::size_t i = 0; record != nullptr && i < std::min(_rewards.size(), record->Stages.size()); ++i)
        _rewards[i]->Show(record->Stages[i].Rewards);
    return {};
}

PopupProperties DiceAndCookNotEnoughDicesPopup::Properties() const
{
    return {.BlockerAlpha = 0, .Group = AttentionGroup::DiceAndCook, .Layer = AttentionLayers::Home};
}

Task<> DiceAndCookNotEnoughDicesPopup::OnPopulated()
{
    _exitButton.Clicked.Add(this, &DiceAndCookNotEnoughDicesPopup::OnExitClicked);
    _playButton.Clicked.Add(this, &DiceAndCookNotEnoughDicesPopup::OnPlayClicked);
    return {};
}

Task<> DiceAndCookNotEnoughDicesPopup::OnPreShow()
{
    _bus.Subscribe<LiveopsDeactivatedSignal>(this, &DiceAndCookNotEnoughDicesPopup::OnLiveopsDeactivated);
    // Another record makes the request for dice outdated. This way out doesn't call the board's
    // callback; the board has its own handler for a replaced record.
    _liveops.RecordReplaced.Add(this, &DiceAndCookNotEnoughDicesPopup::OnExitClicked);
    return {};
}

// Levels bring no more dice when the time is up, as the board behind the popup says.
void DiceAndCookNotEnoughDicesPopup::OnLiveopsDeactivated()
{
    // The handler isn't told which event the signal is about, so it asks its own controller and
    // stays open while that event still runs.
    if (_liveops.State() != LiveopsState::Started)
        Launch(Dismiss());
}

void DiceAndCookNotEnoughDicesPopup::OnPlayClicked()
{
    // The board is told to close before the level's popup is requested. Calling an empty
    // std::function would throw, hence the check. The exit button skips all this and leaves the
    // board open.
    if (_data.OnDismissed)
        _data.OnDismissed();
    _invitation.ShowPreLevelPopup({.TriggerFrom = TriggerFrom::DiceAndCook});
    Launch(Dismiss());
}

PopupProperties DiceAndCookCompletedPopup::Properties() const
{
    return {.BlockerAlpha = 0.9f,
            .ShowType = AttentionShowType::Default,
            .Priority = AttentionPriorities::DiceAndCookReward,
            .Group = AttentionGroup::DiceAndCook,
            .Layer = AttentionLayers::Home,
            .ShouldLockInputWhileInQueue = true};
}

Task<> DiceAndCookCompletedPopup::OnPreShow()
{
    // Holds the stage at the beginning of the animation until Celebrate() plays it, after the
    // titles have started.
    _stage.Freeze("game_completed", 0);
    return {};
}

Task<> DiceAndCookCompletedPopup::Celebrate()
{
    _audioManager.PlayOnce("dice_and_cook_completed");
    for (TypeWriter* const title : _titles)
        title->Play();
    co_await Delay(350ms);
    for (ParticleGraphic* const firework : _fireworks)
        firework->Play();
    // The touch is awaited only after the animation has ended, so the celebration is seen in full
    // before Dismiss() is reached.
    co_await _stage.Play("game_completed");
    co_await _hint.WaitForTouch("tap_to_continue", 0.15s);
    co_await Dismiss();
}

Task<> DiceAndCookCompletedPopup::RequestDismissOnBlockerTouch()
{
    // Doesn't close anything itself. The touch goes to the hint that Celebrate() waits for, and
    // Celebrate() then dismisses the popup.
    _hint.Touch();
    return {};
}

void DiceAndCookCompletedPopup::OnDismissed()
{
    if (_data.OnDismissed)
        _data.OnDismissed();
}

PopupProperties DiceAndCookEndedPopup::Properties() const
{
    // Starts from what the base popup says and changes only the blocker, so priority, group and
    // the like stay those of other event popups.
    PopupProperties properties = LiveopsPopup::Properties();
    properties.BlockerAlpha = 0.4f;
    return properties;
}

Task<> DiceAndCookEndedPopup::OnPreShow()
{
    // Any state but Ended means that there is nothing to announce. OnDismissed() reads the flag
    // too, and so neither reports the end nor hands over anything after such an early exit.
    _isNews = _liveops.State() == LiveopsState::Ended;
    if (!_isNews) {
        Launch(Dismiss());
        return {};
    }
    // The rewards are granted here, before the player sees them. What happens on closing is only
    // their display, and the list is kept for it.
    _rewards = _liveops.GiveGameEndRewards();
    _coinParent.object().SetActive(false);
    _energyParent.object().SetActive(false);
    // Only coins and energy have a place in the popup, and that place stays hidden if its reward
    // is missing. Rewards of other types aren't shown here but remain in the list for HandOver().
    for (const Reward& reward : _rewards) {
        if (reward.Type != RewardTypes::Coin && reward.Type != RewardTypes::Energy)
            continue;
        const bool isCoin = reward.Type == RewardTypes::Coin;
        (isCoin ? _coinParent : _energyParent).object().SetActive(true);
        (isCoin ? _coinText : _energyText).SetText(GroupDigits(reward.Amount) + "x");
    }
    return LiveopsPopup::OnPreShow();
}

void DiceAndCookEndedPopup::OnDismissed()
{
    if (!_isNews)
        return;
    _liveops.OnLiveopsEnded();
    // Moves the list out and leaves an empty one behind. HandOver() takes it by value, so the
    // rewards live as long as the task, whatever becomes of the member.
    Launch(HandOver(std::exchange(_rewards, {})));
}

// The rewards shrink where they lay in the popup, and fly out from there.
Task<> DiceAndCookEndedPopup::HandOver(std::vector<Reward> rewards)
{
    constexpr float scale = 1.95f;
    std::vector<RewardVisualDistributeData> flying =
        _rewardDistributeSystem.DistributeRewards(rewards, {.Scale = scale});
    std::vector<Task<>> shrinking;
    // Each reward gets two visuals at the same place: one that flies later, and a gift that
    // shrinks first.
    for (const RewardVisualDistributeData& reward : flying) {
        const Vec3 place = GetGiftRewardUIPosition(reward.Reward.Type);
        reward.RewardVisual->transform().SetPosition(place);
        RewardVisual& gift = *_rewardVisualLoader.GetRewardVisualPrefab(reward.Reward.Type);
        gift.UpdateVisual(reward.Reward, scale, nullptr, RewardVisual::Appearance::AtOnce);
        gift.transform().SetPosition(place);
        shrinking.push_back(gift.AnimateCollect());
    }
    for (const Task<>& task : shrinking)
        co_await task;
    // Waits until each gift has shrunk. The list is moved away here, so nothing may use it
    // afterwards.
    co_await _rewardDistributeSystem.CollectRewards(std::move(flying), 0s);
}

Vec3 DiceAndCookEndedPopup::GetGiftRewardUIPosition(RewardTypes type) const
{
    // Types without a place of their own start from the popup's own position.
    return type == RewardTypes::Coin     ? _coinParent.Position()
           : type == RewardTypes::Energy ? _energyParent.Position()
                                         : transform().Position();
}

} // namespace game
