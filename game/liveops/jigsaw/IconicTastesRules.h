#pragma once

#include "engine/Types.h"
#include "liveops/jigsaw/IconicTastesRecords.h"

namespace game {

// The rules of the jigsaws, without anything to be seen.

// Where the cells of a board lie, around its middle.
struct IconicTastesGrid {
    int Width = 1;
    int Height = 1;
    // Of a cell, which is square.
    float Side = 1;

    Vec2 Size() const { return Vec2(Width, Height) * Side; }
    Vec2 CenterOf(int cell) const;
    // The nearest one, also for places beside the board. Between two it is the one further up or to the
    // right.
    int FindCellAt(Vec2 place) const;
};

// Those that lie on no cell.
std::vector<int> FindPiecesInBag(const std::vector<int>& placements);
int GetCorrectlyPlacedPieceCount(const std::vector<int>& placements);
bool AreAllPiecesInCorrectPlaces(const std::vector<int>& placements);
bool IsAnyPieceInWrongPlace(const std::vector<int>& placements);

// The player lets go of a piece over a cell. It comes from another cell or out of the bag, which isn't empty
// then. What lies there already makes room, unless it is where it belongs: then the piece goes to the nearest
// empty cell. False where nothing changes.
bool PlacePiece(IconicTastesLiveopsData& data, int width, int piece, int cell);

// How many rewards wait for the player.
int GetEarnedButUnclaimedRewardCount(const IconicTastesLiveopsData& data,
                                     const IconicTastesPuzzleData& puzzle);
bool CanClaim(const IconicTastesLiveopsData& data, const IconicTastesPuzzleData& puzzle, int step);

// Another tile of the event was built.
void AddPiecesOfTile(IconicTastesLiveopsData& data, const IconicTastesReadonlyData& jigsaws);
// The next jigsaw takes the place of the solved one. What is left in the bag belongs to it; without that, or
// behind the last jigsaw, the event waits for the next tile.
void SetNextPuzzle(IconicTastesLiveopsData& data, const IconicTastesReadonlyData& jigsaws);
// The jigsaws may have changed since the record was written: there are more of them, or the current one has
// other pieces. Then its board is laid anew, and its pieces go back into the bag. False where all fits.
bool FitToJigsaws(IconicTastesLiveopsData& data, const IconicTastesReadonlyData& jigsaws);

} // namespace game
