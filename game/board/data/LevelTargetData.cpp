#include "board/data/LevelTargetData.h"

namespace game {

namespace {

bool IsInside(const GridIndex& cell)
{
    return cell.X >= 0 && cell.X < LevelConstants::MaxWidth && cell.Y >= 0 &&
           cell.Y < LevelConstants::MaxHeight;
}

} // namespace

const ItemData& LevelTargetData::GetItemTargetingAt(const GridIndex& cell) const
{
    return IsInside(cell) ? _targets[cell] : ItemData::Null;
}

void LevelTargetData::SetTarget(const GridIndex& cell, const ItemData& itemData)
{
    if (IsInside(cell))
        _targets[cell] = itemData;
}

} // namespace game
