/*
 * Adds a phantom wall under its own transaction id and then only waits, which keeps the wall's
 * owner running for the half second.
 */
#include "devtools/edits/DebugPutPhantomWallTransaction.h"

#include "board/transactions/LevelPhantomWallData.h"
#include "engine/Frame.h"

namespace game {

DebugPutPhantomWallTransaction& DebugPutPhantomWallTransaction::SetData(const GridIndex& cell)
{
    _cell = cell;
    return *this;
}

Task<> DebugPutPhantomWallTransaction::Start()
{
    _levelPhantomWallData.AddPhantomWall(PhantomWall::AsSingleGrid(Id(), _cell));
    co_await Delay(500ms);
}

} // namespace game
