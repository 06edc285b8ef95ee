#pragma once

#include "engine/Inject.h"

namespace game {

struct LevelParseData;

enum class LevelState { Starting, Playing, Won, Lost };

// How the level stands and what moves are left.
class LevelStatusData {
public:
    void Initialize(const LevelParseData& level);

    LevelState State() const { return _state; }
    // Tells it to everybody, also when nothing changes.
    void SetState(LevelState state);

    int InitialMoveCount() const { return _initialMoveCount; }
    int SpentMoveCount() const { return _spentMoveCount; }
    int MoveCount() const { return _moveCount; }
    void SpendMove();
    void AddMove(int amount) { _moveCount += amount; }
    bool IsInfiniteMove() const { return _isInfiniteMove; }
    void MakeInfiniteMove();

    // Swaps whose outcome isn't known yet may still cost a move.
    void IncreaseUnresolvedMoveCount() { ++_unresolvedMoveCount; }
    void DecreaseUnresolvedMoveCount() { --_unresolvedMoveCount; }
    bool HasMoveExcludingUnresolved() const { return _moveCount - _unresolvedMoveCount > 0; }

    // The last move is spent and the level isn't decided.
    bool LastMove() const { return _state <= LevelState::Playing && _moveCount == 0; }

private:
    SignalBus& _bus = inject;

    LevelState _state = LevelState::Starting;
    int _initialMoveCount = 0;
    int _spentMoveCount = 0;
    int _moveCount = 0;
    int _unresolvedMoveCount = 0;
    bool _isInfiniteMove = false;
};

} // namespace game
