#pragma once

#include "engine/container/Hooks.h"
#include "engine/container/Inject.h"
#include "ui/effects/TemplatePool.h"
#include "ui/effects/UIEffectBase.h"

#include <optional>

namespace game {

class RewardStage;

// The effects that fly and burst over the screens, by the names of their templates. They are made when the
// game starts and used again and again:
//     auto& token = _effects.GetEffect<UIProgressTokenEffect>("UIEpisodeProgressEffect");
//     co_await token.Play(tilePosition);
//     co_await token.Collect(barPosition);
//     _effects.GetEffect<UIHitEffect>("UIProgressHitEffect").Play(barPosition);
// Effects lie over everything, unless they are given another parent. Start an effect in the frame in which
// you take it: effects that aren't playing return to the pool.
class UIEffectLoader : public Initializable, public Tickable {
public:
    void Initialize() override;

    template <class T> T& GetEffect(std::string_view name) { return dynamic_cast<T&>(Take(name)); }
    // Call this when a scene closes.
    void ReleaseActiveEffects();
    void ReleaseEffectsIn(const Transform& parent);

    void Tick() override;

private:
    friend class UIEffectBase;

    UIEffectBase& Take(std::string_view name);
    void Release(UIEffectBase& effect);
    void Forget(UIEffectBase& effect) { _pool->Forget(effect); }

    BundleStore& _bundles = inject;
    Container& _container = inject;
    RewardStage& _stage = inject;

    std::optional<TemplatePool<UIEffectBase>> _pool;
};

} // namespace game
