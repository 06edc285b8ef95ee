#pragma once

#include "engine/Inject.h"
#include "mechanics/ShufflePlanner.h"

#include <vector>

namespace game {

class Level;
class LevelPlacementData;
class TransactionManager;

// Moves the match items of a board on which nothing is worth playing.
class ShuffleController {
public:
    // On the board they have their new places at once; their flight starts after the game loop. False where
    // they don't allow a move, wherever they are.
    [[nodiscard]] bool Shuffle();

private:
    std::vector<GridIndex> FindShufflableCells() const;

    Level& _level = inject;
    LevelData& _levelData = inject;
    LevelPlacementData& _levelPlacementData = inject;
    ShufflePlanner& _planner = inject;
    TransactionManager& _tm = inject;
};

} // namespace game
