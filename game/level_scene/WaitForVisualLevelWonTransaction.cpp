#include "level_scene/WaitForVisualLevelWonTransaction.h"

#include "board/data/LevelStatusData.h"
#include "board/level/MeritocracyData.h"
#include "board/transactions/LevelSettleData.h"
#include "engine/Frame.h"
#include "level_scene/ILevelScreen.h"
#include "level_scene/LevelRewards.h"

namespace game {

Task<> WaitForVisualLevelWonTransaction::Start()
{
    co_await Until([this] { return _levelSettleData.IsSettled && _screen.IsAllGoalsVisuallyCompleted(); });
    co_await Until([this] { return !_screen.IsMoneyInTransition(); });
    // The panel already shows the money of the last cascades; now the player gets it.
    _levelRewards.GiveMoneyWonSince();
    if (_meritocracyData.IsDisabledByLevel())
        co_return;
    if (const int moves = _levelStatus.MoveCount(); moves > 0)
        co_await _screen.ConvertRemainingMoves(moves, _meritocracyData.CalculateRemainingMovePoint(moves));
}

} // namespace game
