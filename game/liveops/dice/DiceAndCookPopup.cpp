/*
 * Shows the dice board and plays its turns. OnPreShow draws everything from the event's record,
 * and a click on the roll button then starts RollDice, which locks the input, lets the controller
 * settle the turn and afterwards only acts out the result: dice, hat, flying reward, progress bar.
 * A turn that completes a stage goes on through the reward popup, whose callbacks unlock the board
 * and lead to the next stage or the finale. Whether _controls is interactable serves throughout as
 * the sign that no turn is running.
 */
#include "liveops/dice/DiceAndCookPopup.h"

#include "app/time/TimerService.h"
#include "app/util/SkeletonAnimationUtilities.h"
#include "economy/rewards/RewardDistributeSystem.h"
#include "economy/rewards/RewardMarker.h"
#include "engine/Frame.h"
#include "engine/Random.h"
#include "engine/assets/ContentCheck.h"
#include "engine/container/SignalBus.h"
#include "engine/scene/Object.h"
#include "engine/text/Label.h"
#include "engine/text/Localization.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/ParticleGraphic.h"
#include "liveops/dice/DiceAndCookHat.h"
#include "liveops/dice/DiceAndCookPopupData.h"
#include "liveops/dice/DiceAndCookSignals.h"
#include "liveops/dice/DiceAndCookTileLiveopsController.h"
#include "meta/map/ClocheRewardPopup.h"
#include "ui/attention/AttentionManager.h"
#include "ui/audio/AudioManager.h"
#include "ui/effects/UIEffectLoader.h"
#include "ui/popups/PopupManager.h"
#include "ui/widgets/ClockWidget.h"
#include "ui/widgets/ProgressBar.h"

#include <algorithm>
#include <array>
#include <cstdlib>

namespace game {

REGISTER_COMPONENT(DiceAndCookPopup, Popup);

namespace {

using RewardType = DiceAndCookBoardStepRewardType;

// The corners from which the dice comes.
constexpr std::array<std::string_view, 4> DiceAnimationPrefixes{"bottom_left", "bottom_right", "up_left",
                                                                "up_right"};

// Number 3 from the bottom left gives "bottom_left_03". The zero is fixed, so this fits numbers of
// one digit only. CheckContent builds its names here too, so both agree.
std::string DiceClip(std::string_view prefix, int number)
{
    return fmt::format("{}_0{}", prefix, number);
}

std::string StageClip(int stage)
{
    return fmt::format("stage_{}", stage);
}

std::string HitClip(int stage)
{
    return fmt::format("hamburger_stage_{}_hit", stage);
}

} // namespace

PopupProperties DiceAndCookPopup::Properties() const
{
    // OnPreShow looks for the active popup on this same layer, so the two have to change together.
    return {.BlockerAlpha = 0, .Group = AttentionGroup::DiceAndCook, .Layer = AttentionLayers::Home};
}

const DiceAndCookLiveopsData& DiceAndCookPopup::Data() const
{
    // Asks for the record on each call, since it can be replaced while the popup is open. The
    // event must have one, as the result is dereferenced.
    return *_liveops.Record();
}

Task<> DiceAndCookPopup::OnPopulated()
{
    _playButton.Clicked.Add(this, &DiceAndCookPopup::OnPlayButtonClicked);
    _betButton.Clicked.Add(this, &DiceAndCookPopup::OnBetButtonClicked);
    _infoButton.Clicked.Add(this, &DiceAndCookPopup::OnInfoButtonClicked);
    _stageButton.Clicked.Add(this, &DiceAndCookPopup::OnProgressBarClicked);
    _exitButton.Clicked.Add(this, &DiceAndCookPopup::OnCloseButtonClicked);
    _dice.Subscribe(this, &DiceAndCookPopup::OnDiceAnimated);
    _burger.Subscribe(this, &DiceAndCookPopup::OnBurgerAnimated);
    return {};
}

Task<> DiceAndCookPopup::OnPreShow()
{
    // The player may have touched the event's button twice while the board was loaded.
    const bool isFirst =
        _attentionManager.GetActiveAttention<DiceAndCookPopup>(AttentionLayers::Home) == this;
    // Leaves before the timer, the subscriptions and the analytics signal, so a second board or
    // one of an inactive event has no part in them.
    if (!isFirst || !_liveops.IsActive()) {
        Launch(Dismiss());
        return {};
    }
    // Has to be reset before UpdateDiceText, which subtracts it from the dice in the record.
    _flyingDices = 0;
    SetTimer();
    InitializeStepContainers();
    InitializeStepProgressBar(Data().CurrentTokenCount);
    UpdateStageText();
    UpdateBetButton();
    UpdateDiceText();

    _title.ResetPose();
    _title.Freeze("loading_screen", 0);
    _loading.SetAlpha(1);
    _loading.object().SetActive(true);
    // The same clip that CelebrateStage plays when a stage is won: after the first one
    // LastClaimedStage is 0, and the burger stands in "stage_1".
    _burger.Freeze(StageClip(Data().LastClaimedStage + 1), 1);
    // The dice isn't seen before the first throw.
    _dice.SetTint(White.WithAlpha(0));
    _hat.Initialize(*_cells[static_cast<std::size_t>(Data().CurrentBoardStep)]);
    UnlockInput();

    _liveops.OnBetChanged.Add(this, &DiceAndCookPopup::OnBetChanged);
    _liveops.OnDiceCountUpdated.Add(this, &DiceAndCookPopup::UpdateDiceText);
    _liveops.RecordReplaced.Add(this, &DiceAndCookPopup::OnRecordReplaced);
    _bus.Fire(AnalyticsDiceAndCookOpenedSignal{.Status = _liveops.StatusReport()});
    return {};
}

Task<> DiceAndCookPopup::AnimateLoading()
{
    _visuals.SetLocalScale(0.9f);
    _audioManager.PlayOnce("dice_and_cook_loading");
    co_await PlayUntilEvent(_title, "loading_screen", _loaded);
    // Not awaited: the board still grows for a while after the loading screen has faded and this
    // task has ended.
    _visuals.ScaleTo(1, 1s, Ease::OutCubic);
    co_await _loading.FadeTo(0, 0.4s);
    // The board can be touched as soon as it is seen.
    _loading.object().SetActive(false);
}

Task<> DiceAndCookPopup::RequestDismissOnBlockerTouch()
{
    // A touch beside the board is ignored while a turn is running.
    if (_controls.IsInteractable())
        Launch(Dismiss());
    return {};
}

// The rewards of a turn are claimed when it ends.
Task<> DiceAndCookPopup::DismissAfterTurn()
{
    // UnlockInput ends the wait, either at the end of a plain turn or when the stage rewards are
    // claimed. In the second case the board closes below the reward popup, which is why GoOn asks
    // whether it is still open.
    co_await Until([this] { return _controls.IsInteractable(); });
    co_await Dismiss();
}

// An event whose time runs out now can still be played to its end.
void DiceAndCookPopup::SetTimer()
{
    // The handle is kept so that winning the last stage can stop the countdown early. When it runs
    // out only the clock and its text change, and the board stays open.
    _countdown = _timerService.StartCountingDown(
        this, Data().EndTime, [this](const std::string& time) { _timer.SetText(time); },
        [this] { OnTimerEnd(); }, TimerStringFormat::Abbr, 2);
}

void DiceAndCookPopup::OnTimerEnd()
{
    _clock.ResetRotation();
    _timer.SetText(_localization.Find("finished"));
}

void DiceAndCookPopup::LockInput()
{
    // Whoever locks the board has to make sure that UnlockInput follows on each way out. Otherwise
    // touches beside the board are ignored and DismissAfterTurn goes on waiting.
    _controls.SetInteractable(false);
    for (Object* const tint : _tints)
        tint->SetActive(true);
    _playButton.ShowPressed();
}

void DiceAndCookPopup::UnlockInput()
{
    _controls.SetInteractable(true);
    for (Object* const tint : _tints)
        tint->SetActive(false);
    _playButton.ShowReleased();
}

const Sprite* DiceAndCookPopup::GetStepRewardSprite(RewardType type) const
{
    // All types but Dice get the token picture, Miss included.
    return type == RewardType::Dice ? &_diceSprite : &_tokenSprite;
}

void DiceAndCookPopup::InitializeStepContainers()
{
    for (std::size_t i = 0; i < _cells.size(); ++i) {
        // Plate i belongs to step i of the record, so the record needs at least as many steps as
        // there are plates.
        const DiceAndCookLiveopsBoardStep& step = Data().BoardSteps[i];
        const RewardType type = step.BoardStepRewardType();
        _cells[i]->UpdateVisual(type, GetStepRewardSprite(type),
                                step.Amount * GetCurrentBetMultiplier(Data()));
    }
}

void DiceAndCookPopup::InitializeStepProgressBar(int tokens)
{
    // Dereferenced without a check, so callers need a stage that is still to be won.
    // OnStageRewardsClaimed therefore returns to this only while the event isn't won.
    const DiceAndCookLiveopsStage& stage = *GetCurrentStageData(Data());
    _bar.Show(tokens, stage.RequiredTokenCount);
    _stageReward.object().SetActive(true);
    _stageReward.Show(stage.Rewards);
}

void DiceAndCookPopup::OnBetChanged()
{
    // The bet changes the cost of a roll as well as what the plates pay, so the button, the dice
    // text and the amounts are all renewed.
    UpdateBetButton();
    UpdateDiceText();
    for (std::size_t i = 0; i < _cells.size(); ++i)
        _cells[i]->UpdateValues(Data().BoardSteps[i].Amount * GetCurrentBetMultiplier(Data()));
}

void DiceAndCookPopup::UpdateBetButton()
{
    const int bet = GetCurrentBetMultiplier(Data());
    const bool isHighest = bet == BetMultipliers.back();
    _betText.SetText(fmt::format("x{}", bet));
    _betImage.SetSprite(isHighest ? &_betMaxLevelSprite : &_betDefaultSprite);
    // The effect and the sound belong to the highest bet alone. They also play when the board
    // opens with that bet already set.
    if (!isHighest)
        return;
    _betMaxLevelEffect.Play();
    _audioManager.PlayOnce("dice_and_cook_tomato_hover");
}

// Dice that are still on their way from the board don't count yet.
void DiceAndCookPopup::UpdateDiceText()
{
    // With 12 dice in the record and 3 in the air, 9 are shown, and a cost of 10 turns red.
    const int dices = Data().DiceCount - _flyingDices, cost = GetRollCost(Data());
    _rollText.SetText(_localization.Format("dice_and_cook_roll_button_text", "<sprite=0>",
                                           dices >= cost ? fmt::to_string(cost)
                                                         : fmt::format("<color=#FF4747>{}</color>", cost)));
    _totalDices.SetText(
        _localization.Format("dice_and_cook_total_dices_text", "<sprite=0>", fmt::to_string(dices)));
}

void DiceAndCookPopup::UpdateStageText()
{
    const int count = static_cast<int>(Data().Stages.size());
    // With two stages, a LastClaimedStage of -1 gives "1/2" and 0 gives "2/2". Once the last is
    // claimed the sum would be 3, and min keeps it at "2/2".
    _stageText.SetText(fmt::format("{}/{}", std::min(Data().LastClaimedStage + 2, count), count));
}

void DiceAndCookPopup::OnBetButtonClicked()
{
    _liveops.IncreaseBetMultiplier();
}

void DiceAndCookPopup::ShowPage(std::string scene, std::string popup)
{
    _bus.Fire(AnalyticsDiceAndCookInfoSignal{.Status = _liveops.StatusReport(), .Scene = std::move(scene)});
    _popupManager.Show(std::move(popup));
}

// The order of the cases matters. Dice that are left can be rolled whatever the state of the
// event, so the time only counts for a player who has too few: before the end he is pointed to the
// levels, after it he sees the farewell.
void DiceAndCookPopup::OnPlayButtonClicked()
{
    // All stages are won, so there is nothing left to roll for.
    if (_liveops.IsWon())
        Launch(Dismiss());
    else if (HasEnoughDices(Data()))
        Launch(RollDice());
    else if (_liveops.State() == LiveopsState::Started)
        _popupManager.Show("dice_and_cook_not_enough_dices",
                           DiceAndCookPopupData{.OnDismissed = [this] { Launch(Dismiss()); }});
    else
        ShowEnd();
}

// The time is up, so levels bring no more dice.
void DiceAndCookPopup::ShowEnd()
{
    _liveops.ShowCurrentPopup("deactivate");
    Launch(Dismiss());
}

Task<> DiceAndCookPopup::RollDice()
{
    LockInput();
    // The record already holds the outcome when this returns, before anything has moved. The rest
    // of the method works from `turn`, as the record may be at the next stage by then or replaced
    // by a newer one.
    const DiceAndCookTurn turn = _liveops.RollDice();
    // Dice won are held back from the text until they reach the button. From 10 dice, a roll that
    // costs 1 and wins 3 leaves 12 in the record, but 9 are shown at first.
    _flyingDices = turn.RewardType == RewardType::Dice ? turn.Amount : 0;
    UpdateDiceText();

    co_await ThrowDice(turn.DiceNumber);
    co_await _hat.MoveToTile(TilesToVisit(turn));
    // Waits for the landing, because a changed bet gives all plates new amounts while the hat
    // would still be on its way.
    _liveops.AdjustBetMultiplierWithCurrentDice();
    if (turn.RewardType != RewardType::Miss) {
        _board.Play("background_anim");
        AnimateTilesHit(turn.ToCell);
        co_await AnimateBurgerHit(turn);
    }
    // Takes the stage that was played, not the current one, which may already be the next. Surplus
    // tokens are cut off here: 5 tokens for a stage of 3 fill the bar to 3.
    const int required = Data().Stages[static_cast<std::size_t>(turn.Stage)].RequiredTokenCount;
    _bar.CountTo(std::min(turn.TokenCount, required));
    if (turn.HasCompletedStage)
        co_await CelebrateStage(turn);
    else
        UnlockInput();
}

Task<> DiceAndCookPopup::ThrowDice(int number)
{
    // The corner is only for show and comes from SideRandom, not from Random, which the tests
    // seed. The number itself is fixed by the turn.
    const auto corner =
        static_cast<std::size_t>(SideRandom::Range(0, static_cast<int>(DiceAnimationPrefixes.size())));
    // Takes away the dice of the last throw first. The new one fades in while its clip is already
    // running.
    co_await _dice.FadeTo(0, 0.1s);
    _dice.FadeTo(1, 0.1s);
    _audioManager.PlayOnce("dice_and_cook_dice_roll");
    co_await _dice.Play(DiceClip(DiceAnimationPrefixes[corner], number));
}

void DiceAndCookPopup::OnDiceAnimated(const AnimationEvent& event)
{
    if (event.Name != "particle_start")
        return;
    // The bone is asked at the moment of the event, so the effect appears where this clip has
    // brought the dice.
    _diceLandEffect.transform().SetPosition(_diceBone.Position());
    _diceLandEffect.Play();
}

std::vector<DiceAndCookBoardStepContainer*> DiceAndCookPopup::TilesToVisit(const DiceAndCookTurn& turn) const
{
    std::vector<DiceAndCookBoardStepContainer*> tiles;
    // Starts at 1, since the hat already stands on FromCell. On 20 plates, a 4 from plate 18
    // visits 19, 0, 1 and 2.
    for (int step = 1; step <= turn.DiceNumber; ++step)
        tiles.push_back(_cells[static_cast<std::size_t>(turn.FromCell + step) % _cells.size()]);
    return tiles;
}

// Cells as far from the first cell as the landing go first, and the others follow like a wave.
void DiceAndCookPopup::AnimateTilesHit(int landing)
{
    const int count = static_cast<int>(_cells.size());
    // Counts the shorter way round to cell 0. On 20 cells with a landing on 3, cell 17 is also 3
    // away and starts at once, cell 0 after 75ms and cell 10 after 175ms. The landing cell is left
    // out, as the hat has animated it already.
    const auto distance = [count](int cell) { return std::min(cell, count - cell); };
    for (int i = 0; i < count; ++i)
        if (i != landing)
            Launch(AnimateTileHit(_cells[static_cast<std::size_t>(i)],
                                  25ms * std::abs(distance(landing) - distance(i))));
}

Task<> DiceAndCookPopup::AnimateTileHit(DiceAndCookBoardStepContainer* cell, Seconds delay)
{
    co_await Delay(delay);
    cell->Animate(DiceAndCookAnimationPowerType::Normal);
}

Task<> DiceAndCookPopup::AnimateBurgerHit(DiceAndCookTurn turn)
{
    // Tokens fly to the burger and dice to the roll button. A miss never gets here, because
    // RollDice filters it out.
    const bool isToken = turn.RewardType == RewardType::Token;
    Transform& target = isToken ? _burgerHitEffect.transform() : _playButton.transform();
    auto& effect = _effectLoader.GetEffect<DiceAndCookTokenEffect>("DiceAndCookTokenEffect");
    co_await effect.Play({.Type = turn.RewardType,
                          .Picture = GetStepRewardSprite(turn.RewardType),
                          .Amount = turn.Amount,
                          .Start = _cells[static_cast<std::size_t>(turn.ToCell)]->transform().Position(),
                          .Target = target.Position()});
    if (!isToken) {
        // The effect has arrived, so the dice won count from now on.
        _flyingDices = 0;
        UpdateDiceText();
        Transform& button = _playButton.transform();
        // Brings a tween that is still running on the button to its end, so that the punch starts
        // from the normal size.
        Tween::Complete(&button);
        button.PunchScale(Vec3(0.1f), 0.2s, 10, 0);
        _audioManager.PlayOnce("dice_and_cook_dice_hit_play_button");
        _playButtonHitEffect.Play();
        co_return;
    }
    _audioManager.PlayOnce("dice_and_cook_tomato_hit_burger");
    _burgerHitEffect.Play();
    _burger.Play(HitClip(turn.Stage));
    co_await Delay(300ms);
}

Task<> DiceAndCookPopup::CelebrateStage(DiceAndCookTurn turn)
{
    co_await Delay(500ms);
    // Goes on at the event inside the clip, not at its end, so that the upgrade effect coincides
    // with the growing burger. Stage 0 leads to "stage_1".
    co_await PlayUntilEvent(_burger, StageClip(turn.Stage + 1), _hasGrown);
    _burgerUpgradeEffect.Play();
    co_await Delay(1s);
    co_await _distributeSystem.ShowPopup(
        "reward",
        ClocheRewardPopupData{.Rewards = turn.Rewards,
                              .LiftsOffFrom = &_stageReward,
                              .Group = AttentionGroup::DiceAndCook,
                              .Destination = RewardDestination::InPlace,
                              .BlockerAlpha = 1,
                              .OnRewardClaimed = [this] { OnStageRewardsClaimed(); },
                              .OnAllAnimationsFinished = [this] { GoOn(); }},
        turn.Rewards);
    // The popup couldn't be had.
    if (!_controls.IsInteractable()) {
        // Controls that are still locked mean that OnRewardClaimed hasn't run. Both callbacks are
        // made up for here, or the board would stay locked after a won stage.
        OnStageRewardsClaimed();
        GoOn();
    }
}

void DiceAndCookPopup::OnBurgerAnimated(const AnimationEvent& event)
{
    if (event.Name == "upgrade_sound")
        _audioManager.PlayOnce("dice_and_cook_burger_upgrade");
    else if (event.Name == "sound_effect")
        for (const auto& [text, sound] : {std::pair("fries", "dice_and_cook_burger_fries"),
                                          std::pair("drink", "dice_and_cook_burger_drink"),
                                          std::pair("sauce", "dice_and_cook_burger_sauces")})
            if (event.Text == text)
                _audioManager.PlayOnce(sound);
}

// The popup with the rewards still covers the board.
void DiceAndCookPopup::OnStageRewardsClaimed()
{
    UnlockInput();
    if (!_liveops.IsWon()) {
        // The bar of the new stage starts empty even if tokens are left over; AnimateNextStage
        // counts them up once the rewards are gone.
        InitializeStepProgressBar(0);
        return;
    }
    // Otherwise the countdown would go on and write over the "finished" that OnTimerEnd sets next.
    _timerService.CancelTimer(_countdown);
    OnTimerEnd();
    _liveops.OnLiveopsEnded();
}

// The shade of the rewards still fades, so that the board doesn't flash up before the farewell.
void DiceAndCookPopup::GoOn()
{
    // The board closes below the rewards if the player has gone on with another device.
    if (!IsOpen())
        return;
    // After a win the board stays open behind the finale and closes when that is dismissed.
    if (_liveops.IsWon())
        _popupManager.Show("dice_and_cook_completed",
                           DiceAndCookPopupData{.OnDismissed = [this] { Launch(Dismiss()); }});
    else
        Launch(AnimateNextStage());
}

Task<> DiceAndCookPopup::AnimateNextStage()
{
    co_await Delay(500ms);
    _stageRewardEffect.Play();
    _stageEffect.Play();
    UpdateStageText();
    co_await Delay(600ms);
    // Fills the bar from 0 with the tokens that the record holds for the new stage.
    _bar.CountTo(Data().CurrentTokenCount);
}

void DiceAndCookPopup::CheckContent(ContentCheck& check)
{
    if (_cells.size() != DiceAndCookCells)
        check.Refuse("the board has {} cells, not {}", DiceAndCookCells, _cells.size());
    // Without an event only the clip has to exist. With one, the clip must raise it too, which is
    // asked only after the clip has been found.
    const auto expect = [&check](const Skeleton& skeleton, const std::string& clip,
                                 std::string_view event = {}) {
        if (skeleton.Find(clip) == nullptr)
            check.Refuse("it needs the clip '{}'", clip);
        else if (!event.empty() && !skeleton.animation().RaisesEvent(event, clip))
            check.Refuse("'{}' has to raise '{}'", clip, event);
    };
    expect(_board, "background_anim");
    for (const std::string_view prefix : DiceAnimationPrefixes)
        for (int number = 1; number <= 6; ++number)
            expect(_dice, DiceClip(prefix, number), "particle_start");
    // The burger has one look more than there are stages: two stages need "stage_0" to "stage_2",
    // but hits only for 0 and 1. The first look is never grown into, so it needs no event.
    for (int stage = 0; stage <= static_cast<int>(DiceAndCookStages); ++stage)
        expect(_burger, StageClip(stage), stage > 0 ? _hasGrown.Name : std::string_view());
    for (int stage = 0; stage < static_cast<int>(DiceAndCookStages); ++stage)
        expect(_burger, HitClip(stage));
}

} // namespace game
