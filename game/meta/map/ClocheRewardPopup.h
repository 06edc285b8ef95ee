#pragma once

#include "economy/rewards/RewardDistributeSystem.h"
#include "engine/animation/Skeleton.h"
#include "ui/popups/Popup.h"

namespace game {

class AudioManager;
class TouchHint;

struct ClocheRewardPopupData {
    // Already granted, unclaimed.
    std::vector<Reward> Rewards;
    // A small cloche on a screen, from which the popup's own grows. If null, the popup's cloche falls from
    // above.
    const RectComponent* LiftsOffFrom = nullptr;
    // Says beside which other attentions the popup may open.
    AttentionGroup Group = AttentionGroup::Reward;
    RewardDestination Destination = RewardDestination::Counters;
    // Of the popup's own shade.
    float BlockerAlpha = 0.9f;
    // Called when the cloche has been opened. With a BlockerAlpha of 1 nobody sees what changes below.
    std::function<void()> OnRewardClaimed;
    // Called when the last reward has gone, before what lies below is seen again.
    std::function<void()> OnAllAnimationsFinished;
};

// Rewards below a cloche: the player lifts it, looks at them and takes them. Its id is "reward".
class ClocheRewardPopup : public PopupWith<ClocheRewardPopupData> {
public:
    PopupProperties Properties() const override;
    PopupAnimation InAnimation() const override { return &PopupAnimations::None; }
    // Counts as the touch for which the popup waits.
    Task<> RequestDismissOnBlockerTouch() override;

protected:
    Task<> OnPreShow() override;
    void OnShown() override { Launch(Serve()); }

private:
    Task<> Serve();
    Task<> LiftOff();

    AudioManager& _audioManager = inject;
    RewardDistributeSystem& _rewardDistributeSystem = inject;

    // Its own, so that it can fade before the popup closes.
    Image& _shade = field("shade");
    Skeleton& _cloche = field("cloche");
    ParticleGraphic& _landEffect = field("landEffect");
    ParticleGraphic& _revealEffect = field("revealEffect");
    TouchHint& _hint = field("hint");
    // Parent of the rewards, which lie around it.
    Transform& _rewardPivot = field("rewardPivot");

    AwaitedEvent _landed = awaited("chest_unlock:landed");
    AwaitedEvent _rewardsComeOut = awaited("closh_open:animate_reward");
    std::vector<RewardVisualDistributeData> _rewards;
};

} // namespace game
