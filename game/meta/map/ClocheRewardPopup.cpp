/*
 * Plays the opening of a cloche as one sequence in Serve, which halts for two touches: one to open
 * it and one to claim. OnPreShow prepares the reward visuals and sets the stage, and Serve then
 * reveals, collects and dismisses. Touches on the blocker don't close the popup but go to the
 * hint, on which Serve waits.
 */
#include "meta/map/ClocheRewardPopup.h"

#include "app/util/SkeletonAnimationUtilities.h"
#include "economy/rewards/RewardVisual.h"
#include "engine/Frame.h"
#include "engine/Time.h"
#include "engine/scene/Object.h"
#include "engine/ui/Image.h"
#include "engine/ui/ParticleGraphic.h"
#include "ui/audio/AudioManager.h"
#include "ui/popups/TouchHint.h"

namespace game {

REGISTER_COMPONENT(ClocheRewardPopup, Popup);

PopupProperties ClocheRewardPopup::Properties() const
{
    return {.BlockerAlpha = 0,
            .ShowType = AttentionShowType::Default,
            .Priority = AttentionPriorities::Reward,
            .Group = _data.Group,
            .Layer = AttentionLayers::Home,
            .ShouldLockInputWhileInQueue = true};
}

Task<> ClocheRewardPopup::OnPreShow()
{
    // The visuals claim the rewards, whatever happens to the popup.
    _rewards =
        _rewardDistributeSystem.DistributeRewards(_data.Rewards, {.Parent = &_rewardPivot, .Scale = 1.95f});
    // Serve leaves the cloche faded out and in another pose, so both are set back here.
    _cloche.SetTint(White);
    _cloche.ResetPose();
    _cloche.Freeze("chest_unlock", 0);
    _shade.SetAlpha(0);
    return {};
}

Task<> ClocheRewardPopup::Serve()
{
    _shade.FadeTo(_data.BlockerAlpha, 0.2s);
    // Waiting begins before the cloche has landed, so an early touch counts and skips the idle
    // animation.
    const Task<> touch = _hint.WaitForTouch("tap_to_open", 0.5s);
    if (_data.LiftsOffFrom != nullptr)
        co_await LiftOff();
    else
        co_await PlayUntilEvent(_cloche, "chest_unlock", _landed);
    _landEffect.Play();
    _audioManager.PlayOnce("cloche_popup_landed");
    // The end is fixed once, when the lambda is made; worked out inside the condition, it would
    // keep moving away.
    co_await Until([&, end = Time::Now() + 500ms] { return touch.IsFinished() || Time::Now() >= end; });
    if (!touch.IsFinished())
        _cloche.Play("waits", {.IsLooping = true});
    co_await touch;

    Launch(_hint.Announce("tap_to_claim"));
    co_await PlayUntilEvent(_cloche, "closh_open", _rewardsComeOut);
    _revealEffect.Play();
    _audioManager.PlayOnce("cloche_rewards_comeout");
    if (_data.OnRewardClaimed)
        _data.OnRewardClaimed();
    // The first reward starts at once and the others follow 100 ms apart: three start at 0, 100
    // and 200 ms.
    for (const auto& reward : _rewards) {
        if (&reward != &_rewards.front())
            co_await Delay(100ms);
        // Each reward starts at the cloche, whose position is converted to the pivot's space, and
        // spawns from there.
        reward.RewardVisual->transform().SetLocalPosition(
            _rewardPivot.ToLocal(_cloche.transform().Position()));
        reward.RewardVisual->AnimateSpawn(reward.SpawnPoint);
    }
    co_await Delay(500ms);
    co_await _hint.WaitForTouch("tap_to_claim");

    _cloche.FadeTo(0, 0.2s);
    // The counters lie behind the popup.
    if (_data.Destination == RewardDestination::Counters)
        _shade.FadeTo(0, 0.2s);
    co_await _rewardDistributeSystem.CollectRewards(std::move(_rewards), 100ms, _data.Destination);
    if (_data.OnAllAnimationsFinished)
        _data.OnAllAnimationsFinished();
    // With InPlace the shade stays until the rewards have gone and the callback has run.
    if (_data.Destination == RewardDestination::InPlace)
        co_await _shade.FadeTo(0, 0.2s);
    co_await Dismiss();
}

Task<> ClocheRewardPopup::LiftOff()
{
    const RectTransform& small = _data.LiftsOffFrom->Rectangle();
    small.object().SetActive(false);
    _cloche.Freeze("chest_unlock", 1);
    Transform& cloche = _cloche.transform();
    // Read before the cloche is moved and shrunk, as both are the goals of the tweens.
    const Vec3 place = cloche.LocalPosition(), size = cloche.LocalScale();
    cloche.SetPosition(small.Position());
    cloche.SetLocalScale(size * 0.15f);
    // Not awaited: it runs beside the move, which takes the same 0.6 seconds.
    cloche.ScaleTo(size, 0.6s, Ease::OutBack(1.1f));
    co_await cloche.LocalMoveTo(place, 0.6s, Ease::InOutQuad);
}

Task<> ClocheRewardPopup::RequestDismissOnBlockerTouch()
{
    _hint.Touch();
    return {};
}

} // namespace game
