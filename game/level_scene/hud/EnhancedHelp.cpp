#include "board/data/LevelStatusData.h"
#include "boosters/GameplayTutorialManager.h"
#include "economy/CommonModel.h"
#include "engine/text/Localization.h"
#include "engine/ui/Button.h"
#include "ui/widgets/SpeechBubble.h"

namespace game {

// Touched in the first levels, the chef says what her spoon will be good for.
class EnhancedHelp : public RectComponent {
private:
    void Awake() override { _button.Clicked.Add(this, &EnhancedHelp::OnClicked); }

    void OnClicked()
    {
        if (!_levelStatus.CanPlay() || _tutorials.IsPlayingTutorial() || _commonModel.IsEnhancedUnlocked())
            return;
        _bubble.SetText(_localization.Find("enhanced_tutorial_sliding_text"));
        _bubble.ShowFor();
    }

    CommonModel& _commonModel = inject;
    GameplayTutorialManager& _tutorials = inject;
    LevelStatusData& _levelStatus = inject;
    Localization& _localization = inject;

    Button& _button = field("button");
    SpeechBubble& _bubble = field("bubble");
};

REGISTER_COMPONENT(EnhancedHelp);

} // namespace game
