/*
 * Animates a money reward by replacing the base class's Fly(). The notes are handed to Follow(),
 * so the base class notices their landing, reports the arrival and despawns the reward. Swoop()
 * runs beside them and has no say in when the reward has arrived.
 */
#include "economy/rewards/CurrencyRewardVisual.h"
#include "economy/rewards/RewardStage.h"
#include "economy/rewards/RingBurst.h"
#include "engine/scene/Object.h"
#include "engine/ui/CanvasGroup.h"
#include "ui/effects/UIMoneyEffect.h"

namespace game {

namespace {

constexpr Seconds BetweenNotes = 0.015s;

} // namespace

// A reward of money: a ring of banknotes bursts out of it, drifts and flies to the counter, while the reward
// itself flies there through the middle of the screen.
class CurrencyMoneyRewardVisual : public CurrencyRewardVisual {
    void Fly() override
    {
        const Vec3 start = _effectParent.Position();
        ScatterOnRing(_offsets, SideRandom::Range(15, 20), 250);
        // Each note starts 0.015 s after the one before, so the tenth leaves after 0.135 s.
        for (std::size_t i = 0; i < _offsets.size(); ++i)
            Follow(AddEffect<UIMoneyEffect>().Play({.StartDelay = BetweenNotes * static_cast<float>(i),
                                                    .Start = start,
                                                    .Offset = _offsets[i],
                                                    .Destination = _destination}));
        PlayFlySound();
        Swoop();
    }

    void Swoop()
    {
        const Vec3 center = _stage.transform().Position();
        const Vec3 swing =
            center + Vec3(SideRandom::Range(-100.0f, -50.0f), SideRandom::Range(-100.0f, -50.0f), 0);
        EnableVisuals();
        _canvasGroup.SetAlpha(0);
        Run(_canvasGroup.FadeTo(1, 0.3s));
        // Takes 1.4 s: 0.6 to the center, 0.4 to the swing and 0.4 to the counter. On the last leg
        // x and y are eased differently, which bends the path.
        Run(Sequence()
                .Append(_pivot.MoveTo(center, 0.6s, Ease::OutCubic))
                .Append(_pivot.MoveTo(swing, 0.4s, Ease::OutSine))
                .Append(_pivot.MoveXTo(_destination.x, 0.4s, Ease::InSine))
                .Join(_pivot.MoveYTo(_destination.y, 0.4s, Ease::InQuad))
                .AppendCall([this] { _pivot.object().SetActive(false); }));
    }

    RewardStage& _stage = inject;

    std::vector<Vec2> _offsets;
};

REGISTER_COMPONENT(CurrencyMoneyRewardVisual, CurrencyRewardVisual, RewardVisual);

} // namespace game
