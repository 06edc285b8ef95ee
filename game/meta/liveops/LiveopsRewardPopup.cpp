/*
 * Presents sets of rewards one after the other, each under its own title. OnPreShow creates the
 * visuals of all sets and hides the texts, title and ribbon; Serve then shows a set, waits for a
 * touch, collects it and goes on to the next. A touch never closes the popup directly: it
 * completes `_touched`, and Serve dismisses the popup after the last set.
 */
#include "meta/liveops/LiveopsRewardPopup.h"

#include "app/bundles/AssetBundleManager.h"
#include "economy/rewards/RewardVisual.h"
#include "engine/Frame.h"
#include "engine/text/Label.h"
#include "engine/text/Localization.h"
#include "engine/ui/Image.h"
#include "engine/ui/ParticleGraphic.h"
#include "ui/audio/AudioManager.h"

namespace game {

REGISTER_COMPONENT(LiveopsRewardPopup, Popup);

namespace {

constexpr std::string_view SparkleLoop = "sfx_liveops_reward_sparkle_loop";
constexpr Seconds BetweenRewards = 60ms;
constexpr Seconds ShadeFading = 0.1s;

} // namespace

PopupProperties LiveopsRewardPopup::Properties() const
{
    return {.BlockerAlpha = 0,
            .ShowType = AttentionShowType::Default,
            .Priority = AttentionPriorities::TrackedRewards,
            .Group = _data.Group,
            .Layer = AttentionLayers::Home,
            .ShouldLockInputWhileInQueue = true};
}

Task<> LiveopsRewardPopup::OnPreShow()
{
    // The visuals claim the rewards, whatever happens to the popup.
    _rewards.clear();
    // Fills `_rewards` in the order of the sets, as Serve uses one index for both.
    for (const LiveopsRewards& set : _data.Sets) {
        // One row gives an offset of -150, two rows give -300.
        const auto rows = static_cast<float>(RewardDistributeSystem::GetRowCount(set.Rewards));
        // The first row always lies at the same height below the ribbon.
        _rewards.push_back(_rewardDistributeSystem.DistributeRewards(
            set.Rewards, {
                             .Parent = &_rewardPivot, .Scale = 1.95f, .Offset = {0, -150 * rows}
        }));
    }
    // While the popup still springs up, so that the map doesn't flash up after a screen that has just closed.
    _shade.SetAlpha(0);
    // Not awaited here; Serve begins by waiting for the same time, so the first title comes on a
    // shade that is already dark.
    _shade.FadeTo(0.9f, ShadeFading);
    _title.transform().SetLocalScale(0);
    _ribbon.SetLocalScale(0);
    _rewardsText.SetText(_localization.Find("reward") + ":");
    _rewardsText.SetAlpha(0);
    _tapToClaim.SetAlpha(0);
    return {};
}

Task<> LiveopsRewardPopup::Serve()
{
    co_await Delay(ShadeFading);
    for (std::size_t i = 0; i < _data.Sets.size(); ++i) {
        co_await ShowTitle(_data.Sets[i].Title);
        co_await ShowRewards(_rewards[i]);
        // Drops touches made during the animations and the one that ended the previous set.
        // Without this, the next set could be collected before the player has looked at it.
        _touched.Reset();
        co_await _touched;
        _audioManager.StopLoop(SparkleLoop, this);

        const bool isLast = i + 1 == _data.Sets.size();
        // The last title leaves at once and quickly, the others linger a little. It is awaited
        // only after the collection, so the next title can't appear before this one has gone.
        const Task<> leaving = isLast ? HideTitle(0s, 0.2s) : HideTitle(0.2s, 0.4s);
        // The last rewards fly to the counters behind the popup.
        if (isLast)
            _shade.FadeTo(0, ShadeFading);
        // The visuals are handed over, so `_rewards[i]` must not be used after this. Only the last
        // set flies to the counters; earlier ones are collected where they are, while the shade
        // still covers the map.
        co_await _rewardDistributeSystem.CollectRewards(std::move(_rewards[i]), BetweenRewards,
                                                        isLast ? RewardDestination::Counters
                                                               : RewardDestination::InPlace);
        co_await leaving;
    }
    co_await Delay(0.5s);
    co_await Dismiss();
}

Task<> LiveopsRewardPopup::ShowTitle(std::string title)
{
    // The title is the name of a sprite, not a text.
    _title.SetSprite(_assetBundleManager.LoadAsset<Sprite>(title));
    _audioManager.PlayOnce("sfx_liveops_reward_title");
    _audioManager.PlayOnce("sfx_liveops_reward_ribbon", 0.32s);
    Transform& emblem = _title.transform();
    co_await emblem.ScaleTo(1.3f, 0.12s);
    // Ribbon and fireworks start when the emblem is at its largest and run beside the rest. The
    // ribbon takes 0.39s and this method another 0.34s, so the first reward appears while the
    // ribbon still settles.
    Launch(ShowRibbon());
    Launch(PlayFireworks());
    co_await emblem.ScaleTo(0.9f, 0.12s, Ease::InQuad);
    co_await emblem.ScaleTo(1, 0.07s);
    co_await Delay(150ms);
}

// The ribbon snaps open.
Task<> LiveopsRewardPopup::ShowRibbon()
{
    co_await Delay(150ms);
    _ribbon.SetLocalScale({0.7f, 0, 1});
    co_await _ribbon.ScaleTo({1.2f, 1, 1}, 0.12s);
    // Not awaited, so height and width change together in the same 0.06s.
    _ribbon.ScaleYTo(1.1f, 0.06s);
    co_await _ribbon.ScaleXTo(0.8f, 0.06s, Ease::InQuad);
    co_await _ribbon.ScaleTo(1, 0.06s, Ease::InQuad);
}

Task<> LiveopsRewardPopup::ShowRewards(const Visuals& rewards)
{
    // Loops until Serve stops it after the touch, or OnDismissed if the popup goes earlier.
    _audioManager.PlayLoop(SparkleLoop, this);
    const Tween texts =
        _rewardsText.FadeTo(1, 0.2s, Ease::OutSine).With(_tapToClaim.FadeTo(1, 0.2s, Ease::OutSine));
    for (const RewardVisualDistributeData& reward : rewards) {
        // Comparing addresses finds the first reward, which comes without a delay. Five rewards
        // thus take 4 * 60 = 240ms.
        if (&reward != &rewards.front())
            co_await Delay(BetweenRewards);
        reward.RewardVisual->transform().SetLocalPosition(reward.SpawnPoint);
        reward.RewardVisual->AnimateSpawn();
    }
    // With few rewards the texts are still fading in, and the player is asked for a touch only
    // when they can be read.
    co_await texts;
}

Task<> LiveopsRewardPopup::PlayFireworks()
{
    for (ParticleGraphic* const firework : _fireworks) {
        firework->Play();
        co_await Delay(150ms);
    }
}

Task<> LiveopsRewardPopup::HideTitle(Seconds delay, Seconds duration)
{
    _rewardsText.FadeTo(0, 0.1s).SetDelay(delay);
    _tapToClaim.FadeTo(0, 0.1s).SetDelay(delay);
    _ribbon.ScaleTo(0, duration, Ease::InBack(1.1f)).SetDelay(delay);
    // Awaiting the title is enough: the ribbon ends at the same time, and the texts are gone after
    // 0.1s.
    co_await _title.transform().ScaleTo(0, duration, Ease::InBack(1.1f)).SetDelay(delay);
}

Task<> LiveopsRewardPopup::RequestDismissOnBlockerTouch()
{
    _touched.Complete();
    return {};
}

void LiveopsRewardPopup::OnDismissed()
{
    // Needed if the popup closes while a set is still waiting for its touch.
    _audioManager.StopLoop(SparkleLoop, this);
    for (ParticleGraphic* const firework : _fireworks)
        firework->Stop();
}

} // namespace game
