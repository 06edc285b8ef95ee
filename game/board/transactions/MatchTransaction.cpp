/*
 * Chooses the transaction for a match: one that pops the items, or one that merges them into a
 * special item. Both get the same match and cause.
 */
#include "board/transactions/MatchTransaction.h"

#include "board/transactions/IslandMatchTransaction.h"
#include "board/transactions/MatchItemMergeTransaction.h"
#include "board/transactions/TransactionManager.h"

namespace game {

Transaction& CreateMatchTransaction(TransactionManager& tm, const MatchInfo& match, MatchCause cause)
{
    // A label for the log, derived from the cause alone.
    const std::string_view createdBy = cause == MatchCause::Swipe ? "ItemSwapTransaction" : "AutoMatchSystem";
    if (match.IsPop())
        return tm.CreateTransaction<IslandMatchTransaction>(createdBy).SetData(match, cause);
    return tm.CreateTransaction<MatchItemMergeTransaction>(createdBy).SetData(match, cause);
}

} // namespace game
