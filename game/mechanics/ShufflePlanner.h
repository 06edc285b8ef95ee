#pragma once

#include "board/data/GridIndex.h"
#include "board/items/ItemData.h"
#include "engine/container/Inject.h"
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
        // The cell of the item that has to take on the colour of the other two; Null where the board has
        // three of one colour.
        GridIndex Recolored = GridIndex::Null;
    };
    // `cells` hold the match items that may be moved. Nothing where no order of these items allows a move.
    std::optional<Move> PlanMove(std::span<const GridIndex> cells) const;

    struct Placement {
        ItemData itemData;
        GridIndex To;
    };
    // Gives each item one of the cells, of which there have to be as many. No item keeps its cell, unless
    // there is only one.
    static void PlaceInRound(std::vector<ItemData> items, std::vector<GridIndex> cells,
                             std::vector<Placement>& placements);

private:
    // A swipe of the item at From into the cell In completes Line.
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
