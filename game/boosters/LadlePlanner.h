#pragma once

#include "board/data/Grid.h"
#include "board/items/ItemData.h"
#include "engine/container/Inject.h"
#include "mechanics/ShufflePlanner.h"

#include <array>
#include <optional>
#include <vector>

namespace game {

class LevelData;

// Finds a new cell for every piece and special item that lies free, so that up to three matches come together
// which make special items. The board stays as it is, and must stay so until the plan is finished:
//     _planner.Begin();
//     for (int i = 0; i < LadlePlanner::TryCount; ++i)
//         _planner.Try();                                     // perhaps each in a frame of its own
//     const LadlePlanner::Plan plan = _planner.Finish();
class LadlePlanner {
public:
    static constexpr int TryCount = 30;

    // Whether the items that lie free are of more than one kind.
    bool CanStir() const;

    void Begin();
    // Chooses matches by chance. Finish uses the best choice of all tries.
    void Try();

    struct Plan {
        // A cell for every item that lies free. No cell occurs twice.
        std::vector<ShufflePlanner::Placement> Placements;
        int MatchCount = 0;
    };
    Plan Finish();

private:
    // Cells whose pieces would make a special item, if they were of one colour.
    struct Figure {
        int ItemId;
        std::vector<GridIndex> Cells;
    };
    // The pieces of a colour that have no new cell yet.
    struct Color {
        int ItemId;
        std::vector<ItemData> Items;
        int UseCount = 0;
    };
    using Figures = std::vector<const Figure*>;

    bool IsFree(const GridIndex& cell) const;
    void FindFigures();
    Figures ChooseFigures() const;
    bool HasPiecesFor(int itemId, const Figures& chosen) const;

    void FillFigures(Plan& plan);
    void SurroundFigures(Plan& plan);
    std::vector<GridIndex> FindSurroundings() const;
    // Takes an item that can lie in the cell without joining a match beside it. Nothing if none is left.
    std::optional<ItemData> TakeNeighbor(const GridIndex& cell);
    void PlaceOthers(Plan& plan);
    void Place(std::vector<GridIndex> cells, const std::vector<ItemData>& items, Plan& plan);

    struct Wish {
        std::size_t Count = 1;
        // Where the item will lie. A colour whose last item lies there already doesn't fit.
        GridIndex Cell = GridIndex::Null;
        std::vector<int> ExcludedIds{};
    };
    // The first of the least used colours that fits, or else of all. Null if none does.
    Color* UseColor(const Wish& wish);

    LevelData& _levelData = inject;

    std::vector<GridIndex> _cells;
    Grid<bool> _isFree;
    std::vector<Color> _colors;
    std::vector<ItemData> _specialItems;
    // By the special item that they make: index 0 is ItemId::Helibomb.
    std::array<std::vector<Figure>, 4> _figures;
    // How many matches of four and of five the pieces are enough for.
    int _fours = 0;
    int _fives = 0;

    Figures _best;
    int _bestScore = 0;
    // The ids of the items that will lie in the cells; 0 if undecided.
    Grid<int> _placedIds;
};

} // namespace game
