/*
 * Keeps the state and the move counts of a level. Setters write the field before they fire the
 * signal, so listeners read the new value; Initialize fires nothing.
 */
#include "board/data/LevelStatusData.h"

#include "board/data/LevelParseData.h"
#include "board/level/LevelSignals.h"
#include "board/level/LevelTry.h"
#include "engine/container/SignalBus.h"

namespace game {

void LevelStatusData::Initialize(const LevelParseData& level, const LevelTry& levelTry)
{
    _isInfiniteMove = levelTry.HasInfiniteMoves;
    _initialMoveCount = _moveCount = level.MoveCount;
}

void LevelStatusData::SetState(LevelState state)
{
    _state = state;
    _bus.Fire(LevelStateChangedSignal{.State = state});
}

void LevelStatusData::SpendMove()
{
    if (_isInfiniteMove)
        return;
    // Counted before AddMove fires, so that listeners see both counts updated.
    ++_spentMoveCount;
    AddMove(-1);
}

void LevelStatusData::AddMove(int amount)
{
    _moveCount += amount;
    _bus.Fire(MoveCountChangedSignal{.MoveCount = _moveCount});
}

} // namespace game
