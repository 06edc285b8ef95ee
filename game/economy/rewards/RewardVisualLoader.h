#pragma once

#include "economy/rewards/RewardVisual.h"
#include "engine/container/Hooks.h"
#include "engine/container/Inject.h"
#include "ui/effects/TemplatePool.h"

#include <optional>

namespace game {

class RewardStage;
class UIEffectLoader;

// Lends out the visuals of rewards, which are made when the game starts.
class RewardVisualLoader : public Initializable {
public:
    void Initialize() override;

    // A visual that fits the type. It returns to the loader when it has flown. Null for rewards that can't be
    // shown.
    template <class T = RewardVisual> T* GetRewardVisualPrefab(RewardTypes type)
    {
        return dynamic_cast<T*>(Take(GetRewardPrefabType(type)));
    }
    // A visual that only shows a reward of any type, on a bar or in a list. The caller has to despawn it.
    RewardVisual& GetRewardVisualBase() { return *Take(RewardVisualPrefabTypes::Generic); }

    // Also claims the rewards of the visuals, and ends all UI effects. Has to be called before a scene
    // closes.
    void DespawnActiveRewardVisuals();

private:
    friend class RewardVisual;

    RewardVisual* Take(RewardVisualPrefabTypes type);
    bool GiveBack(RewardVisual& visual) { return _pool->GiveBack(visual); }
    void Forget(RewardVisual& visual) { _pool->Forget(visual); }

    BundleStore& _bundles = inject;
    Container& _container = inject;
    RewardStage& _stage = inject;
    UIEffectLoader& _effects = inject;

    std::optional<TemplatePool<RewardVisual>> _pool;
};

} // namespace game
