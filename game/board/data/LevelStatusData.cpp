#include "board/data/LevelStatusData.h"

#include "board/data/LevelParseData.h"
#include "board/level/LevelSignals.h"
#include "engine/SignalBus.h"

namespace game {

void LevelStatusData::Initialize(const LevelParseData& level)
{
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
    ++_spentMoveCount;
    --_moveCount;
}

void LevelStatusData::MakeInfiniteMove()
{
    _isInfiniteMove = true;
    _bus.Fire(MovesAreInfiniteSignal{});
}

} // namespace game
