#pragma once

#include "board/data/Grid.h"
#include "board/data/SpawnAttributes.h"
#include "engine/Inject.h"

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
        // From which the item is drawn; 0 for those that the level places.
        int GroupId;
    };

    static std::vector<Decision> FindPlaced(const LevelParseData& level);
    // Those that the level leaves to chance, once the placed ones are on the board.
    const std::vector<Decision>& Draw(const LevelParseData& level);

private:
    void DrawItems();
    // Cells of the player's move are kept.
    void PreventMatches(std::span<const GridIndex> keptCells);
    Decision* FindChangeable(std::span<const GridIndex> cells, std::span<const GridIndex> keptCells);
    void EnsureMove();

    // As a record without an item, which is all that the searches look at.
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
