/*
 * Turns each result of the search for possible moves into a queued check for spent moves or an
 * immediate loss.
 */
#include "level_scene/LevelReferee.h"

#include "board/data/LevelStatusData.h"
#include "board/level/LevelSignals.h"
#include "board/transactions/TransactionManager.h"
#include "engine/container/SignalBus.h"
#include "level_scene/LoseCheckTransaction.h"
#include "specials/enhanced/EnhancedManager.h"

namespace game {

void LevelReferee::Initialize()
{
    _bus.Subscribe(this, &LevelReferee::OnPossibleMovesFound);
}

void LevelReferee::OnPossibleMovesFound(const PossibleMovesFoundSignal& signal)
{
    // While the enhanced mode charges, a board without moves isn't lost yet. LoseCheckTransaction
    // returns at once if moves are left.
    if (signal.HasPossibleMove || _enhancedManager.IsCharging())
        _tm.AddToEndQueueIfNone(_tm.CreateTransaction<LoseCheckTransaction>());
    else if (_levelStatus.State() == LevelState::Playing)
        _bus.Fire(LevelLostSignal{LoseReason::NoPossibleMoves});
}

} // namespace game
