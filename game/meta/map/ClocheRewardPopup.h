#pragma once

#include "economy/rewards/RewardDistributeSystem.h"
#include "engine/animation/Skeleton.h"
#include "ui/popups/Popup.h"

#include <functional>

namespace game {

class AudioManager;
class TouchHint;

struct ClocheRewardPopupData {
    // They were granted unclaimed.
    std::vector<Reward> Rewards;
    // A small cloche on a screen, which becomes this one. Else it falls from above.
    const RectComponent* LiftsOffFrom = nullptr;
    // When the player has taken them.
    std::function<void()> OnRewardsClaimed;
    // Others may be on their way at the same time.
    AttentionGroup Group = AttentionGroup::Reward;
    RewardDestination Destination = RewardDestination::Counters;
};

// Rewards below a cloche: the player lifts it, looks at them and takes them. Its id is "reward".
class ClocheRewardPopup : public PopupWith<ClocheRewardPopupData> {
public:
    PopupProperties Properties() const override;
    PopupAnimation InAnimation() const override { return &PopupAnimations::None; }
    // A touch anywhere is what it waits for.
    Task<> RequestDismissOnBlockerTouch() override;

protected:
    Task<> OnPreShow() override;
    void OnShown() override { Launch(Serve()); }

private:
    Task<> Serve();
    Task<> LiftOff();

    AudioManager& _audioManager = inject;
    RewardDistributeSystem& _rewardDistributeSystem = inject;

    Skeleton& _cloche = field("cloche");
    TouchHint& _hint = field("hint");
    // Around which the rewards lie.
    Transform& _rewardPivot = field("rewardPivot");

    AwaitedEvent _landed = awaited("chest_unlock:landed");
    AwaitedEvent _rewardsComeOut = awaited("closh_open:animate_reward");
    std::vector<RewardVisualDistributeData> _rewards;
};

} // namespace game
