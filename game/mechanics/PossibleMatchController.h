#pragma once

#include "board/data/GridIndex.h"
#include "engine/Inject.h"

namespace game {

class LevelData;
class LevelMatchData;
class MatchController;
struct PossibleMatchData;

// Finds the player's moves and adds them to PossibleMatchData.
class PossibleMatchController {
public:
    void FindInRow(int y);
    // Starts anew and searches the whole board at once.
    void FindAll();

private:
    void CheckSwipe(const GridIndex& from, const GridIndex& to);
    void CheckTap(const GridIndex& cell);
    // For items that have changed places for a trial.
    void CheckMatch(const GridIndex& from, const GridIndex& to);

    LevelData& _levelData = inject;
    LevelMatchData& _levelMatchData = inject;
    MatchController& _matchController = inject;
    PossibleMatchData& _possibleMatchData = inject;
};

} // namespace game
