#include "level_scene/LoseCheckTransaction.h"

#include "board/data/LevelStatusData.h"
#include "board/level/LevelSignals.h"
#include "board/transactions/TransactionManager.h"
#include "economy/GameDemoModel.h"
#include "engine/Frame.h"
#include "engine/container/SignalBus.h"
#include "level_scene/ILevelScreen.h"
#include "level_scene/LevelSceneSignals.h"
#include "level_scene/offer/EndGameOfferController.h"
#include "specials/enhanced/EnhancedManager.h"
#include "ui/audio/AudioManager.h"
#include "ui/settings/SettingsModel.h"

namespace game {

Task<> LoseCheckTransaction::Start()
{
    if (_levelStatus.State() != LevelState::Playing || _levelStatus.MoveCount() > 0)
        co_return;
    // The enhanced mode may first uncover a special item, which can even complete the last goal. Another
    // LoseCheckTransaction follows when the board rests again.
    co_await Until([this] { return !_enhancedManager.IsCharging(); });
    if (_tm.HasAnyLevelSettleBreakerTransaction())
        co_return;

    // Without sound effects the stinger is silent, so the music goes on.
    if (_settings.IsOn(Setting::Sound))
        _audioManager.StopMusic();
    _audioManager.PlayStinger("sfx_stinger_out_of_moves");
    _bus.Fire(PlayAvatarAnimationSignal{AvatarAnimation::LevelLost});

    if (_demoModel.IsAutoPlay || _demoModel.IsDemo) {
        _bus.Fire(LevelLostSignal{LoseReason::OutOfMoves});
        co_return;
    }
    const bool isPaying = _screen.IsMoneyInTransition();
    if (isPaying)
        co_await Until([this] { return !_screen.IsMoneyInTransition(); });
    // Time for the player to see the money that has arrived, or the full meter.
    if (isPaying || _enhancedManager.IsReady())
        co_await Delay(500ms);
    _offerController.OnOutOfMoves();
}

} // namespace game
