#pragma once

#include "engine/Listeners.h"
#include "engine/Tween.h"
#include "engine/ui/RectTransform.h"

namespace game {

using namespace engine;

class BetController;
class ChefsJourneyManager;
class PreLevelBetRibbonWidget;
class SpeechBubble;

// The bets side by side.
class PreLevelBetRibbons : public RectComponent {
public:
    // The player has touched one that he may have.
    Listeners<int> BetSelected;

    void UpdateViewByMultiplier(int bet);
    void UnlockBet(int bet);
    // The next level at the double bet costs nothing.
    void AdjustFreeRibbon(bool hasFree);
    PreLevelBetRibbonWidget& GetBetRibbonWidget(int bet) const;

    void CheckContent(ContentCheck& check) override;

private:
    void Awake() override;
    void OnBetButtonClicked(int bet);

    BetController& _betController = inject;
    ChefsJourneyManager& _chefsJourney = inject;
    Localization& _localization = inject;

    // From the lowest bet on.
    std::vector<PreLevelBetRibbonWidget*> _ribbons = field("ribbons");
    Transform& _freeRibbon = field("freeRibbon");
    SpeechBubble& _lockTip = field("lockTip");
};

} // namespace game
