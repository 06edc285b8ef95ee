/*
 * Shows the XP and the way to the next milestone as signals come in. _isMilestoneReached is set
 * from a reached milestone until its claim: meanwhile claimed XP changes nothing on screen, and
 * OnRankUpClaimed then catches up with the journey's current values.
 */
#include "ui/widgets/XPWidget.h"

#include "economy/ChefsJourneyManager.h"
#include "economy/InventorySignals.h"
#include "engine/container/SignalBus.h"
#include "engine/text/Label.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "ui/kit/Punch.h"
#include "ui/widgets/ProgressBar.h"

namespace game {

REGISTER_COMPONENT(XPWidget, CurrencyWidget);

void XPWidget::Awake()
{
    CurrencyWidget::Awake();
    _bus.Subscribe(this, &XPWidget::OnXPChanged);
    _bus.Subscribe(this, &XPWidget::OnMilestoneReached);
    _bus.Subscribe<ChefsJourneyRankUpClaimedSignal>(this, &XPWidget::OnRankUpClaimed);
}

void XPWidget::Start()
{
    _bar.SetPart(_chefsJourney.GetXPPercentForNextMilestone());
    _amount.SetText(std::to_string(_chefsJourney.CurrentXp()));
}

void XPWidget::OnXPChanged(const XPChangedSignal& change)
{
    if (!change.Claimed) {
        // The journey would show the new rank before its popup does.
        const auto partAt = [&](int xp) { return _chefsJourney.GetXPPercentForNextMilestone(xp); };
        // A part that falls, as from 0.9 to 0.1, means that the XP went past a milestone.
        // OnRankUpClaimed unlocks the button again.
        if (partAt(change.OldValue) > partAt(change.NewValue))
            _button.SetInteractable(false);
    } else if (!_isMilestoneReached) {
        Fill(_chefsJourney.GetXPPercentForNextMilestone());
        ShowXp(change.NewValue);
    }
}

void XPWidget::OnMilestoneReached(const ChefsJourneyMilestoneReachedSignal& signal)
{
    _isMilestoneReached = true;
    Fill(1).OnComplete([this, xp = signal.NewMilestone.XP] { ShowXp(xp); });
}

void XPWidget::OnRankUpClaimed()
{
    _button.SetInteractable(true);
    _isMilestoneReached = false;
    // Without this the bar would run back from full instead of filling from empty.
    _bar.SetPart(0);
    Fill(_chefsJourney.GetXPPercentForNextMilestone());
    ShowXp(_chefsJourney.CurrentXp());
}

Tween XPWidget::Fill(float part)
{
    Image& fill = _bar.Fill();
    // The glow takes 0.6s but the bar only 0.4s, so the next call can meet a glow that still runs.
    Tween::Kill(&fill.glow());
    fill.GlowTo({.Brightness = 1.25f}, 0.1s, Ease::OutQuart).Then(fill.GlowTo({}, 0.5s, Ease::InSine));
    // Returns the bar's tween, not the glow's, so OnMilestoneReached shows the XP once the bar is
    // full.
    return _bar.FillTo(part);
}

void XPWidget::ShowXp(int xp)
{
    _amount.SetText(std::to_string(xp));
    Punch(_amount.transform());
}

} // namespace game
