#pragma once

#include "board/items/Item.h"
#include "engine/animation/Animator.h"

namespace game {

class AudioManager;
class Effect;
class EffectsManager;

// One of the five coloured pieces.
class MatchItem : public Item {
public:
    void Awake() override;

    std::vector<std::string_view> RequiredEffects() const override;

    Transaction* CreatePopTransaction(const ItemData& itemData, const PopSource& popSource) override;
    Transaction* CreatePopCollectTransaction(const ItemData& itemData, const PopSource& popSource,
                                             const Vec3& collectPosition) override;
    float GetHelibombValue(int) const override { return 0; }
    void OnWrongTap() override {}

    // The cascades of a move sound higher and higher: see PopSource::CascadeDepth.
    void PlayPopSound(int cascadeDepth);
    void PlayPopEffect();

    // For a piece that has just replaced one of another colour.
    void StartCreationAnimation() { _animator.SetTrigger("Creation"); }
    // Glows until it merges.
    void StartMergingAnimation() { _animator.SetTrigger("Merging"); }
    void StartZapAnimation() { _animator.SetTrigger("Zapped"); }

private:
    void OnAnimationEvent(const AnimationEvent& event);

    AudioManager& _audioManager = inject;
    EffectsManager& _effectsManager = inject;

    Animator& _animator = field("animator");
    KeyOf<Effect> _popEffect = field("popEffect", "");
};

} // namespace game
