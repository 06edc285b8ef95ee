#pragma once

#include "board/data/GridIndex.h"
#include "board/items/ItemData.h"
#include "engine/Inject.h"
#include "mechanics/MatchShapes.h"

#include <array>
#include <optional>
#include <span>
#include <vector>

namespace game {

class LevelData;

// Finds new places for match items, so that the player has a move.
class ShufflePlanner {
public:
    // Three items of one colour, and where they have to stand for a swipe to bring them in line.
    struct Move {
        std::array<GridIndex, 3> From;
        std::array<GridIndex, 3> To;
        int ItemId;
        // The one of them that is of another colour yet; Null where there were enough of one.
        GridIndex Recolored = GridIndex::Null;
    };
    // The cells that may be used hold match items. Nothing where they don't allow a move.
    std::optional<Move> PlanMove(std::span<const GridIndex> cells) const;

    struct Placement {
        ItemData itemData;
        GridIndex To;
    };
    // Gives the items the cells, as many as there are, in a random round: of several items none stays.
    static void PlaceInRound(std::vector<ItemData> items, std::vector<GridIndex> cells,
                             std::vector<Placement>& placements);

private:
    struct Swipe {
        Triple Line;
        GridIndex In;
        GridIndex From;
    };

    std::optional<Swipe> FindSwipe(std::span<const GridIndex> cells) const;
    // Three of one kind, or two and another one.
    std::optional<Move> FindItems(std::span<const GridIndex> cells) const;

    LevelData& _levelData = inject;
};

} // namespace game
