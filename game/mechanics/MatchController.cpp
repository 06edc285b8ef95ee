/*
 * Finds the matches on the board by colour group. A group is all connected cells of one colour;
 * its lines of three and its squares are listed first, and then the larger shapes are built from
 * these before the smaller ones, so that a cell goes to the best match. A group with a part still
 * moving yields nothing yet, but its finished shapes begin to wait. All searches share the same
 * lists and _rules, so a result holds only until the next search.
 */
#include "mechanics/MatchController.h"

#include "board/data/ItemId.h"
#include "board/data/LevelData.h"

#include <algorithm>

namespace game {

namespace {

// For 9 by 11 cells: the middle of a line can't lie at its ends, which leaves 7 * 11 places in one
// direction and 9 * 9 in the other, 158 in all. A square's top left cell has 8 * 10 places.
constexpr std::size_t maxTriples = 7 * 11 + 9 * 9;
constexpr std::size_t maxSquares = 8 * 10;
// A match has at least three cells and shares none with another.
constexpr std::size_t maxMatches = LevelConstants::MaxGridAmount / 3;

} // namespace

MatchController::MatchController()
{
    _group.reserve(LevelConstants::MaxGridAmount);
    _matchable.reserve(LevelConstants::MaxGridAmount);
    _triples.reserve(maxTriples);
    _openTriples.reserve(maxTriples);
    _squares.reserve(maxSquares);
    _found.reserve(maxMatches);
    _all.reserve(maxMatches);
}

const MatchInfo* MatchController::FindSingleMatchAt(const GridIndex& cell, SearchDepth depth)
{
    Grid<bool> visited;
    // IsValidCell reads the rules, so they are set before the search. The item in this cell counts
    // even while it is being swapped; other swapping items don't.
    _rules = {.WithTargeted = false, .SwappedItemIndex = _levelMatchData[cell].Index};
    FindInGroupOf(cell, visited, depth);
    const auto match =
        std::ranges::find_if(_found, [&](const MatchInfo& info) { return info.HasGrid(cell); });
    // The group may have matches elsewhere that don't include this cell.
    if (match == _found.end())
        return nullptr;
    // Replaces the root that SetRoot chose. The pointer leads into _found and is good only until
    // the next search.
    match->RootGrid = cell;
    return &*match;
}

const std::vector<MatchInfo>& MatchController::FindAll(Growing growing)
{
    _all.clear();
    Grid<bool> visited;

    // Lines that have waited long enough match without what is still falling to them.
    _rules = {.WithTargeted = false};
    for (int y = 0; y < _levelData.Height(); ++y)
        for (int x = 0; x < _levelData.Width(); ++x) {
            const GridIndex cell{x, y};
            // With Growing::Awaited, a cell that can wait more is left to the second pass, which
            // also sees what is falling.
            if (!IsValidRoot(cell) || (growing == Growing::Awaited && _levelMatchData[cell].CanWaitMore()))
                continue;
            // Fresh for each root, because a group searched from one cell may have to be searched
            // again from another whose waiting is over.
            Grid<bool> groupVisited;
            FindInGroupOf(cell, groupVisited, SearchDepth::Full);
            for (const MatchInfo& match : _found) {
                // Only this cell is known to have waited long enough, so other matches of the
                // group are left for their own roots.
                if (!match.HasGrid(cell))
                    continue;
                _all.push_back(match);
                for (const GridIndex& matched : match.MatchedGrids()) {
                    // The first pass never asks visited, so this state is what keeps its next
                    // searches off these cells; visited does the same for the second pass.
                    _levelMatchData[matched].State = ItemState::Popping;
                    visited[matched] = true;
                }
            }
        }

    _rules = {};
    for (int y = 0; y < _levelData.Height(); ++y)
        for (int x = 0; x < _levelData.Width(); ++x)
            if (!visited[{x, y}] && IsValidRoot({x, y})) {
                // Here visited is shared, so each group is searched once, however many of its
                // cells could be a root.
                FindInGroupOf({x, y}, visited, SearchDepth::Full);
                _all.insert(_all.end(), _found.begin(), _found.end());
            }

    // Cells that match now must not carry their waiting time into a later search.
    for (const MatchInfo& match : _all)
        for (const GridIndex& cell : match.MatchedGrids())
            _levelMatchData[cell].StartedToWait = Seconds(0);
    return _all;
}

void MatchController::FindInGroupOf(const GridIndex& cell, Grid<bool>& visited, SearchDepth depth)
{
    _found.clear();
    CollectGroup(cell, visited);
    FindShapes();
    // _found is empty here, so callers see a group that isn't ready as one without matches.
    if (!IsGroupReady())
        return;

    _isTaken.Fill(false);
    // The order decides who gets a cell. Five in a row also contain rockets and plain lines; if
    // FindPops ran first, it would take three of the five and leave two over.
    FindDiscoballs();
    FindTNTs();
    FindRockets();
    FindHelibombs(depth);
    if (depth == SearchDepth::Full)
        JoinLeftovers();
    FindPops();
    for (MatchInfo& match : _found)
        SetRoot(match);
}

// Spreads from the start cell to its neighbours of the same colour. The group is its own queue:
// cells are added at the end while the loop walks through it, hence the index and the copied cell,
// as growth may move the elements. It stays empty where the start cell itself isn't valid.
void MatchController::CollectGroup(const GridIndex& start, Grid<bool>& visited)
{
    _group.clear();
    const ItemColor color = ColorAt(start);
    const auto add = [&](const GridIndex& cell) {
        if (IsValidCell(cell, color) && !visited[cell]) {
            visited[cell] = true;
            _group.push_back(cell);
        }
    };
    add(start);
    for (std::size_t i = 0; i < _group.size(); ++i) {
        const GridIndex cell = _group[i];
        add(cell.Right());
        add(cell.Left());
        add(cell.Bottom());
        add(cell.Top());
    }

    // Small groups have only one way to match, so only larger ones need an order.
    if (_group.size() >= 6)
        std::ranges::sort(_group, {}, &GridIndex::SortValue);
}

bool MatchController::IsValidRoot(const GridIndex& cell) const
{
    const ItemMatchData& item = _levelMatchData[cell];
    return !item.IsNonItem() && item.State < ItemState::Dropping && !_levelData.HasMatchBlocker(cell);
}

// Unlike IsValidRoot, this lets falling items in, so a group can include cells that aren't ready
// and make IsGroupReady hold it back. The bounds come first, since CollectGroup and FindShapes
// also ask for neighbours beyond the edge.
bool MatchController::IsValidCell(const GridIndex& cell, ItemColor color) const
{
    if (color == ItemColor::None || !_levelData.IsInsideGridBounds(cell))
        return false;
    const ItemMatchData& item = _levelMatchData[cell];
    return item.Color == color && !item.IsNonItem() && Has(item.Features, ItemFeatures::Matchable) &&
           !item.IsPopped() && (_rules.WithTargeted || !item.IsTargeted) &&
           (item.State != ItemState::Swapping || item.Index == _rules.SwappedItemIndex) &&
           !_levelData.HasMatchBlocker(cell);
}

void MatchController::FindShapes()
{
    _triples.clear();
    _squares.clear();
    // Also makes sure that the group isn't empty when front() is read.
    if (_group.size() < 3)
        return;
    const ItemColor color = ColorAt(_group.front());
    const auto isValid = [&](const GridIndex& cell) { return IsValidCell(cell, color); };
    // A line is known by its middle and a square by its top left cell, so each is found once. Five
    // in a row at x = 1 to 5 give the middles 2, 3 and 4; at 1 and 5 one end is missing.
    for (const GridIndex& cell : _group) {
        for (const Triple& triple : {
                 Triple{cell, true },
                 Triple{cell, false}
        })
            if (isValid(triple.Min()) && isValid(triple.Max()))
                _triples.push_back(triple);
        if (std::ranges::all_of(Square{cell}.GetCells(), isValid))
            _squares.push_back({cell});
    }
}

// No part of the group matches while another part is still moving. Ready triples and squares begin to wait.
bool MatchController::IsGroupReady()
{
    _matchable.clear();
    const auto lies = [](const GridIndex& cell) {
        return [&](const auto& shape) { return shape.HasGrid(cell); };
    };
    for (const GridIndex& cell : _group) {
        if (std::ranges::any_of(_triples, lies(cell)) || std::ranges::any_of(_squares, lies(cell)))
            _matchable.push_back(cell);
        else
            _levelMatchData[cell].StartedToWait = Seconds(0);
    }

    const auto isReady = [this](const GridIndex& cell) { return _levelMatchData[cell].IsValidForMatch(); };
    if (std::ranges::all_of(_matchable, isReady))
        return !_matchable.empty();
    // With three at rest and a fourth still falling to them, the three begin to wait. Once they
    // can't wait more, the first pass of FindAll matches them without the fourth.
    for (const Triple& triple : _triples)
        LetWait(triple);
    for (const Square& square : _squares)
        LetWait(square);
    return false;
}

template <class Shape> void MatchController::LetWait(const Shape& shape)
{
    const auto cells = shape.GetCells();
    const auto isReady = [this](const GridIndex& cell) { return _levelMatchData[cell].IsValidForMatch(); };
    // All or nothing: a shape with one cell still moving doesn't begin to wait.
    if (std::ranges::all_of(cells, isReady))
        for (const GridIndex& cell : cells)
            _levelMatchData[cell].SetAsWaiting();
}

void MatchController::AddMatch(const MatchInfo& match)
{
    // Marks the cells for the rest of this group's search, so that smaller shapes don't use them
    // again.
    for (const GridIndex& cell : match.MatchedGrids())
        _isTaken[cell] = true;
    _found.push_back(match);
}

void MatchController::FindDiscoballs()
{
    for (const Triple& middle : _triples) {
        // Five in a row are three lines whose middles are neighbours. For x = 1 to 5, the one
        // around 3 has its ends at 2 and 4; the lines around those cover 1 to 3 and 3 to 5, so
        // adding these two gives all five cells.
        const Triple after{middle.Max(), middle.IsHorizontal}, before{middle.Min(), middle.IsHorizontal};
        const auto isThere = [this](const Triple& triple) {
            // The two outer lines are only worked out, so they must be looked up among those that
            // really exist.
            return std::ranges::count(_triples, triple) > 0 && IsUntouched(triple);
        };
        if (!isThere(middle) || !isThere(after) || !isThere(before))
            continue;
        MatchInfo match(ItemId::Discoball, ColorAt(middle.Center));
        match.Add(after);
        match.Add(before);
        AddMatch(match);
    }
}

void MatchController::FindTNTs()
{
    for (const Triple& triple : _triples) {
        const auto crosses = [&](const Triple& other) {
            return IsUntouched(other) &&
                   Triple::GetConnectionType(triple, other) == TripleConnection::CrossIntersection;
        };
        // A line that is already used skips the search and counts as having no partner.
        const auto other = IsUntouched(triple) ? std::ranges::find_if(_triples, crosses) : _triples.end();
        if (other == _triples.end())
            continue;
        MatchInfo match(ItemId::TNT, ColorAt(triple.Center));
        match.Add(triple);
        match.Add(*other);
        AddMatch(match);
    }
}

void MatchController::FindRockets()
{
    for (const Triple& triple : _triples) {
        const auto continues = [&](const Triple& other) {
            // The search runs over the whole list, so the line itself must be left out. Four in a
            // row at x = 1 to 4 give the middles 2 and 3, which together cover all four.
            return other != triple && other.IsHorizontal == triple.IsHorizontal && IsUntouched(other) &&
                   Triple::GetConnectionType(triple, other) != TripleConnection::None;
        };
        const auto other = IsUntouched(triple) ? std::ranges::find_if(_triples, continues) : _triples.end();
        if (other == _triples.end())
            continue;
        MatchInfo match(ItemId::Rocket, ColorAt(triple.Center));
        match.Add(triple);
        match.Add(*other);
        AddMatch(match);
    }
}

void MatchController::FindHelibombs(SearchDepth depth)
{
    for (const Square& square : _squares) {
        if (!IsUntouched(square))
            continue;
        MatchInfo match(ItemId::Helibomb, ColorAt(square.TopLeft));
        match.Add(square);
        // A full search adds lines that share a cell with the square: one from (1, 1) to (2, 2)
        // with a line from (1, 1) to (3, 1) makes five cells. This must come before AddMatch,
        // which marks the shared cells as taken.
        if (depth == SearchDepth::Full)
            for (const Triple& triple : _triples)
                if (IsUntouched(triple) && std::ranges::any_of(triple.GetCells(), [&](const GridIndex& cell) {
                        return square.HasGrid(cell);
                    }))
                    match.Add(triple);
        AddMatch(match);
    }
}

void MatchController::FindPops()
{
    // What is left are single lines of three. Of two that share a cell, the first in the list
    // wins.
    for (const Triple& triple : _triples) {
        if (!IsUntouched(triple))
            continue;
        MatchInfo match(MatchInfo::Pop, ColorAt(triple.Center));
        match.Add(triple);
        AddMatch(match);
    }
}

// The root is the topmost cell; of several, the one where an item came to rest last, then the leftmost.
void MatchController::SetRoot(MatchInfo& match) const
{
    match.RootGrid = *std::ranges::min_element(match.MatchedGrids(), {}, [this](const GridIndex& cell) {
        // The smallest tuple wins, and the minus puts the latest frame first. Of (2, 5) stopped in
        // frame 10 and (3, 5) in frame 12, the second is chosen, as -12 is less than -10.
        return std::tuple(cell.Y, -_levelMatchData[cell].StoppedFrame, cell.X);
    });
}

} // namespace game
