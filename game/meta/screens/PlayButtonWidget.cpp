#include "app/startup/SceneManager.h"
#include "economy/BetController.h"
#include "economy/CommonModel.h"
#include "economy/PlayerInventoryModel.h"
#include "economy/WinStreakRewardData.h"
#include "engine/Object.h"
#include "engine/text/Label.h"
#include "engine/text/Localization.h"
#include "engine/ui/Button.h"
#include "ui/popups/InfoPopup.h"
#include "ui/popups/PopupManager.h"

namespace game {

// Leads into the next level, whose number it tells.
class PlayButtonWidget : public Component {
    void Start() override
    {
        _label.SetText(_localization.Format("level", _commonModel.CurrentLevelIndex()));
        _button.Clicked.Add(this, &PlayButtonWidget::OnClicked);
        _winStreak.SetActive(_commonModel.CurrentWinStreak() == WinStreakRewardData::MaxStreak);
    }

    void OnClicked()
    {
        const int bet = _betController.CurrentMultiplier();
        if (_inventory.HasEnoughEnergy(bet))
            _sceneManager.TryLoadScene(SceneType::Game);
        else
            _popupManager.Show(
                "info", InfoPopupData{.Title = _localization.Find("out_of_energy_title"),
                                      .Description = _localization.Format(
                                          "out_of_energy_text", _inventory.GetTimeUntilEnoughEnergy(bet)),
                                      .Icon = InfoPopupIcon::PurchaseFailed,
                                      .Color = InfoPopupColor::Gold});
    }

    BetController& _betController = inject;
    CommonModel& _commonModel = inject;
    Localization& _localization = inject;
    PlayerInventoryModel& _inventory = inject;
    PopupManager& _popupManager = inject;
    SceneManager& _sceneManager = inject;

    Button& _button = field("button");
    Label& _label = field("label");
    // Only seen with a full one.
    Object& _winStreak = field("winStreak");
};

REGISTER_COMPONENT(PlayButtonWidget);

} // namespace game
