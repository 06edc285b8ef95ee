/*
 * Takes a visual through one loan: UpdateVisual() fills it, AnimateSpawn() may bring it in, and
 * AnimateCollect() flies or shrinks it away. All ways out lead through Arrive(), which claims an
 * owed reward and completes `_arrived`, on which the collecting tasks wait. Despawn() then gives
 * the visual back and resets it. The loader makes `_arrived` ready again at the next loan, not
 * Reset().
 */
#include "economy/rewards/RewardVisual.h"

#include "app/startup/TopScene.h"
#include "app/time/TimerService.h"
#include "economy/RewardManager.h"
#include "economy/rewards/RewardVisualIcons.h"
#include "economy/rewards/RewardVisualLoader.h"
#include "engine/scene/Object.h"
#include "engine/text/Label.h"
#include "engine/text/Localization.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/ParticleGraphic.h"
#include "ui/kit/UIScreen.h"

#include <utility>

namespace game {

REGISTER_COMPONENT(RewardVisual);

static bool IsCountedBooster(RewardTypes type)
{
    const RewardVisualCategory category = GetRewardCategory(type);
    return !IsUnlimited(type) && (category == RewardVisualCategory::PreLevelBooster ||
                                  category == RewardVisualCategory::InGameBooster);
}

std::string GetRewardString(const Reward& reward, const TimerService& timerService)
{
    // Has to come first: the amount of an unlimited reward is a time, not a number of pieces.
    if (IsUnlimited(reward.Type))
        return timerService.GetLocalizedUnlimitedRewardTime(reward.Amount);
    if (IsCountedBooster(reward.Type))
        return fmt::format("x{}", reward.Amount);
    return GroupDigits(reward.Amount);
}

void RewardVisual::Awake()
{
    // The places from the template, kept because animations may move both parts. Reset() puts them
    // back.
    _iconPlace = _icon.transform().LocalPosition();
    _amountPlace = _amount.transform().LocalPosition();
}

void RewardVisual::OnDestroy()
{
    // If the common scene has closed, the inventory has gone, too. It counts all unclaimed grants as claimed
    // when it is loaded again.
    if (!object().container().IsClosed())
        Arrive();
    _loader.Forget(*this);
}

void RewardVisual::UpdateVisual(const Reward& reward, float scale, Transform* parent, Appearance appearance)
{
    _reward = reward;
    if (parent != nullptr)
        transform().SetParent(parent, Placement::KeepLocal);
    if (_unlimitedBadge != nullptr)
        _unlimitedBadge->SetActive(IsUnlimited(reward.Type));
    SetVisual(_icons.GetSprite(reward.Type));
    // The scale goes to the parts and not to the root, whose own scale the animations drive to 1
    // or 0.
    _pivot.SetLocalScale(scale);
    _glowGroup.transform().SetLocalScale(scale);
    _amount.SetText(GetRewardString(_reward, _timerService));
    _amount.SetTextAlignment(IsCountedBooster(reward.Type) ? Alignment::Right : Alignment::Center);
    // With Appearance::Animated the object is active but its pivot stays off until
    // EnableVisuals().
    object().SetActive(true);
    if (appearance == Appearance::AtOnce)
        EnableVisuals();
}

void RewardVisual::SetVisual(const Sprite* sprite)
{
    _icon.SetSprite(sprite);
}

void RewardVisual::EnableVisuals()
{
    _isShown = true;
    _pivot.object().SetActive(true);
}

void RewardVisual::PlayGlowEffect()
{
    // An impatient player has taken the reward while it was still appearing.
    if (_isTaken)
        return;
    // StopGlowEffect() has faded the group to 0 if the visual was used before.
    _glowGroup.SetAlpha(1);
    _glow.Play();
}

void RewardVisual::StopGlowEffect(Seconds duration)
{
    _isTaken = true;
    Run(_glowGroup.FadeTo(0, duration));
    _glow.Stop();
}

Tween RewardVisual::AnimateSpawn()
{
    EnableVisuals();
    transform().SetLocalScale(0);
    // Grows to 1.5, dips to 0.9 and settles at 1 after 0.3 seconds in all. Only then does the glow
    // start.
    return Run(Sequence()
                   .Append(transform().ScaleTo(1.5f, 0.12s, Ease::OutQuad))
                   .Append(transform().ScaleTo(0.9f, 0.12s, Ease::InQuad))
                   .Append(transform().ScaleTo(1, 0.06s, Ease::OutQuad))
                   .AppendCall([this] { PlayGlowEffect(); }));
}

Tween RewardVisual::AnimateSpawn(const Vec3& spawnPoint)
{
    EnableVisuals();
    transform().SetLocalScale(0.35f);
    return Run(Sequence()
                   .Append(transform().LocalMoveTo(spawnPoint, 0.5s, Ease::OutBack(1.1f)))
                   .Join(transform().ScaleTo(1, 0.45s, Ease::OutBack(1.1f)))
                   .AppendCall([this] { PlayGlowEffect(); }));
}

UIScreen* RewardVisual::FindScreen() const
{
    return _topScene.Find<UIScreen>();
}

Task<> RewardVisual::AnimateCollectToCounter()
{
    const UIScreen* const screen = FindScreen();
    const auto destination =
        screen != nullptr ? screen->GetRewardVisualDestination(_reward.Type) : std::nullopt;
    if (destination)
        co_await AnimateCollect(*destination);
    else
        co_await AnimateCollect();
}

Task<> RewardVisual::AnimateCollect(Vec3 destination)
{
    // Already despawned or claimed, so there is nothing left to fly. Without this check the flight
    // would move a visual that is back with the loader.
    if (_arrived.IsDone())
        co_return;
    EnableVisuals();
    StopGlowEffect(0.1s);
    Run(transform().ScaleTo(0, 0.6s, Ease::InBack(1.1f)));
    Run(transform().MoveTo(destination, 0.6s, Ease::InBack())).OnComplete([this] {
        // Looks the screen up again, since another may have come to the top during the 0.6 seconds
        // of flight. It hears of the landing before Despawn() claims the reward.
        if (UIScreen* const screen = FindScreen())
            screen->OnRewardLanded(_reward.Type);
        Despawn();
    });
    // Waits for the arrival and not for the tween, so the task also ends if Despawn() cuts the
    // flight short.
    co_await _arrived;
}

Task<> RewardVisual::AnimateCollect()
{
    if (_arrived.IsDone())
        co_return;
    Run(transform().ScaleTo(0, 0.3s, Ease::InBack(1.1f))).OnComplete([this] { Despawn(); });
    co_await _arrived;
}

void RewardVisual::Arrive()
{
    // Clears the flag as it reads it, so a reward is claimed once even though Despawn() and
    // OnDestroy() may both come here.
    if (std::exchange(_isOwed, false))
        _rewardManager.ClaimReward(_reward);
    _arrived.Complete();
}

void RewardVisual::Despawn()
{
    Arrive();
    // A waiting task may already have despawned it.
    if (!_loader.GiveBack(*this))
        return;
    Reset();
    // Ends what is still running, which would otherwise go on moving the visual during its next
    // loan.
    Tween::Kill(this);
}

void RewardVisual::Reset()
{
    _isShown = _isTaken = false;
    _pivot.object().SetActive(false);
    _glow.Clear();
    for (Transform* const part :
         {&transform(), static_cast<Transform*>(&_pivot), &_icon.transform(), &_amount.transform()}) {
        part->SetLocalPosition(Vec3(0));
        part->SetLocalScale(1);
    }
    // The loop above has set these two to zero as well, so their own places must be restored after
    // it.
    _icon.transform().SetLocalPosition(_iconPlace);
    _icon.object().SetActive(true);
    _amount.transform().SetLocalPosition(_amountPlace);
    _amount.object().SetActive(true);
    _amount.SetAlpha(1);
}

} // namespace game
