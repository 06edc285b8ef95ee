#pragma once

#include "engine/animation/Skeleton.h"
#include "liveops/dice/DiceAndCookRules.h"
#include "ui/popups/Popup.h"

namespace game {

class AttentionManager;
class AudioManager;
class ClockWidget;
class DiceAndCookBoardStepContainer;
class DiceAndCookHat;
class DiceAndCookTileLiveopsController;
class ProgressBar;
class RewardDistributeSystem;
class RewardMarker;
class TimerService;
class UIEffectLoader;

// The dice board. The player rolls, and sees what the event has made of it: each turn is stored before it is
// shown. Its id is "dice_and_cook", and it is shown while the event runs.
class DiceAndCookPopup : public Popup {
public:
    PopupProperties Properties() const override;
    PopupAnimation InAnimation() const override { return &PopupAnimations::None; }
    // Only the back key leads here, since the popup covers the screen. Ignored during a turn.
    Task<> RequestDismissOnBlockerTouch() override;

    void CheckContent(ContentCheck& check) override;

protected:
    Task<> OnPopulated() override;
    Task<> OnPreShow() override;
    void OnShown() override { Launch(AnimateLoading()); }

private:
    void OnPlayButtonClicked();
    void ShowEnd();
    void OnBetButtonClicked();
    void OnInfoButtonClicked() { ShowPage("game_info", "dice_and_cook_info"); }
    void OnProgressBarClicked() { ShowPage("stages", "dice_and_cook_stages"); }
    void OnCloseButtonClicked() { Launch(Dismiss()); }
    void OnRecordReplaced() { Launch(DismissAfterTurn()); }
    Task<> DismissAfterTurn();
    void ShowPage(std::string scene, std::string popup);

    Task<> AnimateLoading();
    void SetTimer();
    void OnTimerEnd();
    void LockInput();
    void UnlockInput();

    // A turn.
    Task<> RollDice();
    Task<> ThrowDice(int number);
    std::vector<DiceAndCookBoardStepContainer*> TilesToVisit(const DiceAndCookTurn& turn) const;
    void OnDiceAnimated(const AnimationEvent& event);
    void AnimateTilesHit(int landing);
    Task<> AnimateTileHit(DiceAndCookBoardStepContainer* cell, Seconds delay);
    Task<> AnimateBurgerHit(DiceAndCookTurn turn);
    Task<> CelebrateStage(DiceAndCookTurn turn);
    void OnBurgerAnimated(const AnimationEvent& event);
    void OnStageRewardsClaimed();
    void GoOn();
    Task<> AnimateNextStage();

    const DiceAndCookLiveopsData& Data() const;
    const Sprite* GetStepRewardSprite(DiceAndCookBoardStepRewardType type) const;
    void InitializeStepContainers();
    void InitializeStepProgressBar(int tokens);
    void OnBetChanged();
    void UpdateBetButton();
    void UpdateDiceText();
    void UpdateStageText();

    AttentionManager& _attentionManager = inject;
    AudioManager& _audioManager = inject;
    DiceAndCookTileLiveopsController& _liveops = inject;
    Localization& _localization = inject;
    RewardDistributeSystem& _distributeSystem = inject;
    TimerService& _timerService = inject;
    UIEffectLoader& _effectLoader = inject;

    // In the order in which the hat walks around.
    std::vector<DiceAndCookBoardStepContainer*> _cells = field("cells");
    DiceAndCookHat& _hat = field("hat");
    Skeleton& _board = field("board");
    Skeleton& _burger = field("burger");
    Skeleton& _dice = field("dice");
    // Follows the dice on the table.
    Transform& _diceBone = field("diceBone");
    Transform& _visuals = field("visuals");
    Sprite& _diceSprite = field("diceSprite");
    Sprite& _tokenSprite = field("tokenSprite");

    Label& _stageText = field("stageText");
    ProgressBar& _bar = field("bar");
    RewardMarker& _stageReward = field("stageReward");

    CanvasGroup& _controls = field("controls");
    // Darken buttons while a turn is shown.
    std::vector<Object*> _tints = field("tints");
    Button& _playButton = field("playButton");
    Button& _betButton = field("betButton");
    Button& _infoButton = field("infoButton");
    Button& _stageButton = field("stageButton");
    Button& _exitButton = field("exitButton");
    Label& _rollText = field("rollText");
    Label& _totalDices = field("totalDices");
    Label& _betText = field("betText");
    Image& _betImage = field("betImage");
    Sprite& _betDefaultSprite = field("betDefaultSprite");
    Sprite& _betMaxLevelSprite = field("betMaxLevelSprite");
    Label& _timer = field("timer");
    ClockWidget& _clock = field("clock");

    CanvasGroup& _loading = field("loading");
    Skeleton& _title = field("title");

    ParticleGraphic& _diceLandEffect = field("diceLandEffect");
    ParticleGraphic& _burgerHitEffect = field("burgerHitEffect");
    ParticleGraphic& _burgerUpgradeEffect = field("burgerUpgradeEffect");
    ParticleGraphic& _betMaxLevelEffect = field("betMaxLevelEffect");
    ParticleGraphic& _playButtonHitEffect = field("playButtonHitEffect");
    ParticleGraphic& _stageRewardEffect = field("stageRewardEffect");
    ParticleGraphic& _stageEffect = field("stageEffect");

    AwaitedEvent _loaded = awaited("loading_screen:move_end");
    AwaitedEvent _hasGrown = awaited("play_particle");

    // Dice that the last roll has won and that haven't reached the play button yet.
    int _flyingDices = 0;
    int _countdown = -1;
};

} // namespace game
