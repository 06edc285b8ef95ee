/*
 * Flies a currency reward to its counter as a swarm of small effects, with the amount as a text
 * beside them. AnimateCollect() finds the counter, starts Fly() and waits for _arrived. Each
 * effect is registered with Follow(), and its landing leads through OnEffectLanded() to
 * HitCounter(), which completes the wait. The reward despawns some time after the last landing,
 * and Reset() prepares it for its next use.
 */
#include "economy/rewards/CurrencyRewardVisual.h"

#include "engine/scene/Object.h"
#include "engine/text/Label.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "ui/audio/AudioManager.h"
#include "ui/effects/UIEffectLoader.h"
#include "ui/kit/UIScreen.h"
#include "ui/widgets/CurrencyWidget.h"

namespace game {

REGISTER_COMPONENT(CurrencyRewardVisual, RewardVisual);

namespace {

constexpr Seconds BetweenEffects = 0.03s;

} // namespace

Task<> CurrencyRewardVisual::AnimateCollect(Vec3 destination)
{
    if (_arrived.IsDone())
        co_return;
    // Without an amount there may be no effect to fly, and then no landing would end the wait
    // below.
    if (reward().Amount <= 0) {
        Despawn();
        co_return;
    }
    StopGlowEffect(0.1s);
    const UIScreen* const screen = FindScreen();
    // May stay null, so each later use of the counter checks it.
    _counter = screen != nullptr ? screen->GetRelatedCurrencyWidget(reward().Type) : nullptr;
    if (_counter)
        _counter->LiftIcon();
    // Must be set before Fly(), which aims at it.
    _destination = destination;
    Fly();
    co_await _arrived;
}

void CurrencyRewardVisual::Fly()
{
    // A reward already on display shrinks away first and bursts after 0.25 s, without the flying
    // amount.
    if (_isShown) {
        Run(Sequence()
                .Append(_pivot.ScaleTo(0, 0.15s, Ease::InBack(1.25f)))
                .AppendInterval(0.1s)
                .AppendCall([this] { Burst(); }));
        return;
    }
    if (_hasText)
        FlyAmount();
    Burst();
}

void CurrencyRewardVisual::Burst()
{
    const int count = GetEffectCount();
    // The starts are staggered by 0.03 s, so the last of 14 effects leaves after 0.39 s.
    for (int i = 0; i < count; ++i)
        Follow(AddEffect<UICurrencyEffect>().Play({.Order = i,
                                                   .StartDelay = BetweenEffects * static_cast<float>(i),
                                                   .Start = _effectParent.Position(),
                                                   .Destination = _destination,
                                                   .Distribution = _distribution,
                                                   .Rise = _rise}));
    PlayFlySound();
}

void CurrencyRewardVisual::PlayFlySound()
{
    _audioManager.PlayOnce(_flySound);
}

// Grows in steps and stops at 14: an amount of 4 gives 4 effects unless _fewestEffects is set, 9
// gives 8, 25 gives 12 and 250 gives 14.
int CurrencyRewardVisual::GetEffectCount() const
{
    const int amount = reward().Amount;
    if (amount <= 5)
        return _fewestEffects > 0 ? _fewestEffects : amount;
    return amount <= 8 ? 6 : amount <= 10 ? 8 : amount <= 20 ? 10 : amount <= 30 ? 12 : 14;
}

void CurrencyRewardVisual::FlyAmount()
{
    // A rise other than zero marks a reward that comes from the play button. It takes precedence
    // over the distribution in choosing the place.
    const bool isFromButton = _rise != Vec2(0);
    const Vec2 place = isFromButton                                              ? Vec2(0, -100)
                       : _distribution == CurrencyEffectDistributionType::Bottom ? Vec2(0, -225)
                                                                                 : _flyingAmountPlace;
    const Seconds flying = isFromButton ? Seconds(0.5s) : _amountFlight;
    const int whole = reward().Amount;

    Transform& amount = _amount.transform();
    amount.SetLocalPosition(Vec3(place, 0));
    // The small effects stand for the picture, so only the number flies here.
    _icon.object().SetActive(false);
    if (isFromButton) {
        _canvasGroup.SetAlpha(0.5f);
        Run(_canvasGroup.FadeTo(1, 0.3s));
        // Rises with the small pictures.
        Run(_pivot.LocalMoveXTo(_rise.x, 0.6s, Ease::OutSine));
        Run(_pivot.LocalMoveYTo(_rise.y, 0.6s, Ease::OutBack()));
    }
    // From the button this takes 0.2 + 0.4 + 0.5 = 1.1 s; otherwise 0.55 s and then _amountFlight.
    Run(Sequence()
            .AppendInterval(isFromButton ? 0.2s : 0.15s)
            .AppendCall([this] { _pivot.object().SetActive(true); })
            .Append(amount.ScaleTo(1.2f, 0.4s, Ease::OutCirc))
            // From the play button the whole amount flies at once.
            .Join(_amount.Count(isFromButton ? whole : 0, whole, 0.4s, {.Prefix = "+"}))
            .Append(amount.MoveTo(_destination, flying, isFromButton ? Ease::InQuad : Ease::InQuart))
            .Join(amount.ScaleTo(0.8f, flying, Ease::InQuart))
            .Join(_amount.FadeTo(0, flying, Ease::InSine)));
}

UIEffectBase& CurrencyRewardVisual::TakeEffect()
{
    auto& effect = _effects.GetEffect<UIEffectBase>(_effect);
    // Reset() releases the effects under this parent, so an effect placed elsewhere would be left
    // out.
    effect.transform().SetParent(&_effectParent, Placement::KeepLocal);
    return effect;
}

void CurrencyRewardVisual::Follow(Tween flight)
{
    // Counted at launch, not when the start delay is over, so the count can't drop to 0 while
    // later effects still wait to start.
    ++_flyingCount;
    flight.OnComplete([this] { OnEffectLanded(); });
}

void CurrencyRewardVisual::OnEffectLanded()
{
    // The count still includes this effect, so 1 means that it is the last. With _arrivesTogether
    // only that one hits the counter; otherwise each does.
    if (_flyingCount == 1 || !_arrivesTogether)
        HitCounter();
    // The last sparks are still on their way out.
    if (--_flyingCount == 0)
        Run(Tween::Pause(1.2s)).OnComplete([this] { Despawn(); });
}

void CurrencyRewardVisual::HitCounter()
{
    if (_counter)
        _counter->AnimateCurrencyGain(0.6f, 0.2s);
    // Each hit animates the counter, but only the first plays the sound and reports the arrival.
    if (_arrived.IsDone())
        return;
    if (_counter)
        _counter->PlayHitSound();
    Arrive();
}

// Undoes what one flight has left behind. A count kept from an interrupted flight would stop the
// next one from reaching 0 and despawning, and the distribution, text and rise return to their
// defaults, so they must be set again for each use.
void CurrencyRewardVisual::Reset()
{
    RewardVisual::Reset();
    _effects.ReleaseEffectsIn(_effectParent);
    if (_counter)
        _counter->LowerIcon();
    _counter = {};
    _flyingCount = 0;
    _distribution = CurrencyEffectDistributionType::Default;
    _hasText = true;
    _rise = Vec2(0);
    _canvasGroup.SetAlpha(1);
}

} // namespace game
