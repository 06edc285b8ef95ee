#include "board/transactions/MatchTransaction.h"

#include "board/transactions/IslandMatchTransaction.h"
#include "board/transactions/MatchItemMergeTransaction.h"
#include "board/transactions/TransactionManager.h"

namespace game {

Transaction& CreateMatchTransaction(TransactionManager& tm, const MatchInfo& match, MatchCause cause)
{
    if (match.IsPop())
        return tm.CreateTransaction<IslandMatchTransaction>().SetData(match, cause);
    return tm.CreateTransaction<MatchItemMergeTransaction>().SetData(match, cause);
}

} // namespace game
