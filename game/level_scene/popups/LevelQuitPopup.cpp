#include "level_scene/popups/LevelQuitPopup.h"

#include "board/items/LastPlayedLevelData.h"
#include "board/level/LevelSignals.h"
#include "economy/WinStreakController.h"
#include "economy/WinStreakRewardData.h"
#include "engine/Object.h"
#include "engine/SignalBus.h"
#include "engine/text/Label.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "level_scene/GameSceneController.h"
#include "level_scene/LevelRewards.h"
#include "ui/audio/AudioManager.h"
#include "ui/kit/Punch.h"

namespace game {

REGISTER_COMPONENT(LevelQuitPopup, Popup);

Task<> LevelQuitPopup::OnPopulated()
{
    _exitButton.Clicked.Add(this, &LevelQuitPopup::OnKeepClicked);
    _keepButton.Clicked.Add(this, &LevelQuitPopup::OnKeepClicked);
    _quitButton.Clicked.Add(this, &LevelQuitPopup::OnQuitClicked);
    return {};
}

Task<> LevelQuitPopup::OnPreShow()
{
    // Cascades may still decide the level.
    _bus.Subscribe<LevelWonSignal>(this, &LevelQuitPopup::OnKeepClicked);
    _bus.Subscribe<LevelLostSignal>(this, &LevelQuitPopup::OnKeepClicked);
    _hasToShowLoss = FillLoss();
    _question.SetActive(true);
    _loss.SetActive(false);
    return {};
}

bool LevelQuitPopup::FillLoss()
{
    const int streak = _winStreakController.CurrentStreakBeforeLevel();
    if (_winStreakController.IsUnlocked() && streak > 0) {
        ShowLoss(_winStreakIcon, streak,
                 WinStreakRewardData::GetEnergyRewardCount(streak) *
                     _lastPlayedLevelData.CurrentBetMultiplier);
        return true;
    }
    const auto* const rewards = _gameSceneController.FindInLevel<LevelRewards>();
    const int money = rewards != nullptr ? rewards->CalculateWonMoneyAmountWithoutRemainingMoves() : 0;
    ShowLoss(_moneyIcon, money, 0);
    return money > 0;
}

void LevelQuitPopup::ShowLoss(const Sprite& icon, int amount, int energy)
{
    _lossIcon.SetSprite(&icon);
    _lossText.SetText(GroupDigits(amount));
    _lostEnergy.SetActive(energy > 0);
    _lostEnergyText.SetText(std::to_string(energy));
}

void LevelQuitPopup::OnQuitClicked()
{
    if (std::exchange(_hasToShowLoss, false)) {
        _question.SetActive(false);
        _loss.SetActive(true);
        Punch(_loss.transform());
        return;
    }
    _audioManager.PlayStinger("sfx_stinger_level_fail");
    _bus.Fire(LevelLostSignal{LoseReason::Quit});
}

} // namespace game
