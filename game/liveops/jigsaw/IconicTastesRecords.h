#pragma once

#include "liveops/BaseLiveopsController.h"

namespace game {

// A jigsaw. Its cells count from the lower left corner, row by row, and each piece has the number of the cell
// in which it belongs.
struct IconicTastesPuzzleData {
    std::string Name = column("name");
    int Width = column("w");
    int Height = column("h");
    // Rewards for numbers of pieces that lie in the right cells. The last step takes all pieces.
    std::vector<LiveopsStep> Steps = column("rewards");

    std::size_t PieceCount() const
    {
        return static_cast<std::size_t>(Width) * static_cast<std::size_t>(Height);
    }
    // The sheet with its pieces, and the bundle that has it.
    std::string ImageName() const { return "iconic_tastes_" + Name; }
    // The picture of the empty board.
    std::string BoardName() const;
};

// All jigsaws, as the file "iconic_tastes_data.jigsaws.json" describes them.
struct IconicTastesReadonlyData {
    // Pieces per tile of the event, in building order. Later tiles bring none.
    std::vector<int> TilePieceCounts = column("tile_piece_counts");
    // In the order in which players get them.
    std::vector<IconicTastesPuzzleData> Puzzles = column("puzzles");

    // Null if there is no puzzle with this index. A later version of the game may have it.
    const IconicTastesPuzzleData* Find(int index) const;
};

// Throws where nobody could solve them.
void from_json(const Json& json, IconicTastesReadonlyData& jigsaws);

// The event's only record. Saves and the server know its fields by these names.
struct IconicTastesLiveopsData {
    static constexpr int NoPiece = -1;
    // More than anybody can have in the bag.
    static constexpr int MostPieces = 1'000'000;

    std::string Key = key("key", "iconic_tastes");
    int SyncCount = column("sync_count", 1);
    // Inactive while there is nothing to be placed, or Started.
    LiveopsState State = column("state");
    // Index of the current puzzle. Equals the number of puzzles when all are solved.
    int PuzzleIndex = column("puzzle_index");
    // How many tiles of the event were built.
    int NextTilePieceCountIndex = column("next_piece_count_index");
    int BagCount = column("bag_count");
    // Claimed steps of the current puzzle, in the order in which they were claimed.
    std::vector<int> ClaimedSteps = column("claimed_steps");
    // The piece in each cell, or NoPiece.
    std::vector<int> Placements = column("placements");
};

// Says what is wrong with the record; empty if nothing is. The board is only checked while the event runs.
std::string FindFault(const IconicTastesLiveopsData& data, const IconicTastesReadonlyData& jigsaws);

} // namespace game
