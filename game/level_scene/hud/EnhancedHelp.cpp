#include "board/level/LevelSignals.h"
#include "boosters/GameplayTutorialManager.h"
#include "economy/CommonModel.h"
#include "engine/SignalBus.h"
#include "engine/text/Localization.h"
#include "engine/ui/Button.h"
#include "ui/widgets/SpeechBubble.h"

namespace game {

// Touched in the first levels, the chef says what her spoon will be good for.
class EnhancedHelp : public RectComponent {
private:
    void Awake() override
    {
        _bus.Subscribe(this, &EnhancedHelp::OnMoveSpent);
        _button.Clicked.Add(this, &EnhancedHelp::OnClicked);
    }

    void OnMoveSpent(const MoveSpentSignal& signal) { _hasMoves = signal.NewMoveCount > 0; }

    void OnClicked()
    {
        if (!_hasMoves || _tutorials.IsPlayingTutorial() || _commonModel.IsEnhancedUnlocked())
            return;
        _bubble.SetText(_localization.Find("enhanced_tutorial_sliding_text"));
        _bubble.ShowFor();
    }

    CommonModel& _commonModel = inject;
    GameplayTutorialManager& _tutorials = inject;
    Localization& _localization = inject;
    SignalBus& _bus = inject;

    Button& _button = field("button");
    SpeechBubble& _bubble = field("bubble");

    bool _hasMoves = true;
};

REGISTER_COMPONENT(EnhancedHelp);

} // namespace game
