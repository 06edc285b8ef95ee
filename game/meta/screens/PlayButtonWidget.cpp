#include "economy/CommonModel.h"
#include "economy/WinStreakRewardData.h"
#include "engine/scene/Object.h"
#include "engine/text/Label.h"
#include "engine/text/Localization.h"
#include "engine/ui/Button.h"
#include "meta/prelevel/PreLevelInvitation.h"

namespace game {

// Leads to the next level, whose number it tells.
class PlayButtonWidget : public Component {
    void Start() override
    {
        _label.SetText(_localization.Format("level", _commonModel.CurrentLevelIndex()));
        _button.Clicked.Add(this, &PlayButtonWidget::OnClicked);
        _winStreak.SetActive(_commonModel.CurrentWinStreak() == WinStreakRewardData::MaxStreak);
    }

    void OnClicked() { _invitation.ShowPreLevelPopup(); }

    CommonModel& _commonModel = inject;
    Localization& _localization = inject;
    PreLevelInvitation& _invitation = inject;

    Button& _button = field("button");
    Label& _label = field("label");
    // Shown while the player's win streak has its full length.
    Object& _winStreak = field("winStreak");
};

REGISTER_COMPONENT(PlayButtonWidget);

} // namespace game
