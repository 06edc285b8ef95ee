#pragma once

#include "engine/container/Inject.h"
#include "mechanics/LevelMatchData.h"
#include "mechanics/MatchInfo.h"

#include <algorithm>
#include <vector>

namespace game {

enum class SearchDepth {
    // Every cell that belongs to a match.
    Full,
    // Enough to know what a match makes.
    TypeOnly,
};

// Finds what matches: five in a line make a discoball, crossing lines a TNT, four in a line a rocket, a
// square a helibomb, and other lines of three pop. It looks at LevelMatchData as that is, so sync it first
// where the board has changed in this frame. Results are valid until the next search.
class MatchController {
public:
    MatchController();

    // The match that a swap has made at the cell, which becomes its root. Null where there is none.
    const MatchInfo* FindSingleMatchAt(const GridIndex& cell, SearchDepth depth = SearchDepth::Full);

    enum class Growing {
        // A line to which more may still fall is left alone for a moment.
        Awaited,
        Ignored,
    };
    // All matches of the board: first those that needn't wait for falling items, then the others, both row by
    // row from the top.
    const std::vector<MatchInfo>& FindAll(Growing growing);

private:
    // Which items may match besides those at rest: those on their way to a cell, and the one that is being
    // swapped.
    struct Rules {
        bool WithTargeted = true;
        int SwappedItemIndex = ItemData::NullIndex;
    };

    void FindInGroupOf(const GridIndex& cell, Grid<bool>& visited, SearchDepth depth);
    void CollectGroup(const GridIndex& start, Grid<bool>& visited);
    bool IsValidRoot(const GridIndex& cell) const;
    bool IsValidCell(const GridIndex& cell, ItemColor color) const;
    void FindShapes();
    bool IsGroupReady();
    template <class Shape> void LetWait(const Shape& shape);

    void FindDiscoballs();
    void FindTNTs();
    void FindRockets();
    void FindHelibombs(SearchDepth depth);
    void FindPops();
    void AddMatch(const MatchInfo& match);
    void SetRoot(MatchInfo& match) const;

    // Lines and squares that are left over join the match that they touch.
    void JoinLeftovers();
    void JoinAdjoining(MatchInfo& match);
    void JoinContinuing(MatchInfo& match);
    void JoinThrough(const GridIndex& cell);
    template <class Shape> void Join(MatchInfo& match, const Shape& shape);
    // The matches that have cells of a shape.
    struct Owners {
        int Count = 0;
        MatchInfo* Last = nullptr;
    };
    template <class Shape> Owners FindOwners(const Shape& shape);
    MatchInfo* FindOwner(const GridIndex& cell);

    template <class Shape> bool IsUntouched(const Shape& shape) const
    {
        return std::ranges::none_of(shape.GetCells(),
                                    [this](const GridIndex& cell) { return _isTaken[cell]; });
    }
    template <class Shape> bool IsCovered(const Shape& shape) const
    {
        return std::ranges::all_of(shape.GetCells(),
                                   [this](const GridIndex& cell) { return _isTaken[cell]; });
    }
    ItemColor ColorAt(const GridIndex& cell) const { return _levelMatchData[cell].Color; }

    LevelData& _levelData = inject;
    LevelMatchData& _levelMatchData = inject;

    Rules _rules;
    // Cells of one colour that touch each other, and those of them that lie in a line or a square.
    std::vector<GridIndex> _group;
    std::vector<GridIndex> _matchable;
    std::vector<Triple> _triples;
    std::vector<Square> _squares;
    std::vector<MatchInfo> _found;
    // The cells of the group that belong to a match already.
    Grid<bool> _isTaken;
    std::vector<Triple> _openTriples;

    std::vector<MatchInfo> _all;
};

} // namespace game
