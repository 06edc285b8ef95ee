#include "board/transactions/BoardSettleTransaction.h"

#include "board/items/LastPlayedLevelData.h"
#include "board/items/MeritocracyData.h"
#include "board/level/LevelSignals.h"
#include "board/transactions/TransactionPool.h"
#include "engine/container/SignalBus.h"

namespace game {

POOLED_TRANSACTION(BoardSettleTransaction, 1);

Task<> BoardSettleTransaction::Start()
{
    _bus.Fire(BoardSettledSignal{});
    _lastPlayedLevelData.AutoMatchesEnded();
    _meritocracyData.EndMatchDepth();
    co_return;
}

} // namespace game
