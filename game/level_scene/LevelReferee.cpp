#include "level_scene/LevelReferee.h"

#include "app/persistence/Prefs.h"
#include "app/startup/SceneManager.h"
#include "board/data/LevelStatusData.h"
#include "board/items/LastPlayedLevelData.h"
#include "board/level/LevelSignals.h"
#include "board/transactions/LevelSettleData.h"
#include "board/transactions/TransactionManager.h"
#include "economy/CommonModel.h"
#include "economy/GameDemoModel.h"
#include "economy/PlayerInventoryModel.h"
#include "economy/WinStreakController.h"
#include "engine/Frame.h"
#include "engine/Log.h"
#include "engine/SignalBus.h"
#include "engine/text/Localization.h"
#include "level_scene/GameplayCameraManager.h"
#include "level_scene/ILevelScreen.h"
#include "level_scene/LevelRewards.h"
#include "level_scene/LevelSceneSignals.h"
#include "level_scene/LoseCheckTransaction.h"
#include "level_scene/WaitForVisualLevelWonTransaction.h"
#include "level_scene/popups/LevelWinLogoPopup.h"
#include "specials/enhanced/EnhancedManager.h"
#include "ui/popups/InfoPopup.h"
#include "ui/popups/PopupManager.h"

namespace game {

void LevelReferee::Initialize()
{
    _bus.Subscribe(this, &LevelReferee::OnPossibleMovesFound);
    _bus.Subscribe(this, &LevelReferee::OnLevelWon);
    _bus.Subscribe(this, &LevelReferee::OnLevelLost);
}

void LevelReferee::OnPossibleMovesFound(const PossibleMovesFoundSignal& signal)
{
    if (signal.HasPossibleMove || _enhancedManager.IsCharging())
        _tm.AddToEndQueueIfNone(_tm.CreateTransaction<LoseCheckTransaction>());
    else if (_levelStatus.State() == LevelState::Playing)
        OnNoPossibleMove();
}

// It isn't the player's fault, so he gets back what the level has cost.
void LevelReferee::OnNoPossibleMove()
{
    if (!_demoModel.IsDemo) {
        for (const int booster : _lastPlayedLevelData.PreLevelBoosters)
            _inventory.PreLevelBooster(booster).Increment(1);
        _inventory.GiveEnergyBack(_lastPlayedLevelData.CurrentBetMultiplier);
    }
    _bus.Fire(LevelLostSignal{LoseReason::NoPossibleMoves});
}

void LevelReferee::OnLevelWon(const LevelWonSignal&)
{
    Log::I("Level", "Win");
    if (!_demoModel.IsDemo) {
        _commonModel.SetCurrentLevelIndex(_commonModel.CurrentLevelIndex() + 1);
        _winStreakController.OnLevelWon();
    }
    NoteResult(true);
    _levelRewards.Give();
    _userPrefs.FlushSoon();

    _tm.AddAndStart(_tm.CreateTransaction<WaitForVisualLevelWonTransaction>());
    _bus.Fire(PlayAvatarAnimationSignal{AvatarAnimation::LevelWon});
    if (_demoModel.IsAutoPlay)
        return;
    if (_demoModel.IsDemo)
        Launch(PlayAgain());
    else
        Launch(Celebrate());
}

bool LevelReferee::IsEndSeen() const
{
    return _levelSettleData.IsSettled && !_tm.AnyActiveTransactionOf<WaitForVisualLevelWonTransaction>();
}

Task<> LevelReferee::PlayAgain()
{
    co_await Until([this] { return IsEndSeen(); });
    _bus.Fire(RefreshLevelSignal{});
}

Task<> LevelReferee::Celebrate()
{
    _cameraManager.PlayExitAnimations();
    co_await Until([this] { return IsEndSeen(); });
    _popupManager.Show("level_win_logo", LevelWinLogoPopupData{.OnCelebrated = [this] {
                           _popupManager.Show("level_win_rewards");
                           _screen.PlayExitAnimations();
                       }});
}

void LevelReferee::OnLevelLost(const LevelLostSignal& signal)
{
    if (_levelStatus.State() != LevelState::Playing)
        return;
    Log::I("Level", "Lose");
    _levelStatus.SetState(LevelState::Lost);
    NoteResult(false);
    _winStreakController.OnLevelLost();
    _userPrefs.FlushSoon();

    if (_demoModel.IsAutoPlay)
        return;
    if (_demoModel.IsDemo) {
        Launch(PlayAgain());
        return;
    }
    switch (signal.Reason) {
    case LoseReason::Quit:
        _sceneManager.TryLoadScene(SceneType::Meta);
        return;
    case LoseReason::OutOfMoves:
        AskToTryAgain("level_lost_out_of_moves");
        return;
    case LoseReason::NoPossibleMoves:
        AskToTryAgain("level_lost_no_possible_moves");
        return;
    }
}

void LevelReferee::AskToTryAgain(std::string_view reason)
{
    const auto load = [this](SceneType scene) {
        return [this, scene] { _sceneManager.TryLoadScene(scene); };
    };
    const bool canPlay = _inventory.HasEnoughEnergy(_lastPlayedLevelData.CurrentBetMultiplier);
    _popupManager.Show("info", InfoPopupData{.Title = _localization.Find("level_lost_title"),
                                             .Description = _localization.Find(reason),
                                             .ContinueButtonText = _localization.Find("level_lost_try_again"),
                                             .OnContinue = load(canPlay ? SceneType::Game : SceneType::Meta),
                                             .OnExit = load(SceneType::Meta),
                                             .Icon = InfoPopupIcon::PurchaseFailed,
                                             .Color = InfoPopupColor::Blue,
                                             .NeedsButton = true});
}

void LevelReferee::NoteResult(bool isWon)
{
    _lastPlayedLevelData.LevelFinished();
    _lastPlayedLevelData.Won = isWon;
    _lastPlayedLevelData.InitialMoveCount = _levelStatus.InitialMoveCount();
    _lastPlayedLevelData.MovesRemained = _levelStatus.MoveCount();
}

} // namespace game
