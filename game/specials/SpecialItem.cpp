/*
 * Drives what a special item shows, sounds and owes besides its explosion. A spawn picks the clip
 * and starts a short time in which hits are refused. Events of the clips then trigger effects,
 * sounds, sorting and the charge for the enhanced mode's meter. That debt is a single flag, which
 * the clip, the pop and the despawn all try to settle, and the first of them clears it.
 */
#include "specials/SpecialItem.h"

#include "board/data/ItemId.h"
#include "board/effects/EffectsManager.h"
#include "board/level/LevelSignals.h"
#include "board/sorting/VisualParent.h"
#include "engine/Time.h"
#include "engine/assets/ContentCheck.h"
#include "engine/container/SignalBus.h"
#include "engine/scene/Transform.h"
#include "specials/Explosion.h"
#include "ui/audio/AudioManager.h"

#include <limits>
#include <utility>

namespace game {

const SpecialItem::Traits& SpecialItem::traits() const
{
    // Static, because the function returns a reference into the table.
    static constexpr Traits all[]{
        {.ItemId = ItemId::Helibomb,
         .HelibombValue = -80,
         .EnhancedFillPoint = 5,
         .CreationImmuneFrameCount = 5},
        {.ItemId = ItemId::Rocket,
         .HelibombValue = -80,
         .EnhancedFillPoint = 10,
         .CreationImmuneFrameCount = 5},
        {.ItemId = ItemId::TNT, .HelibombValue = -80, .EnhancedFillPoint = 15, .CreationImmuneFrameCount = 5},
        {.ItemId = ItemId::Discoball,
         .HelibombValue = -81,
         .EnhancedFillPoint = 20,
         .CreationImmuneFrameCount = 5},
        {.ItemId = ItemId::SingleAxisRocketVertical, .HelibombValue = -90},
        {.ItemId = ItemId::SingleAxisRocketHorizontal, .HelibombValue = -90},
        {.ItemId = ItemId::SmallTNT, .HelibombValue = -90},
    };
    // Combinations exist only while they pop.
    static constexpr Traits combo{.ItemId = 0, .HelibombValue = std::numeric_limits<float>::lowest()};
    // Combinations are sorted out first, since they have no row and FindKind throws for an id
    // without one. A new kind of special item therefore needs its row above.
    return ItemId::IsSpecialItemCombo(Id()) ? combo : FindKind(all, Id());
}

void SpecialItem::Awake()
{
    Item::Awake();
    _animator.Subscribe(this, &SpecialItem::OnAnimationEvent);
}

// Covers the sounds that the clips name. Their effects are listed by RequiredEffects.
void SpecialItem::CheckContent(ContentCheck& check)
{
    Item::CheckContent(check);
    for (const Animation::Clip& clip : _animator.animation().Clips())
        for (const Animation::Event& event : clip.Events)
            if (event.Name == "sound")
                check.Expect<Sound>(event.Text);
}

// An effect that several events name is listed several times. The views own no text, so they
// mustn't outlive the item and its animation.
std::vector<std::string_view> SpecialItem::RequiredEffects() const
{
    std::vector<std::string_view> effects;
    if (!_zappedEffectName.empty())
        effects.emplace_back(_zappedEffectName);
    for (const Animation::Clip& clip : _animator.animation().Clips())
        for (const Animation::Event& event : clip.Events)
            if (event.Name == "effect" || event.Name == "child_effect")
                effects.emplace_back(event.Text);
    return effects;
}

// Passes over names that it doesn't know, such as "explode", for which the waiter from PlayUpTo
// listens.
void SpecialItem::OnAnimationEvent(const AnimationEvent& event)
{
    if (event.Name == "effect")
        _effectsManager.PlayAt(event.Text, transform().Position());
    else if (event.Name == "child_effect")
        _effectsManager.PlayAsChild(event.Text, *this);
    else if (event.Name == "sound")
        _audioManager.PlayOnce(event.Text);
    else if (event.Name == "raise")
        visualParent().RaiseToLayer(SortingLayer::L1);
    else if (event.Name == "lower")
        visualParent().ResetSorting();
    else if (event.Name == "shake")
        _bus.Fire(RequestCameraShakeSignal{.Shake = CameraShake::PreLevelCreation});
    else if (event.Name == "charge")
        GiveEnhancedCharge();
}

bool SpecialItem::CanBeHit(const GridIndex&, const PopSource&) const
{
    return Time::FrameCount() >= _immuneUntilFrame;
}

void SpecialItem::OnSpawn(SpawnSource spawnSource)
{
    Item::OnSpawn(spawnSource);
    // Spawned in frame 100 with a count of 5, the item refuses hits in frames 100 to 103 and takes
    // them from 104 on. With a count of 0 the limit is frame 99, so it can be hit at once.
    _immuneUntilFrame = Time::FrameCount() + traits().CreationImmuneFrameCount - 1;

    if (spawnSource == SpawnSource::Merge)
        _animator.Play("creation");
    else if (spawnSource == SpawnSource::PreLevelBooster || spawnSource == SpawnSource::EndGameOffer)
        _animator.Play("pre_level_creation");
    else if (spawnSource == SpawnSource::Discoball)
        _animator.Play("struck");
    // An item from an end-of-game offer plays its clip above without this sound.
    if (!_creationSound.empty() &&
        (spawnSource == SpawnSource::Merge || spawnSource == SpawnSource::Discoball ||
         spawnSource == SpawnSource::PreLevelBooster))
        _audioManager.PlayOnce(_creationSound);
    if (!_idleSound.empty() && spawnSource == SpawnSource::Discoball)
        _audioManager.PlayLoop(_idleSound, this);
}

// Names the same sound and owner with which OnSpawn began the loop. It runs at the explosion and
// again at the despawn, whichever way the item goes.
void SpecialItem::StopIdleSound()
{
    if (!_idleSound.empty())
        _audioManager.StopLoop(_idleSound, this);
}

void SpecialItem::OnPopped(int poppedInstanceId)
{
    visualParent().SetMaskInteraction(MaskInteraction::None);
    GiveEnhancedCharge();
    Item::OnPopped(poppedInstanceId);
}

void SpecialItem::OnDespawn()
{
    // Items removed without a pop, like the halves of a combination, still owe the meter their charge.
    GiveEnhancedCharge();
    // OnSpawn resets neither the enhanced mark nor its effect, so they have to be cleared here.
    DeactivateEnhanced();
    StopIdleSound();
    Item::OnDespawn();
}

void SpecialItem::GiveEnhancedCharge()
{
    // The flag is cleared before the signal goes out, so a subscriber that asks for the charge
    // again finds nothing owed.
    if (std::exchange(_owesEnhancedCharge, false))
        _bus.Fire(EnhancedChargeGivenSignal{.Giver = *this});
}

void SpecialItem::DeactivateEnhanced()
{
    _isEnhanced = false;
    RemoveEnhancedZappedEffect();
}

void SpecialItem::AddEnhancedZappedEffect()
{
    // A second call keeps the effect that is already there, and an item without an effect name
    // shows none.
    if (_zappedEffect == nullptr && !_zappedEffectName.empty())
        _zappedEffect = _effectsManager.PlayAsChild(_zappedEffectName, *this);
}

void SpecialItem::RemoveEnhancedZappedEffect()
{
    // Forgets the pointer as it releases the effect, so a second call has nothing to release.
    if (_zappedEffect != nullptr)
        std::exchange(_zappedEffect, nullptr)->Release();
}

void SpecialItem::TurnTo(Vec2 direction)
{
    // Mirrors the animator's transform, not the item's own. A swipe up or down has an x of 0 and
    // leaves the clip unmirrored.
    _animator.transform().SetLocalScale(Vec3(direction.x < 0 ? -1 : 1, 1, 1));
}

// The order matters. The zapped effect is a child of the item and goes with the other children, so
// its pointer is dropped without a Release of its own. The clip starts after that, or child
// effects that it plays would be released too.
AnimationEvents::Waiter SpecialItem::PlayUpTo(const AwaitedEvent& event)
{
    StopIdleSound();
    _zappedEffect = nullptr;
    _effectsManager.ReleaseChildrenOf(*this);
    _animator.Play(event.Clip);
    return _animator.Raised(event);
}

} // namespace game
