#pragma once

#include "ui/widgets/CurrencyWidget.h"

namespace game {

class ChefsJourneyManager;
class ProgressBar;
struct ChefsJourneyMilestoneReachedSignal;
struct XPChangedSignal;

// The XP, and how near the next rank is. When it is reached, the bar stays full until the player has got what
// it pays.
class XPWidget : public CurrencyWidget {
private:
    void Awake() override;
    void Start() override;

    void OnXPChanged(const XPChangedSignal& change);
    void OnMilestoneReached(const ChefsJourneyMilestoneReachedSignal& signal);
    void OnRankUpClaimed();
    Tween Fill(float part);
    void ShowXp(int xp);

    ChefsJourneyManager& _chefsJourney = inject;
    SignalBus& _bus = inject;

    ProgressBar& _bar = field("bar");
    Label& _amount = field("amount");

    bool _isMilestoneReached = false;
};

} // namespace game
