#pragma once

#include "economy/rewards/RewardVisual.h"
#include "ui/effects/UICurrencyEffect.h"

namespace game {

class CurrencyWidget;
class UIEffectLoader;

// Coins, energy or XP. It bursts into many small ones that fly to their counter, and the amount flies after
// them. The first that lands lets the counter answer; the visual goes a little later.
class CurrencyRewardVisual : public RewardVisual {
public:
    // These hold for one use.
    void SetCurrencyEffectDistributionType(CurrencyEffectDistributionType type) { _distribution = type; }
    // No amount flies.
    void DisableText() { _hasText = false; }
    // It lies on the play button, out of which it bursts. It rises by so much first, in units of the canvas.
    void SetPlayButtonOffset(Vec2 offset) { _rise = offset; }

    using RewardVisual::AnimateCollect;
    Task<> AnimateCollect(Vec3 destination) override;

protected:
    virtual void Fly();
    void Reset() override;

    // One more of those that fly, by the name of its template.
    template <class T> T& AddEffect() { return static_cast<T&>(TakeEffect()); }
    // When it lands.
    void Follow(Tween flight);

    CanvasGroup& _canvasGroup = field("canvasGroup");
    Vec3 _destination{0};

private:
    void Burst();
    void FlyAmount();
    void OnEffectLanded();
    UIEffectBase& TakeEffect();
    int GetEffectCount() const;

    UIEffectLoader& _effects = inject;

    KeyOf<UIEffectBase> _effect = field("effect", "");
    KeyOf<Sound> _flySound = field("flySound", "");
    // For amounts up to 5. Else as many as the amount is.
    int _fewestEffects = field("fewestEffects", 0);
    // While it flies alone.
    Vec2 _flyingAmountPlace = field("flyingAmountPlace", Vec2(0, -100));

    CurrencyEffectDistributionType _distribution = CurrencyEffectDistributionType::Default;
    bool _hasText = true;
    Vec2 _rise{0};
    Handle<CurrencyWidget> _counter;
    int _flyingCount = 0;
};

} // namespace game
