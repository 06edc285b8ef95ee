#pragma once

#include "board/items/Item.h"
#include "engine/animation/Animator.h"

namespace game {

class AudioManager;
class Effect;
class EffectsManager;
class SpecialItem;

// It gives the enhanced mode's meter the points that it owes it.
struct EnhancedChargeGivenSignal {
    SpecialItem& Giver;
};

// What large matches make, and what two of those make together. It pops an area when it is played or struck.
//
// Its clips say what is seen and heard with them: [0.1, "effect", NAME] plays where the item is and stays
// when it goes, "child_effect" plays on it, "sound" is heard, "raise" lifts it over the other items until
// "lower", "shake" shakes the camera, and with "charge" what it gives to the enhanced mode leaves it.
class SpecialItem : public Item {
public:
    void Awake() override;
    void CheckContent(ContentCheck& check) override;

    ItemFeatures Features() const override { return traits().Features; }
    // Those of its clips.
    std::vector<std::string_view> RequiredEffects() const override;

    // No goal asks for special items.
    Transaction* CreatePopCollectTransaction(const ItemData&, const PopSource&, const Vec3&) override
    {
        return nullptr;
    }
    float GetHelibombValue(int) const override { return traits().HelibombValue; }

    // A new one can't be hit or moved at once: what made it would destroy it again.
    bool CanBeHit(const GridIndex&, const PopSource&) const override;

    void OnSpawn(SpawnSource spawnSource) override;
    void OnPopped(int poppedInstanceId) override;
    void OnDespawn() override;
    void ResetVisuals() override;

    // What making one adds to the meter of the enhanced mode.
    int EnhancedFillPoint() const { return traits().EnhancedFillPoint; }
    // It owes the meter these points. They leave it when its clip says so, at the latest when it goes or when
    // the meter asks for them.
    void OweEnhancedCharge() { _owesEnhancedCharge = true; }
    void GiveEnhancedCharge();

    // The enhanced mode lets it pop twice: after the first pop, a blue copy of it makes the second.
    void ActivateEnhanced() { _isEnhanced = true; }
    void DeactivateEnhanced();
    bool IsEnhanced() const { return _isEnhanced; }
    // Shows that it will.
    void AddEnhancedZappedEffect();
    void RemoveEnhancedZappedEffect();
    bool HasEnhancedZappedEffect() const { return _zappedEffect != nullptr; }

    // Its clips lean to the right. Where the player swiped to the left, they are mirrored.
    void TurnTo(Vec2 direction);
    // It is on its way to the one with which it combines.
    void Slide(Vec2 direction);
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
        ItemFeatures Features = ItemFeatures::SpecialItem;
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
