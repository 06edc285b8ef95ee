#pragma once

#include "engine/container/Inject.h"

namespace game {

struct LevelParseData;
struct LevelTry;

enum class LevelState { Starting, Playing, Won, Lost };

// The state of the level and the number of its moves. Each change fires LevelStateChangedSignal or
// MoveCountChangedSignal.
class LevelStatusData {
public:
    void Initialize(const LevelParseData& level, const LevelTry& levelTry);

    LevelState State() const { return _state; }
    // Fires LevelStateChangedSignal, even when the state stays the same.
    void SetState(LevelState state);

    int InitialMoveCount() const { return _initialMoveCount; }
    int SpentMoveCount() const { return _spentMoveCount; }
    int MoveCount() const { return _moveCount; }
    void SpendMove();
    void AddMove(int amount);
    bool IsInfiniteMove() const { return _isInfiniteMove; }
    // False as soon as no moves are left, though the player may still buy more.
    bool CanPlay() const { return _state == LevelState::Playing && _moveCount > 0; }

    // Counts the swaps under way, each of which may still cost a move.
    void IncreaseUnresolvedMoveCount() { ++_unresolvedMoveCount; }
    void DecreaseUnresolvedMoveCount() { --_unresolvedMoveCount; }
    bool HasMoveExcludingUnresolved() const { return _moveCount - _unresolvedMoveCount > 0; }

    // No moves are left, and the level is neither won nor lost.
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
