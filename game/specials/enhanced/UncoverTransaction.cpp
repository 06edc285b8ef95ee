/*
 * Clears a cell by popping its match blockers in a single step, with this transaction as the
 * source of the pop.
 */
#include "specials/enhanced/UncoverTransaction.h"

#include "board/level/Level.h"
#include "board/transactions/TransactionPool.h"

namespace game {

POOLED_TRANSACTION(UncoverTransaction, 1);

UncoverTransaction& UncoverTransaction::SetData(const GridIndex& cell)
{
    _cell = cell;
    return *this;
}

Task<> UncoverTransaction::Start()
{
    _level.PopAllMatchBlockers(_cell, PopSource(*this));
    co_return;
}

} // namespace game
