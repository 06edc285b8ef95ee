#pragma once

#include "engine/Inject.h"
#include "mechanics/LevelMatchData.h"
#include "mechanics/MatchInfo.h"

#include <optional>
#include <vector>

namespace game {

enum class SearchDepth {
    // Every cell that belongs to a match.
    Full,
    // Enough to know what a match makes.
    TypeOnly,
};

// Finds what matches: five in a line make a discoball, crossing lines a TNT, four in a line a rocket, a
// square a helibomb, and other lines of three pop. Results are valid until the next search.
class MatchController {
public:
    // The match that a swap has made at the cell, which becomes its root. It looks at LevelMatchData as it
    // is: sync that first where the board has changed in this frame.
    const MatchInfo* FindSingleMatchAt(const GridIndex& cell, SearchDepth depth = SearchDepth::Full);

    enum class Waiting {
        // Lines that could still grow are left for a moment.
        Allowed,
        Over,
    };
    // All matches of the board, from the top.
    const std::vector<MatchInfo>& FindAll(Waiting waiting);

private:
    // Which items take part besides those at rest.
    struct Rules {
        // Without those that are still falling into the group.
        bool IsImmediate = false;
        // The one that is being swapped.
        int SwappedItemIndex = ItemData::NullIndex;
    };
    struct Line;

    using Visited = Grid<bool>;

    void FindMatchesOfGroup(const GridIndex& cell, Visited& visited, SearchDepth depth);
    void CollectGroup(const GridIndex& cell, Visited& visited);
    bool IsValidRoot(const GridIndex& cell, const Visited& visited) const;
    bool IsValidCell(const GridIndex& cell, ItemColor color) const;
    void FindShapes();
    bool IsGroupReady();

    void FindDiscoballs();
    void FindTNTs();
    void FindRockets();
    void FindHelibombs(SearchDepth depth);
    void FindPops();
    void AddAdjoiningShapes();
    void AddLeftover(const GridIndex& cell);
    void AddMatch(MatchInfo match);
    void Join(MatchInfo& match, const Triple& triple);
    MatchInfo* FindOwner(const GridIndex& cell);
    void SetRoot(MatchInfo& match) const;

    template <class Shape> bool IsAnyTaken(const Shape& shape) const;
    template <class Shape> bool AreAllTaken(const Shape& shape) const;

    LevelData& _levelData = inject;
    LevelMatchData& _levelMatchData = inject;

    Rules _rules;
    std::vector<GridIndex> _group;
    // Those of the group that lie in a line or a square.
    std::vector<GridIndex> _matchable;
    std::vector<Triple> _triples;
    std::vector<Square> _squares;
    std::vector<MatchInfo> _found;
    Grid<bool> _isTaken;

    std::vector<MatchInfo> _all;
};

} // namespace game
