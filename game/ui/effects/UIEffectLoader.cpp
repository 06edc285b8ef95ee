/*
 * Owns the pool of effects and decides when each goes back. Initialize fills the pool, Take hands
 * out a copy with a neutral transform, and Tick releases those that have stopped playing.
 * Releasing kills an effect's tweens, which can resume waiting tasks that take or release effects
 * in turn, so the loops here read the list in use afresh at each step.
 */
#include "ui/effects/UIEffectLoader.h"

#include "economy/rewards/RewardStage.h"
#include "engine/ui/ParticleGraphic.h"

namespace game {

namespace {

// Counts that suffice for a screen full of rewards.
constexpr std::pair<std::string_view, int> effects[] = {
    {"UICoinEffect",                                 14},
    {"UIMoneyEffect",                                19},
    {"UIXPEffect",                                   14},
    {"UIEnergyEffect",                               14},
    {"UIEpisodeProgressEffect",                      2 },
    {"UIProgressHitEffect",                          2 },
    {"CityTourProgressEffect",                       2 },
    {"CityTourProgressHitEffect",                    2 },
    {"UILiveopsRewardTokenEffect",                   10},
    {"UILiveopsRewardTokenMultiplierCreationEffect", 2 },
    {"UILiveopsRewardTokenMultiplierHitEffect",      2 },
    {"IconicTastesProgressEffect",                   2 },
    {"DiceAndCookTokenEffect",                       5 },
};

} // namespace

// Has to run before any effect is taken, since the pool doesn't exist until then.
void UIEffectLoader::Initialize()
{
    _pool.emplace(_container, _bundles, _stage.transform());
    for (const auto& [name, count] : effects)
        _pool->Populate(name, count);
}

UIEffectBase& UIEffectLoader::Take(std::string_view name)
{
    UIEffectBase& effect = _pool->Take(name);
    effect.transform().SetLocalPosition(Vec3(0));
    effect.transform().SetLocalScale(1);
    effect.transform().SetLocalAngles(Vec3(0));
    effect.object().SetActive(true);
    return effect;
}

void UIEffectLoader::Release(UIEffectBase& effect)
{
    // Makes a second release harmless, such as one from a task resumed by the first.
    if (!_pool->GiveBack(effect))
        return;
    for (ParticleGraphic* const particles : effect._particles)
        particles->Clear();
    effect.Reset();
    // Last, since this resumes tasks that await the effect's flight, and they may take it again at once.
    Tween::Kill(&effect);
}

void UIEffectLoader::ReleaseActiveEffects()
{
    while (!_pool->InUse().empty())
        Release(*_pool->InUse().back());
}

void UIEffectLoader::ReleaseEffectsIn(const Transform& parent)
{
    // A release moves the child to the pool's home, which is what shortens this loop. So each
    // child must be an effect in use.
    while (parent.ChildCount() > 0)
        Release(parent.Child(0).object().Get<UIEffectBase>());
}

void UIEffectLoader::Tick()
{
    const std::vector<UIEffectBase*>& playing = _pool->InUse();
    // Goes backwards because a release removes its entry, and checks the index again because it
    // may remove more. With three in use, if releasing index 2 also ends another, one is left and
    // index 1 is skipped.
    for (std::size_t i = playing.size(); i-- > 0;)
        if (i < playing.size() && !playing[i]->IsPlaying())
            Release(*playing[i]);
}

} // namespace game
