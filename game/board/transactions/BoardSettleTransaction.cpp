/*
 * Runs through without waiting: it fires the signal, then closes the records of automatic matches
 * and match depth.
 */
#include "board/transactions/BoardSettleTransaction.h"

#include "board/level/LastPlayedLevelData.h"
#include "board/level/LevelSignals.h"
#include "board/level/MeritocracyData.h"
#include "board/transactions/TransactionPool.h"
#include "engine/container/SignalBus.h"

namespace game {

POOLED_TRANSACTION(BoardSettleTransaction, 1);

Task<> BoardSettleTransaction::Start()
{
    // Fired first, so a listener that reacts at once finds both records still open.
    _bus.Fire(BoardSettledSignal{});
    _lastPlayedLevelData.AutoMatchesEnded();
    _meritocracyData.EndMatchDepth();
    co_return;
}

} // namespace game
