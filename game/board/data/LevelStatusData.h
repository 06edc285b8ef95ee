#pragma once

#include "engine/Inject.h"

namespace game {

struct LevelParseData;
struct LevelTry;

enum class LevelState { Starting, Playing, Won, Lost };

// How the level stands and how many moves are left. Each change of the two is told to everybody, so that
// nobody has to keep them for himself.
class LevelStatusData {
public:
    void Initialize(const LevelParseData& level, const LevelTry& levelTry);

    LevelState State() const { return _state; }
    // Tells it to everybody, also when nothing changes.
    void SetState(LevelState state);

    int InitialMoveCount() const { return _initialMoveCount; }
    int SpentMoveCount() const { return _spentMoveCount; }
    int MoveCount() const { return _moveCount; }
    void SpendMove();
    void AddMove(int amount);
    bool IsInfiniteMove() const { return _isInfiniteMove; }
    // The player can still do something: a level without moves waits for its end or for new ones.
    bool CanPlay() const { return _state == LevelState::Playing && _moveCount > 0; }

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
