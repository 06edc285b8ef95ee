#pragma once

#include "board/items/Item.h"
#include "engine/animation/Animator.h"

namespace game {

class AudioManager;
class Effect;
class EffectsManager;
class SpecialItem;

// Fired when a special item gives the enhanced mode's meter its charge: see OweEnhancedCharge.
struct EnhancedChargeGivenSignal {
    SpecialItem& Giver;
};

// A special item, which a large match makes, or a combination of two. It explodes when the player plays it or
// something hits it.
//
// Its clips can raise events: [0.1, "effect", NAME] plays an effect in the item's place, "child_effect" one
// that belongs to the item, "sound" plays a sound, "raise" draws the item above the others until "lower",
// "shake" shakes the camera, and "charge" gives the enhanced mode's meter the charge that the item owes.
class SpecialItem : public Item {
public:
    void Awake() override;
    void CheckContent(ContentCheck& check) override;

    // The effects that its template and its clips name.
    std::vector<std::string_view> RequiredEffects() const override;

    float GetHelibombValue(int) const override { return traits().HelibombValue; }

    // A new one can't be hit or moved at once: what made it would destroy it again.
    bool CanBeHit(const GridIndex&, const PopSource&) const override;

    void OnSpawn(SpawnSource spawnSource) override;
    void OnPopped(int poppedInstanceId) override;
    void OnDespawn() override;

    // How many points the enhanced mode's meter gets when a match makes this item.
    int EnhancedFillPoint() const { return traits().EnhancedFillPoint; }
    // The item owes the enhanced mode's meter a charge. It gives it when its clip raises "charge", at the
    // latest when it leaves the board or the meter asks for it.
    void OweEnhancedCharge() { _owesEnhancedCharge = true; }
    void GiveEnhancedCharge();

    // The enhanced mode lets it pop twice: after the first pop, a blue copy of it makes the second.
    void ActivateEnhanced() { _isEnhanced = true; }
    void DeactivateEnhanced();
    bool IsEnhanced() const { return _isEnhanced; }
    // Shows on the item that it will pop twice.
    void AddEnhancedZappedEffect();
    void RemoveEnhancedZappedEffect();
    bool HasEnhancedZappedEffect() const { return _zappedEffect != nullptr; }

    // Its clips lean to the right. Where the player swiped to the left, they are mirrored.
    void TurnTo(Vec2 direction);
    // Plays the clip for an item that slides onto another one.
    void Slide() { _animator.Play("slide"); }
    // `co_await item.Explode();` plays "pop" up to its "explode"; the blue copy has its own clip. Whatever
    // else plays on the item ends.
    AnimationEvents::Waiter Explode() { return PlayUpTo(_exploded); }
    AnimationEvents::Waiter ExplodeAgain() { return PlayUpTo(_explodedAgain); }

protected:
    AudioManager& _audioManager = inject;
    EffectsManager& _effectsManager = inject;

private:
    // How one kind differs from the others, besides its explosion.
    struct Traits {
        int ItemId;
        float HelibombValue;
        int EnhancedFillPoint = 0;
        int CreationImmuneFrameCount = 0;
    };
    const Traits& traits() const;

    void OnAnimationEvent(const AnimationEvent& event);
    void StopIdleSound();
    AnimationEvents::Waiter PlayUpTo(const AwaitedEvent& event);

    Animator& _animator = field("animator");
    AwaitedEvent _exploded = awaited("pop:explode");
    AwaitedEvent _explodedAgain = awaited("enhanced_pop:explode");
    KeyOf<Sound> _creationSound = field("creationSound", "");
    // Heard from an item that a discoball has made, until it pops.
    KeyOf<Sound> _idleSound = field("idleSound", "");
    KeyOf<Effect> _zappedEffectName = field("zappedEffect", "");

    int _immuneUntilFrame = 0;
    bool _owesEnhancedCharge = false;
    bool _isEnhanced = false;
    Effect* _zappedEffect = nullptr;
};

} // namespace game
