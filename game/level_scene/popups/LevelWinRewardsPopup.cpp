#include "level_scene/popups/LevelWinRewardsPopup.h"

#include "app/startup/SceneManager.h"
#include "board/items/LastPlayedLevelData.h"
#include "engine/Object.h"
#include "engine/text/Label.h"
#include "engine/ui/Button.h"
#include "engine/ui/ParticleGraphic.h"
#include "ui/audio/AudioManager.h"
#include "ui/kit/Punch.h"

namespace game {

REGISTER_COMPONENT(LevelWinRewardsPopup, Popup);

Task<> LevelWinRewardsPopup::OnPopulated()
{
    _continueButton.Clicked.Add(this, &LevelWinRewardsPopup::GoToMeta);
    return {};
}

Task<> LevelWinRewardsPopup::OnPreShow()
{
    _title.SetText(_localization.Format("level_win_title", _lastPlayedLevelData.LevelNo));
    _moneyText.SetText("0");
    _xpText.SetText(fmt::format("+{}", _lastPlayedLevelData.WonXPAmount));
    _energy.SetActive(_lastPlayedLevelData.WonEnergyAmount > 0);
    _energyText.SetText(fmt::format("+{}", _lastPlayedLevelData.WonEnergyAmount));
    _continueButton.object().SetActive(false);
    return {};
}

Task<> LevelWinRewardsPopup::CountMoney()
{
    _moneyEffect.Play();
    _audioManager.PlayOnce("sfx_item_progress_bar_fill");
    co_await _moneyText.Count(0, _lastPlayedLevelData.WonMoneyAmount, 0.7s);
    _audioManager.PlayOnce("sfx_currency_widget_hit_money");
    Punch(_money, 0.2f);

    _continueButton.object().SetActive(true);
    _continueButton.transform().SetLocalScale(0.0f);
    _continueButton.transform().ScaleTo(1, 0.3s, Ease::OutBack());
    _audioManager.PlayOnce("sfx_claim_button_appear");
}

Task<> LevelWinRewardsPopup::RequestDismissOnBlockerTouch()
{
    if (_continueButton.object().IsActive())
        GoToMeta();
    return {};
}

// It stays until the loading view covers it.
void LevelWinRewardsPopup::GoToMeta()
{
    _continueButton.SetInteractable(false);
    if (!_sceneManager.TryLoadScene(SceneType::Meta))
        _continueButton.SetInteractable(true);
}

} // namespace game
