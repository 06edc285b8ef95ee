#include "board/transactions/PopSource.h"

#include "board/transactions/Transaction.h"

namespace game {

PopSource::PopSource(Transaction& cause, int popIndex)
    : transaction(&cause), TransactionPoolInstanceId(cause.PoolInstanceId()), PopIndex(popIndex)
{
}

PopSource PopSource::OfColor(ItemColor color, Transaction& cause)
{
    PopSource source(cause);
    source.Color = color;
    return source;
}

PopSource PopSource::ChildOf(const PopSource& parent, Transaction& cause)
{
    PopSource source(cause);
    source.TransactionPoolInstanceId = parent.TransactionPoolInstanceId;
    return source;
}

PopSource PopSource::OfPart(Transaction& cause)
{
    PopSource source(cause);
    // The complement is negative, so no transaction has this number.
    source.TransactionPoolInstanceId = ~source.TransactionPoolInstanceId;
    return source;
}

} // namespace game
