/*
 * Pops the tapped cell in the name of the player, without waiting.
 */
#include "board/transactions/InteractTransaction.h"

#include "board/level/Level.h"
#include "board/level/MeritocracyData.h"
#include "board/transactions/TransactionPool.h"

namespace game {

POOLED_TRANSACTION(InteractTransaction, 16);

InteractTransaction& InteractTransaction::SetData(const GridIndex& cell)
{
    _cell = cell;
    return *this;
}

Task<> InteractTransaction::Start()
{
    // Raised before the pop, so that the pop already finds the new depth.
    _meritocracyData.AddMatchDepth();
    _level.Pop(_cell, PopSource::OfPlayer(*this));
    co_return;
}

} // namespace game
