/*
 * Runs the popup in which the player picks a bet and boosters, and then starts the level or offers
 * energy. OnPreShow() draws the current bet; OnShown() follows with unlocks and lessons. A bet
 * picked on a ribbon or with the corner button goes through ChangeBet(), which stores it in
 * BetController before ShowBet() redraws, because ShowTokens() and ShowCost() read it back from
 * there. StartLevel() and OfferEnergy() set _isLeaving before they dismiss the popup, and the
 * input handlers and OnPreDismissed() check it.
 */
#include "meta/prelevel/PreLevelPopup.h"

#include "app/persistence/Prefs.h"
#include "app/startup/SceneManager.h"
#include "board/level/LastPlayedLevelData.h"
#include "economy/BetController.h"
#include "economy/CommonModel.h"
#include "economy/FeatureManager.h"
#include "economy/Freebies.h"
#include "economy/LevelStartData.h"
#include "economy/PlayerInventoryModel.h"
#include "economy/shop/OutOfEnergyPopupData.h"
#include "engine/assets/ContentCheck.h"
#include "engine/container/SignalBus.h"
#include "engine/text/Label.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "level_scene/streak/WinStreakPanel.h"
#include "liveops/LiveopsManager.h"
#include "liveops/LiveopsSignals.h"
#include "meta/prelevel/BetLesson.h"
#include "meta/prelevel/PreLevelBetRibbonWidget.h"
#include "meta/prelevel/PreLevelBetRibbons.h"
#include "meta/prelevel/PreLevelBoosterWidget.h"
#include "meta/prelevel/PreLevelMoneyWidget.h"
#include "meta/prelevel/PreLevelPlayButtonWidget.h"
#include "meta/prelevel/PreLevelSignals.h"
#include "meta/screens/MetaTutorialManager.h"
#include "ui/attention/AttentionManager.h"
#include "ui/popups/PopupManager.h"
#include "ui/widgets/PointingHand.h"

#include <utility>

namespace game {

REGISTER_COMPONENT(PreLevelPopup, Popup);

namespace {

constexpr Seconds UnlockTime = 1.7s;

// Whatever isn't 2 counts as 3, so this is meant for the bets that FindBetToTeach() returns.
MetaTutorial LessonOf(int bet)
{
    return bet == 2 ? MetaTutorial::BetUnlock2X : MetaTutorial::BetUnlock3X;
}

} // namespace

void PreLevelPopup::CheckContent(ContentCheck& check)
{
    if (_looks.size() != BetController::MaxBetMultiplier)
        check.Refuse("it needs a look for each of the {} bets", BetController::MaxBetMultiplier);
    // Zero tokens need a place too: with two tokens, ShowTokens() may ask for index 0, 1 or 2.
    if (_moneyPlaces.size() != _tokens.size() + 1)
        check.Refuse("it needs a place of the money for each number of tokens from 0 to {}", _tokens.size());
}

Task<> PreLevelPopup::OnPopulated()
{
    _exitButton.Clicked.Add(this, &PreLevelPopup::OnExitClicked);
    _playButton.PlayButton().Clicked.Add(this, &PreLevelPopup::OnPlayClicked);
    _cornerButton.Clicked.Add(this, &PreLevelPopup::OnCornerClicked);
    _betRibbons.BetSelected.Add(this, &PreLevelPopup::OnRibbonSelected);
    return {};
}

Task<> PreLevelPopup::OnPreShow()
{
    // An earlier StartLevel() or OfferEnergy() may have left this true, and then the play button
    // would stay dead.
    _isLeaving = false;
    // Comes before ShowBet(), whose ShowTokens() asks for the promised events.
    _liveopsManager.PromiseLevelWin();
    _levelText.SetText(_localization.Format("level", _commonModel.CurrentLevelIndex()));
    _boosterText.SetText(_localization.Find(
        _featureManager.PreLevelBoostersUnlocked ? "pre_level_boosters" : "pre_level_boosters_locked"));
    for (PreLevelBoosterWidget* const booster : _boosters)
        booster->UpdateWidget();
    // This may lower the bet, so it has to run before the multiplier is read below.
    _betController.CheckIfCurrentBetUsableWithCurrentEnergy();
    // With equal bets the money goes straight to its idle clip instead of growing.
    ShowBet(_betController.CurrentMultiplier(), _betController.CurrentMultiplier());
    // Until the lesson of the double bet is completed this passes false, and TeachBet() fades the
    // ribbon in later.
    _betRibbons.AdjustFreeRibbon(_freebies.FreeBet2XPlay() &&
                                 _tutorials.IsCompleted(MetaTutorial::BetUnlock2X));
    // TeachBet() enables the choices again. In the lesson of the first tile they stay disabled,
    // since no bet is taught then.
    _choices.SetInteractable(!HasTutorial());
    // In the lesson of the first tile there is no way back.
    _exitButton.object().SetActive(!_tutorials.IsTutorialActive(MetaTutorial::FirstTileUnlock));
    // Energy can change and events can end while the popup is open.
    _bus.Subscribe<EnergyChangedSignal>(this, &PreLevelPopup::ShowCost);
    _bus.Subscribe<LiveopsDeactivatedSignal>(this, &PreLevelPopup::ShowTokens);
    return {};
}

void PreLevelPopup::OnShown()
{
    _winStreakPanel.MoveIn(_commonModel.CurrentWinStreak());
    // Unlocking comes first because TeachBet() has to know whether its bet is new in this showing.
    const std::optional<int> unlockedBet = UnlockBets();
    if (_tutorials.IsTutorialActive(MetaTutorial::FirstTileUnlock))
        _hand.TapAt(_playButton.transform().Position());
    else if (const std::optional<int> bet = FindBetToTeach())
        Launch(TeachBet(*bet, unlockedBet));
}

DynamicHudData PreLevelPopup::SetupDynamicHudData()
{
    DynamicHudData data = PopupWithDynamicHud::SetupDynamicHudData();
    // OnRibbonSelected() updates the HUD after a lesson, so that the counters react again.
    data.CoinWidgetInteractable = data.EnergyWidgetInteractable = data.MoneyWidgetInteractable =
        !HasTutorial();
    // On the map, popups of the counters replace this one. In a level nothing else lies below it.
    if (_sceneManager.CurrentScene() == SceneType::Meta)
        data.CoinWidgetOnClickAction = data.EnergyWidgetOnClickAction =
            data.MoneyCoinWidgetOnClickAction = [this] { Launch(Dismiss()); };
    return data;
}

// Lessons

bool PreLevelPopup::HasTutorial() const
{
    return _tutorials.IsTutorialActive(MetaTutorial::FirstTileUnlock) || FindBetToTeach().has_value();
}

// A due lesson isn't remembered anywhere. The click handlers and HasTutorial() ask again each
// time, so the result changes as soon as a tutorial is finished.
std::optional<int> PreLevelPopup::FindBetToTeach() const
{
    // The lesson of the first tile points at "Play". The bet's comes with the next popup.
    if (_tutorials.IsTutorialActive(MetaTutorial::FirstTileUnlock))
        return std::nullopt;
    const auto isDue = [this](int bet) {
        return _betController.CanBeUnlocked(bet) && _tutorials.ShouldShow(LessonOf(bet));
    };
    // Each lesson also depends on its freebie. If both are due, the double bet goes first.
    if (_freebies.FreeBet2XPlay() && isDue(2))
        return 2;
    if (_freebies.TutorialBet3X() && isDue(3))
        return 3;
    return std::nullopt;
}

std::optional<int> PreLevelPopup::UnlockBets()
{
    std::optional<int> last;
    for (int bet = 2; bet <= BetController::MaxBetMultiplier; ++bet) {
        // Bets that are already unlocked don't count as new. If 2 and 3 become available together,
        // both are unlocked and 3 is returned.
        if (!_betController.CanBeUnlocked(bet) || _betController.IsUnlocked(bet))
            continue;
        _betController.UnlockBetMultiplier(bet);
        _betRibbons.UnlockBet(bet);
        // ShowBet() has hidden this button if bet 2 was still locked in OnPreShow().
        _cornerButton.object().SetActive(true);
        last = bet;
    }
    return last;
}

Task<> PreLevelPopup::TeachBet(int bet, std::optional<int> unlockedBet)
{
    // When two bets are new at once, one lesson is enough for both.
    if (bet == 2 && unlockedBet == 3)
        _tutorials.FinishTutorial(MetaTutorial::BetUnlock3X);
    _tutorials.StartTutorial(LessonOf(bet));
    // The lesson itself keeps the touches from all but the bet.
    _choices.SetInteractable(true);
    // An empty unlockedBet compares as less than a number, so a bet from an earlier showing gets
    // 0s. If 2 and 3 are both new, 3 >= 2 gives the lesson of bet 2 the full UnlockTime.
    co_await _betLesson.Begin(_betRibbons.GetBetRibbonWidget(bet),
                              _localization.Find(bet == 2 ? "tutorial_x2_bet" : "tutorial_x3_bet"),
                              unlockedBet >= bet ? UnlockTime : 0s);
    if (bet == 2)
        _betRibbons.FadeInFreeRibbon();
}

// Bets

void PreLevelPopup::OnCornerClicked()
{
    ChangeBet(_betController.NextBetValue(), "corner_button");
}

void PreLevelPopup::OnRibbonSelected(int bet)
{
    // While a lesson is due, a tap on another ribbon is ignored, and a tap on the taught one
    // completes the lesson and then selects the bet as usual.
    if (const std::optional<int> taught = FindBetToTeach(); taught && !_isLeaving) {
        if (bet != taught)
            return;
        _betLesson.Finish(BetLesson::End::Fading);
        _tutorials.FinishTutorial(LessonOf(bet));
        // FindBetToTeach() checks this flag for bet 3. The free play of bet 2 stays set here,
        // because ShowCost() still needs it to strike out the cost.
        if (bet == 3)
            _freebies.SetTutorialBet3X(false);
        UpdateDynamicHud();
    }
    // The player may have touched the bet before OnShown() has unlocked it.
    _betController.UnlockBetMultiplier(bet);
    ChangeBet(bet, "ribbon");
}

void PreLevelPopup::ChangeBet(int bet, std::string_view trigger)
{
    // Read before the multiplier is overwritten: going from 1 to 3, the report needs the 1 and the
    // money plays "x1_to_x3".
    const int oldBet = _betController.CurrentMultiplier();
    if (bet == oldBet || _isLeaving)
        return;
    _betController.SetCurrentMultiplier(bet);
    _bus.Fire(
        AnalyticsBetChangeSignal{.CurrentBet = bet, .PreviousBet = oldBet, .Trigger = std::string(trigger)});
    ShowBet(oldBet, bet);
}

void PreLevelPopup::ShowBet(int oldBet, int bet)
{
    // Bets count from 1, so bet 3 takes the look at index 2. A bet beyond the list makes at()
    // throw.
    const Look& look = _looks.at(static_cast<std::size_t>(bet - 1));
    _background.SetSprite(look.Background);
    // Chefs are compared by address, so several looks may share one. A chef that isn't a child of
    // _chefs would leave all the children hidden.
    for (const Transform* const chef : _chefs.Children())
        chef->object().SetActive(&chef->object() == look.Chef);
    _title.SetSprite(look.Title);
    _titleText.SetText(_localization.Find(look.TitleText));
    _money.PlayMoneyAnimation(oldBet, bet);
    ShowTokens();
    _betRibbons.UpdateViewByMultiplier(bet);

    // With a single bet there is nothing to change.
    _cornerButton.object().SetActive(_betController.IsUnlocked(2));
    _cornerImage.SetSprite(look.Corner);
    _cornerText.SetText(fmt::format("<size=95%>X</size>{}", bet));
    ShowCost();
}

void PreLevelPopup::ShowTokens()
{
    std::size_t count = 0;
    // An event that was promised but has ended since is passed over. Events beyond the last slot
    // are left out: with two slots and three events, count stops at 2, which is still a valid
    // index into _moneyPlaces.
    for (const BaseLiveopsController* const liveops : _liveopsManager.GetLevelWinPromisedLiveops())
        if (const Sprite* const picture = liveops->Picture("token");
            picture != nullptr && liveops->State() == LiveopsState::Started && count < _tokens.size()) {
            _tokens[count].Icon->SetSprite(picture);
            // The count moves on in this second use, so that the picture and the number land in
            // the same slot.
            _tokens[count++].Count->SetText(fmt::format("x{}", _betController.CurrentMultiplier()));
        }
    for (std::size_t i = 0; i < _tokens.size(); ++i)
        _tokens[i].Icon->object().SetActive(i < count);
    const auto [y, scale] = _moneyPlaces.at(count);
    _money.Rectangle().SetAnchoredPosition({_money.Rectangle().AnchoredPosition().x, y});
    _money.transform().SetLocalScale(scale);
}

void PreLevelPopup::ShowCost()
{
    // A free play covers bet 2 alone, so at bet 1 or 3 the cost isn't struck out even if the free
    // play is left.
    const int bet = _betController.CurrentMultiplier();
    _playButton.SetText(_localization.Find(_data.IsRetry ? "pre_level_button_retry" : "pre_level_button"),
                        {.Energy = _inventory.GetLevelEnergyCostWithCurrentBet(),
                         .IsAffordable = _inventory.HasEnoughEnergy(bet),
                         .IsFree = bet == 2 && _freebies.FreeBet2XPlay()});
}

// On to the level

void PreLevelPopup::OnPlayClicked()
{
    // FindBetToTeach() is empty during the lesson of the first tile, so that lesson lets the tap
    // through while a due lesson of a bet swallows it.
    if (_isLeaving || FindBetToTeach())
        return;
    // Has to follow the check above: once this tutorial is finished, a bet may be due for its
    // lesson, and the tap would be lost.
    if (_tutorials.IsTutorialActive(MetaTutorial::FirstTileUnlock))
        _tutorials.FinishTutorial(MetaTutorial::FirstTileUnlock);
    if (_inventory.HasEnoughEnergy(_betController.CurrentMultiplier()))
        Launch(StartLevel());
    else
        Launch(OfferEnergy());
}

Task<> PreLevelPopup::OfferEnergy()
{
    // Set before the first co_await, so that a second tap does nothing while the offer is being
    // fetched.
    _isLeaving = true;
    // OnClosed runs when this popup has already given way, so it captures the manager and a copy
    // of _data instead of this. The copy also hands the close callbacks on to the reopened popup.
    Popup* const offer = co_await _popupManager.GetPopup(
        "out_of_energy", OutOfEnergyPopupData{.RequiredEnergy = _inventory.GetLevelEnergyCostWithCurrentBet(),
                                              .OnClosed = [&popups = _popupManager, data = _data] {
                                                  popups.Show("prelevel", data);
                                              }});
    // Without an offer the popup stays open and has to take input again.
    if (offer == nullptr) {
        _isLeaving = false;
        co_return;
    }
    _popupManager.ShowPopup(*offer);
    _bus.Fire(AnalyticsOutOfEnergySignal{_data.IsRetry ? "retry" : "prelevel"});
    co_await Dismiss();
}

Task<> PreLevelPopup::StartLevel()
{
    _isLeaving = true;
    const int level = _commonModel.CurrentLevelIndex();
    // The lists may still hold the choice of an earlier start.
    _levelStartData.SelectedPreLevelBoosters.clear();
    _levelStartData.UnlimitedPreLevelBoosters.clear();
    for (const PreLevelBoosterWidget* const booster : _boosters) {
        if (!booster->IsSelected())
            continue;
        // An unlimited booster goes into both lists. What counts is what the widget shows at the
        // tap, even if the time has just run out.
        _levelStartData.SelectedPreLevelBoosters.push_back(booster->ItemId());
        if (booster->IsShownAsUnlimited())
            _levelStartData.UnlimitedPreLevelBoosters.push_back(booster->ItemId());
    }
    _bus.Fire(AnalyticsLevelStartSignal{.Trigger = _data.TriggerFrom,
                                        .Bet = _betController.CurrentMultiplier(),
                                        .TryCount = LastPlayedLevelData::GetTryCount(level, _userPrefs)});
    // The queue stops only if the load begins; the popup goes either way.
    if (_sceneManager.TryLoadScene(SceneType::Game))
        _attentionManager.StopQueue();
    co_await Dismiss();
}

Task<> PreLevelPopup::RequestDismissOnBlockerTouch()
{
    // The exit button comes through here as well, so a lesson blocks it too.
    if (!HasTutorial() && !_isLeaving)
        co_await Dismiss();
}

Task<> PreLevelPopup::OnPreDismissed()
{
    if (_isLeaving)
        co_return;
    // The copy keeps the callbacks alive even if one of them leads to new _data. Calling an empty
    // std::function would throw, hence the check.
    const PreLevelPopupData data = _data;
    for (const auto& action : {data.OnPreDismissed, data.OnPopupClosed})
        if (action)
            action();
}

void PreLevelPopup::OnDismissed()
{
    _winStreakPanel.object().SetActive(false);
    _hand.object().SetActive(false);
    // The popup can be taken away in the middle of a lesson. Its tutorial is then cancelled, not
    // finished, so it is due again next time.
    _betLesson.Finish(BetLesson::End::AtOnce);
    _tutorials.CancelTutorial(MetaTutorial::BetUnlock2X);
    _tutorials.CancelTutorial(MetaTutorial::BetUnlock3X);
}

} // namespace game
