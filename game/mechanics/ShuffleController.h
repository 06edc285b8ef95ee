#pragma once

#include "engine/container/Inject.h"
#include "mechanics/ShufflePlanner.h"

namespace game {

class BoardItemInfo;
class Level;
class LevelPlacementData;
class TransactionManager;

// Moves the match items of a board on which nothing is worth playing.
class ShuffleController {
public:
    // Gives the items their new cells at once; ShuffleTransaction shows their flight after the game loop.
    // False where no order of the items allows a move.
    [[nodiscard]] bool Shuffle();

private:
    BoardItemInfo& _boardItemInfo = inject;
    Level& _level = inject;
    LevelData& _levelData = inject;
    LevelPlacementData& _levelPlacementData = inject;
    ShufflePlanner& _planner = inject;
    TransactionManager& _tm = inject;
};

} // namespace game
