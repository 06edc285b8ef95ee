#pragma once

#include "engine/Types.h"
#include "liveops/jigsaw/IconicTastesRecords.h"

namespace game {

// The rules of the jigsaws, without anything to be seen.

// Positions of a board's cells, relative to its middle.
struct IconicTastesGrid {
    int Width = 1;
    int Height = 1;
    // Side of a square cell.
    float Side = 1;

    Vec2 Size() const { return Vec2(Width, Height) * Side; }
    Vec2 CenterOf(int cell) const;
    // The nearest one, also for places beside the board. Between two it is the one further up or to the
    // right.
    int FindCellAt(Vec2 place) const;
};

// Pieces that lie on no cell of the board.
std::vector<int> FindPiecesInBag(const std::vector<int>& placements);
int GetCorrectlyPlacedPieceCount(const std::vector<int>& placements);
bool AreAllPiecesInCorrectPlaces(const std::vector<int>& placements);
bool IsAnyPieceInWrongPlace(const std::vector<int>& placements);

// Moves a piece into this cell, from another cell or out of the bag, which must not be empty then. A piece
// that lies there makes room, unless it is in its right place: then the new one goes to the nearest empty
// cell. False if nothing changes.
bool PlacePiece(IconicTastesLiveopsData& data, int width, int piece, int cell);

int GetEarnedButUnclaimedRewardCount(const IconicTastesLiveopsData& data,
                                     const IconicTastesPuzzleData& puzzle);
bool CanClaim(const IconicTastesLiveopsData& data, const IconicTastesPuzzleData& puzzle, int step);

// Call this when another tile of the event was built.
void AddPiecesOfTile(IconicTastesLiveopsData& data, const IconicTastesReadonlyData& jigsaws);
// Replaces the solved jigsaw by the next one, to which the pieces left in the bag belong. If the bag is empty
// or no jigsaw is left, the event waits for the next tile.
void SetNextPuzzle(IconicTastesLiveopsData& data, const IconicTastesReadonlyData& jigsaws);
// The jigsaws may have changed since the record was written: there are more of them, or the current one has
// other pieces or steps. Then its board is laid anew, with its pieces back in the bag, or steps that nobody
// could have claimed yet are open again. False where all fits, or where no version could have written the
// record.
bool FitToJigsaws(IconicTastesLiveopsData& data, const IconicTastesReadonlyData& jigsaws);

} // namespace game
