/*
 * Hands the lines and squares that made no match of their own to matches in _found. It works in
 * three passes, from whole lines beside a match, through lines that continue it, to single cells
 * that are still free. Join adds cells to the match and marks them in _isTaken, so each step sees
 * what the steps before it took.
 */
#include "mechanics/MatchController.h"

namespace game {

void MatchController::JoinLeftovers()
{
    if (_found.empty())
        return;
    for (MatchInfo& match : _found)
        JoinAdjoining(match);
    for (MatchInfo& match : _found)
        JoinContinuing(match);
    for (const GridIndex& cell : _matchable)
        if (!_isTaken[cell])
            JoinThrough(cell);
}

template <class Shape> void MatchController::Join(MatchInfo& match, const Shape& shape)
{
    match.Add(shape);
    for (const GridIndex& cell : shape.GetCells())
        _isTaken[cell] = true;
}

// Lines whose centre lies beside a cell of the match. The match grows on the way.
void MatchController::JoinAdjoining(MatchInfo& match)
{
    // Goes by index and asks for the size each time, because Join appends cells that must be
    // visited too.
    for (std::size_t i = 0; i < match.MatchedGrids().size(); ++i)
        for (const Triple& triple : _triples)
            if (GridIndex::IsAdjacent(triple.Center, match.MatchedGrids()[i]) && IsUntouched(triple))
                Join(match, triple);
}

// Lines that go on where the match ends.
void MatchController::JoinContinuing(MatchInfo& match)
{
    for (const Triple& triple : _triples) {
        // Two steps from the centre is the cell just past the line's end: a centre at column 5
        // covers 4 to 6, so columns 3 and 7 are asked.
        const GridIndex& center = triple.Center;
        const bool isEnd = triple.IsHorizontal
                               ? match.HasGrid(center.Left(2)) || match.HasGrid(center.Right(2))
                               : match.HasGrid(center.Top(2)) || match.HasGrid(center.Bottom(2));
        if (isEnd && IsUntouched(triple))
            Join(match, triple);
    }
}

// The lines through the cell bring it into a match, or else a square does, unless they touch several matches.
void MatchController::JoinThrough(const GridIndex& cell)
{
    // Lines without an owner are put aside, since another line through the cell may still find a
    // match for them.
    _openTriples.clear();
    MatchInfo* last = nullptr;
    for (const Triple& triple : _triples) {
        if (!triple.HasGrid(cell))
            continue;
        const Owners owners = FindOwners(triple);
        if (owners.Count == 1)
            Join(*(last = owners.Last), triple);
        else if (owners.Count == 0)
            _openTriples.push_back(triple);
    }
    if (last != nullptr)
        for (const Triple& triple : _openTriples)
            if (!IsCovered(triple))
                Join(*last, triple);

    for (const Square& square : _squares) {
        // Ends the search as soon as a line or an earlier square has brought the cell in.
        if (_isTaken[cell])
            return;
        if (square.HasGrid(cell))
            if (const Owners owners = FindOwners(square); owners.Count == 1)
                Join(*owners.Last, square);
    }
}

template <class Shape> MatchController::Owners MatchController::FindOwners(const Shape& shape)
{
    Owners owners;
    // Compares only with the owner before, so A, B, A counts as three. JoinThrough only tells
    // none, one and more apart.
    for (const GridIndex& cell : shape.GetCells())
        if (MatchInfo* const owner = FindOwner(cell); owner != nullptr && owner != owners.Last) {
            ++owners.Count;
            owners.Last = owner;
        }
    return owners;
}

MatchInfo* MatchController::FindOwner(const GridIndex& cell)
{
    for (auto match = _found.rbegin(); match != _found.rend(); ++match)
        if (match->HasGrid(cell))
            return &*match;
    return nullptr;
}

} // namespace game
