#pragma once

#include "economy/ChefsJourneyData.h"
#include "ui/popups/Popup.h"

#include <functional>

namespace game {

class AssetBundleManager;
class AudioManager;
class ChefsJourneyChefHatWidget;
class ChefsJourneyFeatureIconWidget;
class ChefsJourneyManager;
class TypeWriter;

struct ChefsJourneyMilestoneReachPopupData {
    ChefsJourneyMilestoneData OldMilestone;
    ChefsJourneyMilestoneData NewMilestone;
    // When the popup is gone, whatever closed it.
    std::function<void()> OnSeen;
};

// The player has a new rank: its hat fills, and what it brings pops up. Its id is
// "chef_journey_milestone_reached".
class ChefsJourneyMilestoneReachedPopup : public PopupWith<ChefsJourneyMilestoneReachPopupData> {
public:
    PopupProperties Properties() const override;
    PopupAnimation InAnimation() const override { return &PopupAnimations::None; }
    // A touch anywhere closes it, as soon as all is there.
    Task<> RequestDismissOnBlockerTouch() override;

private:
    Task<> OnPopulated() override;
    Task<> OnPreShow() override;
    void OnShown() override { Launch(Celebrate()); }
    void OnDismissed() override;

    Task<> LoadHat();
    void MakeIcons();

    Task<> Celebrate();
    Task<> PlayFireworks();
    Task<> ShowIcons();
    Task<> CloseAfterAWhile();

    AssetBundleManager& _assetBundleManager = inject;
    AudioManager& _audioManager = inject;
    ChefsJourneyManager& _chefsJourney = inject;

    CanvasGroup& _background = field("background");
    TypeWriter& _title = field("title");
    // The hat fills in the middle of the screen, then moves to its place.
    RectTransform& _hatParent = field("hat");
    // Around the hat, while it fills and when it is full.
    ParticleGraphic& _fillEffect = field("fillEffect");
    ParticleGraphic& _fillEndEffect = field("fillEndEffect");
    Label& _reachedXpText = field("reachedXpText");
    Label& _newRankRewardsText = field("newRankRewardsText");
    Transform& _rewards = field("rewards");
    Template& _icon = field("icon");
    Label& _tapToContinue = field("tapToContinue");
    std::vector<Object*> _fireworks = field("fireworks");

    Vec2 _hatPlace{0};
    std::string _hatBundle;
    // Null while the popup is closed, and if the hat's bundle couldn't be loaded.
    ChefsJourneyChefHatWidget* _hat = nullptr;
    std::vector<ChefsJourneyFeatureIconWidget*> _icons;
    bool _isReady = false;
};

} // namespace game
