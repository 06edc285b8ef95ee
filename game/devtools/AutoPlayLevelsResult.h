#pragma once

#include "engine/data/Record.h"

#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace game {

using namespace engine;

// What many plays of a level have shown.
struct AutoPlayLevelsResult {
    // One that ended without a win though there were moves left. Its seed makes it happen again.
    struct Stuck {
        int Seed = column("seed");
        std::string Board = column("board");
    };

    // How many copies of an effect have played at once. A level's file may ask for so many.
    struct EffectCount {
        std::string Effect = column("effect");
        int Count = column("count");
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
    std::vector<EffectCount> Effects = column("effects");

    void AddWin(int movesLeft);
    void AddLoss() { Add(); }
    void AddStuck(int seed, std::string board);
    void AddEffects(const std::map<std::string_view, int>& mostAtOnce);

private:
    void Add();
};

} // namespace game
