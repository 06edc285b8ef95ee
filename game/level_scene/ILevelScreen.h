#pragma once

#include "engine/Types.h"
#include "engine/tasks/Task.h"

namespace game {

using namespace engine;

// The screen around the board, for the level's flow.
class ILevelScreen {
public:
    // Shows a loaded level. The panels that are made for it end with its container.
    virtual void SetLevel(Container& level) = 0;
    virtual Task<> PlayEnterAnimations() = 0;
    virtual void PlayExitAnimations() = 0;

    // Whether a tick is on its way to a completed goal.
    virtual bool IsGoalTickPlaying() const = 0;
    // Whether all goals have got their tick and left the panel.
    virtual bool IsAllGoalsVisuallyCompleted() const = 0;
    // Whether money is on its way to its counter.
    virtual bool IsMoneyInTransition() const = 0;
    // The position of the chef's head in the world.
    virtual Vec3 GetChefPosition() const = 0;
    // Shows how the remaining moves turn into `money`. Ends when the money panel has counted it.
    virtual Task<> ConvertRemainingMoves(int moveCount, int money) = 0;
    // Shows how bought moves fly into the counter. The caller adds them to LevelStatusData afterwards.
    virtual Task<> AddMoves(int moveCount) = 0;
    // Opens the grill for `streak` levels won in a row, in front of the board.
    virtual Task<> PlayWinStreak(int streak) = 0;

protected:
    ~ILevelScreen() = default;
};

} // namespace game
