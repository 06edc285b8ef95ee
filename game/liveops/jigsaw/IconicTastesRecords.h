#pragma once

#include "liveops/BaseLiveopsController.h"

namespace game {

// A jigsaw. Its cells count from the lower left corner, row by row, and each piece has the number of the cell
// in which it belongs.
struct IconicTastesPuzzleData {
    std::string Name = column("name");
    int Width = column("w");
    int Height = column("h");
    // So many pieces in their cells pay these rewards. The last step takes all of them.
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
    // What each further tile of the event brings. Those behind the last bring nothing.
    std::vector<int> TilePieceCounts = column("tile_piece_counts");
    // In the order in which players get them.
    std::vector<IconicTastesPuzzleData> Puzzles = column("puzzles");

    // Null where there is none, or not yet.
    const IconicTastesPuzzleData* Find(int index) const;
};

// Throws where nobody could solve them.
void from_json(const Json& json, IconicTastesReadonlyData& jigsaws);

// The player's only one. Saves and the server know it by these names.
struct IconicTastesLiveopsData {
    static constexpr int NoPiece = -1;

    std::string Key = key("key", "iconic_tastes");
    int SyncCount = column("sync_count", 1);
    // Inactive while there is nothing to be placed, or Started.
    LiveopsState State = column("state");
    // Behind the last one where all are solved.
    int PuzzleIndex = column("puzzle_index");
    // How many tiles of the event were built.
    int NextTilePieceCountIndex = column("next_piece_count_index");
    int BagCount = column("bag_count");
    // Of the current puzzle, as the two below it. In the order in which they were claimed.
    std::vector<int> ClaimedSteps = column("claimed_steps");
    // For each cell the piece that lies there.
    std::vector<int> Placements = column("placements");
};

// What can't be right in it, or nothing. While it waits, its board doesn't matter.
std::string FindFault(const IconicTastesLiveopsData& data, const IconicTastesReadonlyData& jigsaws);

} // namespace game
