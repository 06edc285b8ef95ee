#pragma once

#include "engine/container/Listeners.h"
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
    // Told when the player touches a bet that his rank allows.
    Listeners<int> BetSelected;

    void UpdateViewByMultiplier(int bet);
    void UnlockBet(int bet);
    // `hasFree` is whether the next level costs nothing at the double bet.
    void AdjustFreeRibbon(bool hasFree);
    void FadeInFreeRibbon();
    PreLevelBetRibbonWidget& GetBetRibbonWidget(int bet) const;

    void CheckContent(ContentCheck& check) override;

private:
    void Awake() override;
    void OnBetButtonClicked(int bet);

    BetController& _betController = inject;
    ChefsJourneyManager& _chefsJourney = inject;
    Localization& _localization = inject;

    // Lowest bet first.
    std::vector<PreLevelBetRibbonWidget*> _ribbons = field("ribbons");
    CanvasGroup& _freeRibbon = field("freeRibbon");
    SpeechBubble& _lockTip = field("lockTip");
};

} // namespace game
