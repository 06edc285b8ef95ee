/*
 * Answers a click on the button with one of two hints: a speech bubble while the enhanced mode is
 * still locked, the tutorial popup once it is unlocked. After the last level with help, a click in
 * the unlocked mode does nothing.
 */
#include "board/data/LevelStatusData.h"
#include "boosters/GameplayTutorialManager.h"
#include "economy/CommonModel.h"
#include "engine/text/Localization.h"
#include "engine/ui/Button.h"
#include "ui/popups/PopupManager.h"
#include "ui/widgets/SpeechBubble.h"

namespace game {

// Explains the enhanced mode when the player touches the chef in one of the first levels.
class EnhancedHelp : public RectComponent {
private:
    // The comparison includes the bound, so index 29 still gets the popup.
    static constexpr int LastLevelWithHelp = 29;

    void Awake() override { _button.Clicked.Add(this, &EnhancedHelp::OnClicked); }

    void OnClicked()
    {
        // While a tutorial runs or the level can't be played, a click opens nothing.
        if (!_levelStatus.CanPlay() || _tutorials.IsPlayingTutorial())
            return;
        if (!_commonModel.IsEnhancedUnlocked()) {
            _bubble.SetText(_localization.Find("enhanced_tutorial_sliding_text"));
            _bubble.ShowFor();
        } else if (_commonModel.CurrentLevelIndex() <= LastLevelWithHelp) {
            _popupManager.Show("enhanced_tutorial");
        }
    }

    CommonModel& _commonModel = inject;
    GameplayTutorialManager& _tutorials = inject;
    LevelStatusData& _levelStatus = inject;
    Localization& _localization = inject;
    PopupManager& _popupManager = inject;

    Button& _button = field("button");
    SpeechBubble& _bubble = field("bubble");
};

REGISTER_COMPONENT(EnhancedHelp);

} // namespace game
