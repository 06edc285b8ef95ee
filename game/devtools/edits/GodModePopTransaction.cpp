#include "devtools/edits/GodModePopTransaction.h"

#include "board/level/Level.h"
#include "board/level/MeritocracyData.h"

namespace game {

GodModePopTransaction& GodModePopTransaction::SetData(const GridIndex& cell)
{
    _cell = cell;
    return *this;
}

Task<> GodModePopTransaction::Start()
{
    const GridIndex target = _levelData.GetFirstAvailableGridIndexToPop(_cell, &ItemData::IsBreakable);
    if (target.IsNull())
        co_return;
    // This pop counts as the first step of a new chain.
    _meritocracyData.EndMatchDepth();
    _meritocracyData.AddMatchDepth();
    _level.Pop(target, PopSource(*this));
}

} // namespace game
