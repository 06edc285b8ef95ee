/*
 * Keeps a jigsaw's record consistent while pieces move between the bag and the board. The bag is a
 * mere count, BagCount, while the board lists the piece on each cell, and a piece fits where its
 * number equals the cell's. Tiles raise the count through AddPiecesOfTile, PlacePiece spends it,
 * and claims are judged by the pieces that fit. SetNextPuzzle and FitToJigsaws lay a new board
 * through Continue, which also decides whether the event runs or waits.
 */
#include "liveops/jigsaw/IconicTastesRules.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <limits>

namespace game {

namespace {

constexpr int NoPiece = IconicTastesLiveopsData::NoPiece;

int CountCells(const std::vector<int>& placements, auto isCounted)
{
    int count = 0;
    for (std::size_t cell = 0; cell < placements.size(); ++cell)
        count += isCounted(static_cast<int>(cell), placements[cell]) ? 1 : 0;
    return count;
}

// The last of equally near cells. One is always empty.
int FindNearestEmptyCell(const std::vector<int>& placements, int width, int wanted)
{
    // With width 3 and cell 0 wanted, empty cells 1 and 3 are both one step away. Equal distances
    // pass the check below, so 3 replaces 1.
    int nearest = 0, least = std::numeric_limits<int>::max();
    for (int cell = 0; cell < static_cast<int>(placements.size()); ++cell) {
        const int distance =
            std::abs(cell % width - wanted % width) + std::abs(cell / width - wanted / width);
        if (placements[static_cast<std::size_t>(cell)] != NoPiece || distance > least)
            continue;
        nearest = cell;
        least = distance;
    }
    return nearest;
}

// False if there is no puzzle with the record's PuzzleIndex.
bool LayBoard(IconicTastesLiveopsData& data, const IconicTastesReadonlyData& jigsaws)
{
    // The record stays untouched if the puzzle is missing, so a board that was solved last remains
    // readable.
    const IconicTastesPuzzleData* const puzzle = jigsaws.Find(data.PuzzleIndex);
    if (puzzle == nullptr)
        return false;
    data.ClaimedSteps.clear();
    data.Placements.assign(puzzle->PieceCount(), NoPiece);
    return true;
}

void Continue(IconicTastesLiveopsData& data, const IconicTastesReadonlyData& jigsaws)
{
    const bool hasPuzzle = LayBoard(data, jigsaws);
    data.State = hasPuzzle && data.BagCount > 0 ? LiveopsState::Started : LiveopsState::Inactive;
}

// The puzzle's steps may have changed since they were claimed. Drops the claims of missing steps, and that of
// the last step if pieces are missing or no step is left to claim: only a claim ends the jigsaw.
bool FitClaims(IconicTastesLiveopsData& data, const IconicTastesPuzzleData& puzzle)
{
    const int last = static_cast<int>(puzzle.Steps.size()) - 1;
    // With steps {6} and claims {0, 1}, last is 0. Claim 1 goes here, and claim 0 goes below,
    // whether the board is unfinished or the claims now equal the steps in number.
    std::size_t dropped = std::erase_if(data.ClaimedSteps, [last](int step) { return step > last; });
    if (!AreAllPiecesInCorrectPlaces(data.Placements) || data.ClaimedSteps.size() == puzzle.Steps.size())
        dropped += std::erase(data.ClaimedSteps, last);
    return dropped > 0;
}

} // namespace

Vec2 IconicTastesGrid::CenterOf(int cell) const
{
    // Cell 4 of a 3 by 2 grid with side 100 has column 1 and row 1: (1.5, 1.5) * 100 - (150, 100)
    // gives (0, 50).
    return (Vec2(cell % Width, cell / Width) + 0.5f) * Side - Size() / 2.0f;
}

int IconicTastesGrid::FindCellAt(Vec2 place) const
{
    // Undoes CenterOf's shift to the middle. Clamping before the cast keeps far places on the
    // border cells and the floats within the range of int.
    const Vec2 cells = (place + Size() / 2.0f) / Side;
    const int column = static_cast<int>(std::clamp(std::floor(cells.x), 0.0f, static_cast<float>(Width - 1)));
    const int row = static_cast<int>(std::clamp(std::floor(cells.y), 0.0f, static_cast<float>(Height - 1)));
    return row * Width + column;
}

std::vector<int> FindPiecesInBag(const std::vector<int>& placements)
{
    std::vector<int> pieces;
    // Lists the missing pieces in rising order, whether or not BagCount is high enough to lay them
    // all.
    for (int piece = 0; piece < static_cast<int>(placements.size()); ++piece)
        if (std::ranges::find(placements, piece) == placements.end())
            pieces.push_back(piece);
    return pieces;
}

int GetCorrectlyPlacedPieceCount(const std::vector<int>& placements)
{
    return CountCells(placements, [](int cell, int piece) { return piece == cell; });
}

bool AreAllPiecesInCorrectPlaces(const std::vector<int>& placements)
{
    return GetCorrectlyPlacedPieceCount(placements) == static_cast<int>(placements.size());
}

bool IsAnyPieceInWrongPlace(const std::vector<int>& placements)
{
    return CountCells(placements, [](int cell, int piece) { return piece != cell && piece != NoPiece; }) > 0;
}

bool PlacePiece(IconicTastesLiveopsData& data, int width, int piece, int cell)
{
    std::vector<int>& board = data.Placements;
    const auto at = [&board](int index) -> int& { return board[static_cast<std::size_t>(index)]; };
    // The piece must be a valid number and the cell must be on the board, as neither is checked
    // here.
    const int occupant = at(cell);
    if (occupant == piece)
        return false;
    const auto origin = std::ranges::find(board, piece);
    const bool isFromBag = origin == board.end();
    if (isFromBag)
        --data.BagCount;

    // The old cell is emptied before the search, so the piece may return to it if that is the
    // nearest one.
    if (occupant == cell) {
        if (!isFromBag)
            *origin = NoPiece;
        at(FindNearestEmptyCell(board, width, cell)) = piece;
        return true;
    }
    // From cell to cell the two pieces change places. Out of the bag there is no cell to swap
    // with, so the occupant moves aside while it still blocks its own cell for the search.
    if (!isFromBag)
        *origin = occupant;
    else if (occupant != NoPiece)
        at(FindNearestEmptyCell(board, width, cell)) = occupant;
    at(cell) = piece;
    return true;
}

int GetEarnedButUnclaimedRewardCount(const IconicTastesLiveopsData& data,
                                     const IconicTastesPuzzleData& puzzle)
{
    int count = 0;
    for (std::size_t step = 0; step < puzzle.Steps.size(); ++step)
        count += CanClaim(data, puzzle, static_cast<int>(step)) ? 1 : 0;
    return count;
}

bool CanClaim(const IconicTastesLiveopsData& data, const IconicTastesPuzzleData& puzzle, int step)
{
    // A negative step becomes a huge unsigned number and fails this first check, before it can
    // index the steps.
    return static_cast<std::size_t>(step) < puzzle.Steps.size() &&
           puzzle.Steps[static_cast<std::size_t>(step)].Count <=
               GetCorrectlyPlacedPieceCount(data.Placements) &&
           std::ranges::find(data.ClaimedSteps, step) == data.ClaimedSteps.end();
}

void AddPiecesOfTile(IconicTastesLiveopsData& data, const IconicTastesReadonlyData& jigsaws)
{
    // The index also grows past the end of the list. If the list gets longer later, the next tile
    // takes the entry of its own position.
    const auto tile = static_cast<std::size_t>(data.NextTilePieceCountIndex++);
    if (tile < jigsaws.TilePieceCounts.size())
        data.BagCount += jigsaws.TilePieceCounts[tile];
    if (data.State == LiveopsState::Inactive && LayBoard(data, jigsaws))
        data.State = LiveopsState::Started;
}

void SetNextPuzzle(IconicTastesLiveopsData& data, const IconicTastesReadonlyData& jigsaws)
{
    // Counts on even after the last puzzle, so that one added later is found at this index.
    ++data.PuzzleIndex;
    Continue(data, jigsaws);
}

bool FitToJigsaws(IconicTastesLiveopsData& data, const IconicTastesReadonlyData& jigsaws)
{
    if (data.BagCount < 0 || data.BagCount > IconicTastesLiveopsData::MostPieces)
        return false;
    if (data.State == LiveopsState::Started) {
        const IconicTastesPuzzleData* const puzzle = jigsaws.Find(data.PuzzleIndex);
        if (puzzle != nullptr && puzzle->PieceCount() == data.Placements.size())
            return FitClaims(data, *puzzle);
        // Pieces are counted before Continue clears the board. Four in the bag and three laid,
        // rightly or wrongly, make seven.
        data.BagCount += CountCells(data.Placements, [](int, int piece) { return piece != NoPiece; });
    } else if (data.State != LiveopsState::Inactive || data.BagCount == 0 ||
               jigsaws.Find(data.PuzzleIndex) == nullptr) {
        return false;
    }
    Continue(data, jigsaws);
    return true;
}

} // namespace game
