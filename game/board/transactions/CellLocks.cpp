/*
 * Gives each cell a fixed set of slots, each holding an item index or Free, and answers all
 * questions by searching them.
 */
#include "board/transactions/CellLocks.h"

#include <algorithm>

namespace game {

CellLocks::CellLocks()
{
    Holders free;
    // Free is -1, so a slot left at 0 would count as a lock by index 0.
    free.fill(Free);
    _holders.Fill(free);
}

void CellLocks::Lock(const GridIndex& cell, int itemIndex)
{
    // An item takes one slot at most, which is why a single Unlock() is enough.
    if (!_holders.Contains(cell) || IsLockedBy(cell, itemIndex))
        return;
    Holders& holders = _holders[cell];
    if (const auto place = std::ranges::find(holders, Free); place != holders.end())
        *place = itemIndex;
}

void CellLocks::Unlock(const GridIndex& cell, int itemIndex)
{
    if (_holders.Contains(cell))
        std::ranges::replace(_holders[cell], itemIndex, Free);
}

// There is no list of cells per item, so this tries the whole board; Unlock() changes nothing
// where the item holds no lock.
void CellLocks::UnlockGridsThatAreLockedBy(int itemIndex)
{
    for (int x = 0; x < LevelConstants::MaxWidth; ++x)
        for (int y = 0; y < LevelConstants::MaxHeight; ++y)
            Unlock({x, y}, itemIndex);
}

bool CellLocks::IsLockedBy(const GridIndex& cell, int itemIndex) const
{
    return _holders.Contains(cell) && std::ranges::count(_holders[cell], itemIndex) > 0;
}

bool CellLocks::IsLockedOtherThan(const GridIndex& cell, int itemIndex) const
{
    return _holders.Contains(cell) && std::ranges::any_of(_holders[cell], [itemIndex](int holder) {
               return holder != Free && holder != itemIndex;
           });
}

} // namespace game
