#pragma once

#include "economy/rewards/RewardVisual.h"
#include "ui/effects/UICurrencyEffect.h"

namespace game {

class CurrencyWidget;
class UIEffectLoader;

// Coins, energy or XP. It bursts into many small pictures that fly to their counter, and the amount flies
// after them. The reward arrives with the first that lands, coins with the last.
class CurrencyRewardVisual : public RewardVisual {
public:
    // These settings are reset when the visual is despawned.
    void SetCurrencyEffectDistributionType(CurrencyEffectDistributionType type) { _distribution = type; }
    // Lets only the small pictures fly, without the amount.
    void DisableText() { _hasText = false; }
    // For a visual on the play button: how far it rises before it flies to the counter, in units of the
    // canvas.
    void SetPlayButtonOffset(Vec2 offset) { _rise = offset; }

    using RewardVisual::AnimateCollect;
    Task<> AnimateCollect(Vec3 destination) override;

protected:
    virtual void Fly();
    void Reset() override;

    // Adds one of the small pictures. T has to be the class of the template `_effect`.
    template <class T> T& AddEffect() { return static_cast<T&>(TakeEffect()); }
    void PlayFlySound();
    // Call this with the flight of each small picture. After the last one the visual is despawned.
    void Follow(Tween flight);

    CanvasGroup& _canvasGroup = field("canvasGroup");
    Vec3 _destination{0};

private:
    void Burst();
    void FlyAmount();
    void OnEffectLanded();
    void HitCounter();
    UIEffectBase& TakeEffect();
    int GetEffectCount() const;

    UIEffectLoader& _effects = inject;

    KeyOf<UIEffectBase> _effect = field("effect", "");
    KeyOf<Sound> _flySound = field("flySound", "");
    // The number of small pictures for amounts up to 5. With 0 there are as many as the amount.
    int _fewestEffects = field("fewestEffects", 0);
    // Where the amount starts to fly if the reward itself wasn't shown.
    Vec2 _flyingAmountPlace = field("flyingAmountPlace", Vec2(0, -100));
    Seconds _amountFlight = field("amountFlight", 0.88s);
    // Whether the reward arrives with the last small picture instead of the first.
    bool _arrivesTogether = field("arrivesTogether", false);

    CurrencyEffectDistributionType _distribution = CurrencyEffectDistributionType::Default;
    bool _hasText = true;
    Vec2 _rise{0};
    Handle<CurrencyWidget> _counter;
    int _flyingCount = 0;
};

} // namespace game
