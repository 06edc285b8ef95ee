/*
 * Shows the bets as a row of ribbons and turns touches into choices. A touch on a bet within reach
 * is passed on through BetSelected and redraws nothing here; for another bet a tip tells the XP it
 * needs. The owner brings the ribbons up to date with UpdateViewByMultiplier.
 */
#include "meta/prelevel/PreLevelBetRibbons.h"

#include "economy/BetController.h"
#include "economy/ChefsJourneyManager.h"
#include "economy/FeatureManager.h"
#include "engine/assets/ContentCheck.h"
#include "engine/scene/Object.h"
#include "engine/tasks/Task.h"
#include "engine/text/Localization.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "meta/prelevel/PreLevelBetRibbonWidget.h"
#include "ui/widgets/SpeechBubble.h"

namespace game {

REGISTER_COMPONENT(PreLevelBetRibbons);

void PreLevelBetRibbons::CheckContent(ContentCheck& check)
{
    // Awake and UpdateViewByMultiplier go through all bets up to the maximum, and a missing ribbon
    // would make at() throw.
    if (_ribbons.size() != BetController::MaxBetMultiplier)
        check.Refuse("it needs a ribbon for each of the {} bets", BetController::MaxBetMultiplier);
}

void PreLevelBetRibbons::Awake()
{
    // The bet is captured by value, so each button keeps its own number after the loop.
    for (int bet = 1; bet <= BetController::MaxBetMultiplier; ++bet)
        GetBetRibbonWidget(bet).GetButton().Clicked.Add([this, bet] { OnBetButtonClicked(bet); });
}

PreLevelBetRibbonWidget& PreLevelBetRibbons::GetBetRibbonWidget(int bet) const
{
    // Bets count from 1, so bet 1 is at index 0. A bet of 0 becomes a huge index, for which at()
    // throws.
    return *_ribbons.at(static_cast<std::size_t>(bet - 1));
}

void PreLevelBetRibbons::OnBetButtonClicked(int bet)
{
    // This asks whether the bet can be unlocked, not whether it is, so a ribbon that still looks
    // locked may already be chosen.
    if (_betController.CanBeUnlocked(bet)) {
        BetSelected.Tell(bet);
        return;
    }
    const std::optional<int> xp =
        _chefsJourney.Data().GetXPOfFeature(bet == 2 ? FeatureKeys::BetX2 : FeatureKeys::BetX3);
    _lockTip.SetText(_localization.Format("unlocks_at_text", xp.value_or(0)));
    const RectTransform& ribbon = GetBetRibbonWidget(bet).Rectangle();
    _lockTip.transform().SetPosition(ribbon.ToWorld({0, ribbon.Size().y / 2, 0}));
    _lockTip.ShowFor();
}

void PreLevelBetRibbons::UpdateViewByMultiplier(int chosen)
{
    using State = PreLevelBetRibbonWidget::State;
    for (int bet = 1; bet <= BetController::MaxBetMultiplier; ++bet)
        GetBetRibbonWidget(bet).Show(!_betController.IsUnlocked(bet) ? State::Locked
                                     : bet == chosen                 ? State::Chosen
                                                                     : State::Waiting);
}

void PreLevelBetRibbons::UnlockBet(int bet)
{
    Launch(GetBetRibbonWidget(bet).Unlock());
}

void PreLevelBetRibbons::AdjustFreeRibbon(bool hasFree)
{
    _freeRibbon.object().SetActive(hasFree);
    _freeRibbon.SetAlpha(1);
}

void PreLevelBetRibbons::FadeInFreeRibbon()
{
    AdjustFreeRibbon(/*hasFree*/ true);
    // Must follow AdjustFreeRibbon, which sets the alpha to 1, or there would be nothing to fade
    // in.
    _freeRibbon.SetAlpha(0);
    _freeRibbon.FadeTo(1, 0.15s);
}

} // namespace game
