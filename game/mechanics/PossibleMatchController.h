#pragma once

#include "board/data/GridIndex.h"
#include "engine/container/Inject.h"

namespace game {

class LevelData;
class LevelMatchData;
class MatchController;
struct PossibleMatchData;

// Finds the moves that the player can make and adds them to PossibleMatchData.
class PossibleMatchController {
public:
    // Adds the moves of a row: taps, and swaps with the cells to the right and below.
    void FindInRow(int y);
    // Forgets the moves that were found before and searches the whole board at once.
    void FindAll();

private:
    void CheckSwipe(const GridIndex& from, const GridIndex& to);
    void CheckTap(const GridIndex& cell);
    bool IsSwipeable(const GridIndex& cell) const;
    // The items have changed places for a trial: `to` holds what came from `from`.
    void CheckMatch(const GridIndex& from, const GridIndex& to);

    LevelData& _levelData = inject;
    LevelMatchData& _levelMatchData = inject;
    MatchController& _matchController = inject;
    PossibleMatchData& _possibleMatchData = inject;
};

} // namespace game
