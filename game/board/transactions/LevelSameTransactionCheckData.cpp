/*
 * Keeps one number for each pair of item and transaction that has hit it. OnHit stores it and
 * IsHitBefore looks it up, both only where the item rejects repeated hits from this source.
 */
#include "board/transactions/LevelSameTransactionCheckData.h"

#include "board/items/Item.h"
#include "board/transactions/PopSource.h"

namespace game {

void LevelSameTransactionCheckData::OnHit(const Item& item, const PopSource& popSource)
{
    if (item.ShouldRejectSameTransaction(popSource))
        _hits.insert(Key(item, popSource));
}

bool LevelSameTransactionCheckData::IsHitBefore(const Item& item, const PopSource& popSource) const
{
    return item.ShouldRejectSameTransaction(popSource) && _hits.contains(Key(item, popSource));
}

std::uint64_t LevelSameTransactionCheckData::Key(const Item& item, const PopSource& popSource)
{
    // The item fills the upper 32 bits. Transaction 5 gives 10 in the lower half, or 11 when
    // counted apart, so the two kinds of hit never block each other.
    return static_cast<std::uint64_t>(item.PoolInstanceId()) << 32 |
           static_cast<std::uint32_t>(popSource.TransactionPoolInstanceId) << 1 |
           static_cast<std::uint32_t>(popSource.IsCountedApart);
}

} // namespace game
