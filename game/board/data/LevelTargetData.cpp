/*
 * Checks that a cell lies in the grid before touching it, so reads outside give Null and writes
 * are dropped.
 */
#include "board/data/LevelTargetData.h"

namespace game {

const ItemData& LevelTargetData::GetItemTargetingAt(const GridIndex& cell) const
{
    return _targets.Contains(cell) ? _targets[cell] : ItemData::Null;
}

void LevelTargetData::SetTarget(const GridIndex& cell, const ItemData& itemData)
{
    if (_targets.Contains(cell))
        _targets[cell] = itemData;
}

} // namespace game
