#pragma once

#include "economy/rewards/RewardDistributeSystem.h"
#include "liveops/dice/DiceAndCookPopupData.h"
#include "liveops/popups/LiveopsStarterPopup.h"

namespace game {

class DiceAndCookTileLiveopsController;
class RewardMarker;
class RewardVisualLoader;
class TouchHint;
class TypeWriter;

// The popups around the dice board, which is the DiceAndCookPopup.

// Leads from the event's tile to the board.
class DiceAndCookStarterPopup : public LiveopsStarterPopup {
public:
    // The button is the only way out.
    Task<> RequestDismissOnBlockerTouch() override { return {}; }

protected:
    Task<> OnPreShow() override;
    void OnPlayClicked() override;
    void OnEnded() override {}

private:
    Task<> ClosePopup();

    // The play button has been pressed.
    bool _isLeaving = false;
};

// A page that explains something. "dice_and_cook_info" says how the board is played.
class DiceAndCookPagePopup : public Popup {
public:
    PopupProperties Properties() const override;

protected:
    Task<> OnPopulated() override;

private:
    void OnExitClicked() { Launch(Dismiss()); }

    Button& _exitButton = field("exitButton");
};

// The burger's layers with their rewards: "dice_and_cook_stages".
class DiceAndCookMenuPopup : public DiceAndCookPagePopup {
protected:
    Task<> OnPreShow() override;

private:
    DiceAndCookTileLiveopsController& _liveops = inject;

    // One per layer, the lowest first.
    std::vector<RewardMarker*> _rewards = field("rewards");
};

// Tells the player that he hasn't enough dice for a roll, and leads him into a level, which brings some.
class DiceAndCookNotEnoughDicesPopup : public PopupWith<DiceAndCookPopupData> {
public:
    PopupProperties Properties() const override;

protected:
    Task<> OnPopulated() override;
    Task<> OnPreShow() override;

private:
    void OnLiveopsDeactivated();
    void OnPlayClicked();
    void OnExitClicked() { Launch(Dismiss()); }

    DiceAndCookTileLiveopsController& _liveops = inject;
    PreLevelInvitation& _invitation = inject;

    Button& _exitButton = field("exitButton");
    Button& _playButton = field("playButton");
};

// Celebrates the complete burger to the end. Then a touch closes this popup and the board.
class DiceAndCookCompletedPopup : public PopupWith<DiceAndCookPopupData> {
public:
    PopupProperties Properties() const override;
    Task<> RequestDismissOnBlockerTouch() override;

protected:
    Task<> OnPreShow() override;
    void OnShown() override { Launch(Celebrate()); }
    void OnDismissed() override;

private:
    Task<> Celebrate();

    AudioManager& _audioManager = inject;

    Skeleton& _stage = field("stage");
    std::vector<TypeWriter*> _titles = field("titles");
    TouchHint& _hint = field("hint");
    std::vector<ParticleGraphic*> _fireworks = field("fireworks");
};

// Tells the player that the event's time is up, and gives him its end rewards when it closes.
class DiceAndCookEndedPopup : public LiveopsPopup {
public:
    PopupProperties Properties() const override;

protected:
    Task<> OnPreShow() override;
    void OnDismissed() override;
    // This popup already says that the event has ended.
    void OnEnded() override {}

private:
    Task<> HandOver(std::vector<Reward> rewards);
    Vec3 GetGiftRewardUIPosition(RewardTypes type) const;

    DiceAndCookTileLiveopsController& _liveops = inject;
    RewardDistributeSystem& _rewardDistributeSystem = inject;
    RewardVisualLoader& _rewardVisualLoader = inject;

    Label& _energyText = field("energyText");
    Label& _coinText = field("coinText");
    Transform& _energyParent = field("energyParent");
    Transform& _coinParent = field("coinParent");

    // False if the player has already been told that the event has ended. The popup then closes at once.
    bool _isNews = false;
    std::vector<Reward> _rewards;
};

} // namespace game
