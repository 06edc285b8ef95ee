/*
 * Gathers an effect's particle systems and animators once, then starts them together at each use.
 * EffectsManager polls IsPlaying and releases the effect when it turns false; Reset then clears
 * the particles left over.
 */
#include "board/effects/Effect.h"

#include "board/effects/EffectsManager.h"
#include "engine/animation/Animator.h"
#include "engine/graphics/ParticleSystem.h"
#include "engine/scene/Object.h"
#include "engine/scene/Transform.h"

#include <algorithm>

namespace game {

REGISTER_COMPONENT(Effect);

void Effect::Awake()
{
    constexpr std::string_view shadow = "_shadow";
    for (ParticleSystem* const system : object().AllBelow<ParticleSystem>(/*alsoInactive*/ true)) {
        std::string_view name = system->object().Name();
        if (name.ends_with(shadow))
            name.remove_suffix(shadow.size());
        // "drops_shadow" is cut to "drops" before hashing, so both systems get the same Kind and
        // hence the same seed in Play.
        _particles.push_back({.System = system, .Kind = std::hash<std::string_view>()(name)});
    }
    _animators = object().AllBelow<Animator>(/*alsoInactive*/ true);
    // EffectsManager::Release puts these template values back after each use.
    _position = transform().LocalPosition();
    _scale = transform().LocalScale();
    _angles = transform().LocalAngles();
}

void Effect::Release()
{
    _effectsManager.Release(*this);
}

void Effect::Stop()
{
    _isStopped = true;
    for (const Particles& particles : _particles)
        particles.System->Stop();
}

void Effect::Play()
{
    static std::uint32_t lastSeed = 0;
    // Shared by all effects, so that two plays of one template get different seeds.
    ++lastSeed;
    for (const Particles& particles : _particles) {
        if (!particles.System->object().IsActiveInTree())
            continue;
        particles.System->SetSeed(lastSeed + static_cast<std::uint32_t>(particles.Kind));
        particles.System->Play();
    }
    for (Animator* const animator : _animators)
        animator->Rebind();
}

bool Effect::IsPlaying() const
{
    const auto isMoving = [](const Animator* animator) {
        const Animation& animation = animator->animation();
        const int clip = animation.FindClip(animator->State());
        // A looping clip counts as moving forever, whatever its progress.
        return animation.Clips()[static_cast<std::size_t>(clip)].IsLooping || animator->Progress() < 1;
    };
    // After Stop the animators no longer count; only particles that are still alive keep the
    // effect going.
    return std::ranges::any_of(_particles, [](const Particles& it) { return it.System->IsPlaying(); }) ||
           (!_isStopped && std::ranges::any_of(_animators, isMoving));
}

void Effect::Reset()
{
    for (const Particles& particles : _particles)
        particles.System->Clear();
}

} // namespace game
