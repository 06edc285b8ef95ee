#pragma once

#include "engine/Task.h"

namespace game {

using namespace engine;

// What a level's flow asks of the screen around the board.
class ILevelScreen {
public:
    // Shows a level that has been loaded. What belongs to it goes with its container.
    virtual void SetLevel(Container& level) = 0;
    virtual Task<> PlayEnterAnimations() = 0;
    virtual void PlayExitAnimations() = 0;

    // All have got their tick, and none is on its way.
    virtual bool IsAllGoalsVisuallyCompleted() const = 0;
    // Money is on its way to its counter.
    virtual bool IsMoneyInTransition() const = 0;
    // The moves that are left fly to the money, as so much of it. Done when it is counted.
    virtual Task<> ConvertRemainingMoves(int moveCount, int money) = 0;
    // Moves that were bought fly to the others. The level gets them afterwards.
    virtual Task<> AddMoves(int moveCount) = 0;
    // The grill for so many levels won in a row opens before the board.
    virtual Task<> PlayWinStreak(int streak) = 0;

protected:
    ~ILevelScreen() = default;
};

} // namespace game
