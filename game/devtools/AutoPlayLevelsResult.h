#pragma once

#include "engine/data/Record.h"

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace game {

using namespace engine;

// Statistics of many plays of a level.
struct AutoPlayLevelsResult {
    // A play that was neither won nor lost by spending all moves. Its seed reproduces it.
    struct Stuck {
        int Seed = column("seed");
        std::string Board = column("board");
    };

    // The most copies of an effect that have played at once. A level's file can ask for as many to be ready
    // at the start.
    struct EffectCount {
        std::string Effect = column("effect");
        int Count = column("count");
    };

    // 0 for a level from a file without a number in its name.
    int LevelNo = column("level");
    std::optional<std::string> File = column("file", std::nullopt);
    int PlayCount = column("plays");
    int WinCount = column("wins");
    // From 0 to 1.
    float WinRate = column("win_rate");
    // Only won plays count.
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
