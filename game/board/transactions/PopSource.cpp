/*
 * Builds the description of a hit from the transaction that causes it. The number and origin are
 * copied, so they can still be read after the pool has taken that transaction back. The named
 * makers start from this and change single fields.
 */
#include "board/transactions/PopSource.h"

#include "board/transactions/Transaction.h"

namespace game {

PopSource::PopSource(Transaction& cause, int popIndex)
    : transaction(&cause), TransactionPoolInstanceId(cause.PoolInstanceId()), PopIndex(popIndex),
      Origin(cause.Origin())
{
}

PopSource PopSource::OfColor(ItemColor color, Transaction& cause)
{
    PopSource source(cause);
    source.Color = color;
    return source;
}

PopSource PopSource::OfPlayer(Transaction& cause)
{
    PopSource source(cause);
    source.IsPlayed = true;
    return source;
}

PopSource PopSource::CountedWith(const PopSource& parent, Transaction& cause)
{
    PopSource source(cause);
    // Two halves with the same parent get the same number here, so an item that takes one hit from
    // each transaction rejects the second. The pointer still leads to the half itself.
    source.TransactionPoolInstanceId = parent.TransactionPoolInstanceId;
    source.IsCountedApart = parent.IsCountedApart;
    return source;
}

PopSource PopSource::CountedApart(Transaction& cause)
{
    PopSource source(cause);
    source.IsCountedApart = true;
    return source;
}

} // namespace game
