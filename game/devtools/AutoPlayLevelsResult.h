#pragma once

#include "engine/data/Record.h"

namespace game {

using namespace engine;

// What many plays of a level have shown.
struct AutoPlayLevelsResult {
    // One that ended without a win though there were moves left. Its seed makes it happen again.
    struct Stuck {
        int Seed = column("seed");
        std::string Board = column("board");
    };

    int LevelNo = column("level");
    int PlayCount = column("plays");
    int WinCount = column("wins");
    // From 0 to 1.
    float WinRate = column("win_rate");
    // Of the plays that were won.
    float AverageMovesLeft = column("average_moves_left");
    int MedianMovesLeft = column("median_moves_left");
    std::vector<int> MovesLeft = column("moves_left");
    std::vector<Stuck> StuckPlays = column("stuck");

    void AddWin(int movesLeft);
    void AddLoss() { Add(); }
    void AddStuck(int seed, std::string board);

private:
    void Add();
};

} // namespace game
