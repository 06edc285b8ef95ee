#pragma once

#include "board/data/GridIndex.h"
#include "board/transactions/GameLoopSystem.h"
#include "engine/Types.h"
#include "engine/container/Inject.h"

#include <vector>

namespace game {

class GameplayTutorialManager;
class HintSystem;
class LastPlayedLevelData;
class Level;
class LevelData;
class LevelHardLockData;
class LevelPlacementData;
class MatchItemVisualRoot;
class MeritocracyData;
class Transaction;
class TransactionManager;
struct ItemData;

// Turns the player's touches into moves, which start after the frame's game loop.
class LevelInputSystem : public GameLoopSystem {
public:
    void OnLoop() override;

    void Activate() { _isActive = true; }
    void Deactivate() { _isActive = false; }

    // Touches do nothing while any transaction holds a lock. Each holds at most one, under its Id, and has to
    // give it back: see InputLock.
    void LockInput(int transactionId);
    void UnlockInput(int transactionId);
    bool IsLocked() const { return !_locks.empty(); }

    // What touches do. Programs that play call these directly.
    void Swipe(const GridIndex& from, Vec2 direction);
    void Tap(const GridIndex& cell);
    // Ends the current touch without a move.
    void ForgetTouch();

    // A unit vector in the world.
    Vec2 GetLastSuccessfulSwipeDirection() const { return _lastSwipeDirection; }
    // How many special items the last move has touched, from 0 to 2.
    int LastSpecialItemCount() const { return _lastSpecialItemCount; }

private:
    void OnTouchBegan();
    void OnTouchMoved();
    void OnTouchEnded();
    void ShowGlow(const GridIndex& cell);
    // Whether the running lesson, if there is one, allows this move.
    bool IsAllowed(const GridIndex& cell, Vec2 direction) const;
    // True if the touched item can't be played at all. It has shown its reaction then.
    bool TryRefuseTouch(const GridIndex& cell) const;
    // Explains an obstacle that is new in this level. Any other item shows its reaction to a wrong tap.
    void RefuseTap(const ItemData& itemData);

    // If not, the log says why.
    bool IsSwipePossible(const GridIndex& from, const GridIndex& to) const;
    bool CanBePlayed(const GridIndex& cell) const;
    void StartSwap(const GridIndex& from, const GridIndex& to);
    void RefuseSwipe(const GridIndex& cell, Vec2 direction);

    HintSystem& _hintSystem = inject;
    LastPlayedLevelData& _lastPlayedLevelData = inject;
    Level& _level = inject;
    LevelData& _levelData = inject;
    LevelHardLockData& _levelHardLockData = inject;
    LevelPlacementData& _levelPlacementData = inject;
    MeritocracyData& _meritocracyData = inject;
    TransactionManager& _tm = inject;
    GameplayTutorialManager* _tutorialManager = inject;

    bool _isActive = false;
    std::vector<int> _locks;
    Vec2 _lastSwipeDirection{0, 0};
    int _lastSpecialItemCount = 0;

    // Whether a touch on the board hasn't become a move yet.
    bool _isTouched = false;
    // Where the touch began, on the screen and on the board.
    Vec2 _touchPixels{0, 0}, _touchPosition{0, 0};
    MatchItemVisualRoot* _glowing = nullptr;
};

// Keeps the board from being touched as long as it lives.
class InputLock {
public:
    InputLock(LevelInputSystem& input, const Transaction& transaction);
    ~InputLock() { _input.UnlockInput(_transactionId); }
    InputLock(const InputLock&) = delete;
    InputLock& operator=(const InputLock&) = delete;

private:
    LevelInputSystem& _input;
    int _transactionId;
};

} // namespace game
