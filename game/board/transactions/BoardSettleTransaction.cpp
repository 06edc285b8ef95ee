#include "board/transactions/BoardSettleTransaction.h"

#include "board/items/LastPlayedLevelData.h"
#include "board/level/LevelSignals.h"
#include "board/transactions/TransactionPool.h"
#include "engine/SignalBus.h"

namespace game {

POOLED_TRANSACTION(BoardSettleTransaction, 1);

Task<> BoardSettleTransaction::Start()
{
    _bus.Fire(BoardSettledSignal{});
    _lastPlayedLevelData.AutoMatchesEnded();
    co_return;
}

} // namespace game
