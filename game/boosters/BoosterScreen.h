#pragma once

#include "engine/tasks/Task.h"
#include "engine/text/Localization.h"
#include "engine/ui/PointerEvent.h"
#include "engine/ui/RectTransform.h"

#include <vector>

namespace game {

using namespace engine;

struct BoosterUseResponseSignal;
struct ShowGameScreenSignal;

// Takes the place of the screen around the board while a booster is used: a cook says what it does and, where
// the player aims it, waits for a touch on the board.
class BoosterScreen : public RectComponent, public IPointerDown {
public:
    void Show(int boosterId);
    Task<> Hide(Seconds duration);
    bool IsShown() const { return _shown != nullptr; }

    void OnPointerDown(PointerEvent& event) override;

private:
    struct Look {
        int BoosterId = field("booster", 0);
        Skeleton* Cook = field("cook");
        KeyOf<Term> Name = field("name", "");
        KeyOf<Term> Description = field("description", "");
        // Tells the player what to do.
        KeyOf<Term> CallToAction = field("callToAction", "");
    };

    void Awake() override;
    bool IsAimed() const;
    void ShowTexts();
    void EnterCook();
    void SetInteractable(bool isInteractable);
    // False in the screen's first moments.
    bool TakesAnswers() const;
    void OnBoosterUseResponse(const BoosterUseResponseSignal& signal);
    void OnExitClicked();
    // When the level begins anew, the game's screen comes back without a call of Hide().
    void OnShowGameScreen(const ShowGameScreenSignal& signal);

    Localization& _localization = inject;
    SignalBus& _bus = inject;

    std::vector<Look> _looks = field("boosters");
    CanvasGroup& _group = field("group");
    // Parent of the cooks.
    RectTransform& _cooks = field("cooks");
    CanvasGroup& _texts = field("texts");
    Label& _name = field("name");
    Label& _description = field("description");
    Label& _callToAction = field("callToAction");
    ParticleGraphic& _sparks = field("sparks");
    Button& _exitButton = field("exitButton");

    const Look* _shown = nullptr;
    Seconds _shownAt{0};
    // A touch aims the booster.
    bool _isInteractable = false;
};

} // namespace game
