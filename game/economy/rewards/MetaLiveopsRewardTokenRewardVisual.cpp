/*
 * Sends up to seven token pictures from the visual to a gathering place left of the destination
 * and then into it, while a label counts them. AnimateCollect plans everything in one go: the
 * token effects and the sequences of CountTokens run side by side and stay in step only through
 * the delays they share. Multiply() joins in for a bet above 1. Each landing calls OnTokenArrived,
 * which counts `_flyingCount` down and despawns the visual after the last.
 */
#include "economy/rewards/MetaLiveopsRewardTokenRewardVisual.h"

#include "board/level/LastPlayedLevelData.h"
#include "economy/rewards/RingBurst.h"
#include "engine/scene/Object.h"
#include "engine/text/Label.h"
#include "engine/text/Localization.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "ui/audio/AudioManager.h"
#include "ui/effects/UIEffectLoader.h"
#include "ui/effects/UIHitEffect.h"
#include "ui/effects/UILiveopsRewardTokenEffect.h"

#include <fmt/format.h>
#include <numeric>

namespace game {

REGISTER_COMPONENT(MetaLiveopsRewardTokenRewardVisual, RewardVisual);

namespace {

constexpr int mostTokens = 7;
constexpr Seconds Anticipation = 0.35s, BetweenTokens = 0.03s;

} // namespace

Task<> MetaLiveopsRewardTokenRewardVisual::AnimateCollect(Vec3 destination)
{
    if (_arrived.IsDone())
        co_return;
    // At least 1, since it divides the amount. An amount of 20 at a bet of 5 makes 4 tokens; 100
    // would make 20 and is cut to 7.
    const int bet = std::max(_lastPlayedLevelData.CurrentBetMultiplier, 1);
    ScatterOnRing(_offsets, std::min(reward().Amount / bet, mostTokens), 50);
    _flyingCount = static_cast<int>(_offsets.size());
    // An amount below the bet, such as 3 at a bet of 5, makes no tokens. No landing would then
    // despawn the visual, so it happens here.
    if (_flyingCount == 0) {
        Despawn();
        co_return;
    }

    const float unit = object().FindAbove<Canvas>()->ScaleFactor();
    const Vec3 gathering = destination - Vec3(300 * unit, 0, 0);
    // With a bet the tokens wait longer, because the multiplier strikes only 0.5 s after the
    // gathering and the product needs time to be read.
    const Seconds rest = bet > 1 ? 0.8s : 0.4s;
    for (std::size_t i = 0; i < _offsets.size(); ++i) {
        auto& token = _effects.GetEffect<UILiveopsRewardTokenEffect>("UILiveopsRewardTokenEffect");
        token.transform().SetParent(&_effectParent, Placement::KeepLocal);
        token
            .Play({.Icon = _icon.sprite(),
                   .StartDelay = Anticipation + BetweenTokens * static_cast<float>(i + 1),
                   .Start = transform().Position(),
                   .GatheringPoint = gathering + Vec3(_offsets[i] * unit, 0),
                   .Rest = rest,
                   .Destination = destination})
            .OnComplete([this] { OnTokenArrived(); });
    }
    _canvasGroup.SetAlpha(0);
    Run(_canvasGroup.FadeTo(1, 0.3s).SetDelay(Anticipation));
    _audioManager.PlayOnce("sfx_token_fly", Anticipation);

    const Vec2 middle =
        std::accumulate(_offsets.begin(), _offsets.end(), Vec2(0)) / static_cast<float>(_offsets.size());
    _gatheringMiddle = gathering + Vec3(middle * unit, 0);
    // The first token starts after Anticipation + BetweenTokens, so the count appears once that
    // one has gathered. A change to StartDelay above has to be repeated here.
    CountTokens(destination, Anticipation + BetweenTokens + UILiveopsRewardTokenEffect::GatheringTime, rest,
                bet);
    co_await _arrived;
}

// Shows the number of tokens, multiplies it by the bet, and moves it along with the first token.
void MetaLiveopsRewardTokenRewardVisual::CountTokens(const Vec3& destination, Seconds gathered, Seconds rest,
                                                     int bet)
{
    constexpr Seconds Darting = UILiveopsRewardTokenEffect::DartingTime;
    const float unit = object().FindAbove<Canvas>()->ScaleFactor();
    Transform& count = _count.transform();
    // The number isn't limited to the seven tokens that fly. For 20 at a bet of 5 it reads 4 until
    // Multiply() writes 20.
    _count.SetText(GroupDigits(reward().Amount / bet));
    count.SetPosition(_gatheringMiddle + Vec3(55, -90, 0) * unit);
    count.SetLocalScale(0);
    _count.object().SetActive(true);
    // Insert counts from the start of the sequence, so the two tweens at `gathered + rest` run
    // together, just when the first token darts off.
    Run(Sequence()
            .Insert(gathered + 0.1s, count.ScaleTo(1, 0.1s, Ease::OutCubic))
            .Insert(gathered + rest, count.ScaleTo({1.5f, 0.7f, 1}, Darting, Ease::InQuad))
            .Insert(gathered + rest, count.MoveXTo(destination.x, Darting, Ease::InCubic))
            .AppendCall([this] { _count.object().SetActive(false); }));
    if (bet == 1)
        return;

    _betText.SetText(fmt::format("x{}", bet));
    // Bet 2 takes the first background. Bets beyond the last one start over: with three
    // backgrounds, bet 5 gives 3 % 3 = 0. The list mustn't be empty.
    _betBackground.SetSprite(_betBackgrounds[static_cast<std::size_t>(bet - 2) % _betBackgrounds.size()]);
    _bet.SetPosition(_gatheringMiddle - Vec3(200 * unit, 0, 0));
    _bet.SetLocalScale(0);
    _bet.object().SetActive(true);
    // After the gathering it takes 0.1 s to grow, 0.2 s to wait and 0.2 s to dart, so Multiply()
    // runs at 0.5 s, while the count still rests.
    Run(Sequence()
            .AppendInterval(gathered)
            .AppendCall([this] { PlayHit("UILiveopsRewardTokenMultiplierCreationEffect", _bet.Position()); })
            .Append(_bet.ScaleTo(1, 0.1s, Ease::OutCubic))
            .AppendInterval(0.2s)
            .Append(_bet.ScaleTo({1.5f, 0.7f, 1}, 0.2s, Ease::InQuad))
            .Join(_bet.MoveXTo(_gatheringMiddle.x - 50 * unit, 0.2s, Ease::InCubic))
            .AppendCall([this] { Multiply(); }));
}

void MetaLiveopsRewardTokenRewardVisual::Multiply()
{
    _bet.object().SetActive(false);
    PlayHit("UILiveopsRewardTokenMultiplierHitEffect", _gatheringMiddle);
    _count.SetText(GroupDigits(reward().Amount));
    Run(_count.transform().PunchScale(Vec3(0.3f), 0.35s, 1));
}

void MetaLiveopsRewardTokenRewardVisual::PlayHit(std::string_view name, const Vec3& position)
{
    _effects.GetEffect<UIHitEffect>(name).Play(position);
}

void MetaLiveopsRewardTokenRewardVisual::OnTokenArrived()
{
    // The member is emptied before the call, so later landings find nothing to run.
    if (const auto onFirstArrived = std::exchange(_onFirstArrived, {}))
        onFirstArrived();
    if (--_flyingCount == 0)
        Despawn();
}

void MetaLiveopsRewardTokenRewardVisual::Reset()
{
    RewardVisual::Reset();
    _effects.ReleaseEffectsIn(_effectParent);
    // The callback belongs to one flight. Whoever uses the visual next has to set their own.
    _onFirstArrived = {};
    _count.object().SetActive(false);
    _bet.object().SetActive(false);
}

} // namespace game
