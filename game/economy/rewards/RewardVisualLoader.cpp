/*
 * Keeps a pool of visuals for each template and lends them by prefab type. Initialize() has to run
 * before anything is taken, as it creates the pool.
 */
#include "economy/rewards/RewardVisualLoader.h"

#include "economy/rewards/RewardStage.h"
#include "ui/effects/UIEffectLoader.h"

#include <array>

namespace game {

namespace {

// Indexed by RewardVisualPrefabTypes.
constexpr std::array<std::string_view, 9> templates{"",
                                                    "RewardVisualBase",
                                                    "RewardVisualCurrencyCoin",
                                                    "RewardVisualCurrencyMoney",
                                                    "RewardVisualCurrencyXP",
                                                    "RewardVisualCurrencyEnergy",
                                                    "RewardVisualPreLevelBooster",
                                                    "RewardVisualInGameBooster",
                                                    "RewardVisualLiveopsRewardToken"};

// For each template, so the eight named ones make 40 visuals at the start.
constexpr int prewarmCount = 5;

} // namespace

void RewardVisualLoader::Initialize()
{
    _pool.emplace(_container, _bundles, _stage.transform());
    for (const std::string_view name : templates)
        if (!name.empty())
            _pool->Populate(name, prewarmCount);
}

RewardVisual* RewardVisualLoader::Take(RewardVisualPrefabTypes type)
{
    const std::string_view name = templates[static_cast<std::size_t>(type)];
    if (name.empty())
        return nullptr;
    RewardVisual& visual = _pool->Take(name);
    // Done at the loan and not at the return, so that `_arrived` stays complete on a despawned
    // visual and a late AnimateCollect() ends at once.
    visual._arrived.Reset();
    return &visual;
}

void RewardVisualLoader::DespawnActiveRewardVisuals()
{
    // Each Despawn() shortens the list, and a task that it wakes may despawn others, so the loop
    // asks for the last one afresh each time.
    while (!_pool->InUse().empty())
        _pool->InUse().back()->Despawn();
    _effects.ReleaseActiveEffects();
}

} // namespace game
