#pragma once

#include "economy/rewards/RewardDistributeSystem.h"
#include "engine/tasks/Completion.h"
#include "ui/popups/Popup.h"

namespace game {

class AssetBundleManager;
class AudioManager;

// Rewards of one live event or of the city tour.
struct LiveopsRewards {
    // The sprite over them: its emblem.
    std::string Title;
    // Already granted, unclaimed.
    std::vector<Reward> Rewards;
};

struct LiveopsRewardPopupData {
    // Shown one after the other. At least one.
    std::vector<LiveopsRewards> Sets;
    // Says beside which other attentions the popup may open.
    AttentionGroup Group = AttentionGroup::TrackedRewards;
};

// Celebrates what the player has reached in live events: emblem, ribbon, fireworks and the rewards, which go
// at a touch. Its id is "liveops_reward".
class LiveopsRewardPopup : public PopupWith<LiveopsRewardPopupData> {
public:
    PopupProperties Properties() const override;
    // Counts as the touch for which the popup waits.
    Task<> RequestDismissOnBlockerTouch() override;

protected:
    Task<> OnPreShow() override;
    void OnShown() override { Launch(Serve()); }
    void OnDismissed() override;

private:
    using Visuals = std::vector<RewardVisualDistributeData>;

    Task<> Serve();
    Task<> ShowTitle(std::string title);
    Task<> ShowRibbon();
    Task<> ShowRewards(const Visuals& rewards);
    Task<> PlayFireworks();
    Task<> HideTitle(Seconds delay, Seconds duration);

    AssetBundleManager& _assetBundleManager = inject;
    AudioManager& _audioManager = inject;
    Localization& _localization = inject;
    RewardDistributeSystem& _rewardDistributeSystem = inject;

    // Darkens the map in place of the popups' common blocker, which can't fade before the popup closes.
    Image& _shade = field("shade");
    Image& _title = field("title");
    Transform& _ribbon = field("ribbon");
    Transform& _rewardPivot = field("rewardPivot");
    Label& _rewardsText = field("rewardsText");
    Label& _tapToClaim = field("tapToClaim");
    std::vector<ParticleGraphic*> _fireworks = field("fireworks");

    // One per set.
    std::vector<Visuals> _rewards;
    Completion _touched;
};

} // namespace game
