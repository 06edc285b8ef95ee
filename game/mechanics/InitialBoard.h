#pragma once

#include "board/data/Grid.h"
#include "board/data/SpawnAttributes.h"
#include "engine/container/Inject.h"

#include <span>
#include <vector>

namespace game {

class ItemPool;
class LastPlayedLevelData;
class LevelData;
class LevelMatchData;
class MatchController;
class PossibleMatchController;
class ShufflePlanner;
class SpawnLottery;
struct LevelParseData;
struct PossibleMatchData;

// Decides with which items a level begins: nothing matches yet, but the player has a move. What the level
// itself places stays as it is.
class InitialBoard {
public:
    struct Decision {
        GridIndex Cell;
        SpawnItem Item;
        // The spawn group from which the item is drawn; 0 where the level places the item.
        int GroupId;
    };

    static std::vector<Decision> FindPlaced(const LevelParseData& level);
    // Decides the items that the level leaves to chance. Call it when the placed ones are on the board.
    const std::vector<Decision>& Draw(const LevelParseData& level);

private:
    void DrawItems();
    // Draws items anew until nothing matches, but never those in keptCells.
    void PreventMatches(std::span<const GridIndex> keptCells);
    Decision* FindChangeable(std::span<const GridIndex> cells, std::span<const GridIndex> keptCells);
    void EnsureMove();

    // Writes the decision to LevelData as a record without an Item, which is all that the searches for
    // matches need.
    void Show(const Decision& decision);

    ItemPool& _itemPool = inject;
    LastPlayedLevelData& _lastPlayedLevelData = inject;
    LevelData& _levelData = inject;
    LevelMatchData& _levelMatchData = inject;
    MatchController& _matchController = inject;
    PossibleMatchController& _possibleMatchController = inject;
    PossibleMatchData& _possibleMatchData = inject;
    ShufflePlanner& _shufflePlanner = inject;
    SpawnLottery& _lottery = inject;

    const LevelParseData* _level = nullptr;
    std::vector<Decision> _decisions;
    // The decision for a cell of the main layer; null where the level places something.
    Grid<Decision*> _drawnAt;
};

} // namespace game
