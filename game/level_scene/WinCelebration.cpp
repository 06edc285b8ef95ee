/*
 * Runs what follows a won level. Start() sets off the transaction that pays out the level, and
 * unless the game plays itself, Celebrate() runs beside it: in demo mode it waits and asks for a
 * fresh level, otherwise it opens the logo popup, whose callbacks watch the board and at last
 * bring up the rewards.
 */
#include "level_scene/WinCelebration.h"

#include "board/transactions/LevelSettleData.h"
#include "board/transactions/TransactionManager.h"
#include "economy/GameDemoModel.h"
#include "engine/Frame.h"
#include "engine/container/SignalBus.h"
#include "level_scene/GameplayCameraManager.h"
#include "level_scene/ILevelScreen.h"
#include "level_scene/LevelSceneSignals.h"
#include "level_scene/WaitForVisualLevelWonTransaction.h"
#include "level_scene/popups/LevelWinLogoPopup.h"
#include "ui/popups/PopupManager.h"

namespace game {

void WinCelebration::Start()
{
    // Has to be active before the popup asks IsBoardQuiet(), which could otherwise report quiet
    // too soon.
    _tm.AddAndStart(_tm.CreateTransaction<WaitForVisualLevelWonTransaction>());
    _bus.Fire(PlayAvatarAnimationSignal{AvatarAnimation::LevelWon});
    if (!_demoModel.IsAutoPlay)
        Launch(Celebrate());
}

Task<> WinCelebration::Celebrate()
{
    // In demo mode the level starts again.
    if (_demoModel.IsDemo) {
        co_await Until(
            [this] { return _levelSettleData.IsSettled && _screen.IsAllGoalsVisuallyCompleted(); });
        _bus.Fire(RefreshLevelSignal{});
        co_return;
    }
    _cameraManager.PlayExitAnimations();
    _popupManager.Show(
        "level_win_logo",
        LevelWinLogoPopupData{.IsGoalTickPlaying = [this] { return _screen.IsGoalTickPlaying(); },
                              .IsLevelSettled = [this] { return IsBoardQuiet(); },
                              .OnCelebrated =
                                  [this] {
                                      _popupManager.Show("level_win_rewards");
                                      _screen.PlayExitAnimations();
                                  }});
}

bool WinCelebration::IsBoardQuiet() const
{
    // Settled isn't enough: the transaction doesn't count as a settle breaker, so it can still be
    // converting moves on a settled board.
    return _levelSettleData.IsSettled && !_tm.AnyActiveTransactionOf<WaitForVisualLevelWonTransaction>();
}

} // namespace game
