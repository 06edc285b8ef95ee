#pragma once

#include "board/items/ItemData.h"
#include "testing/PlayedLevel.h"
#include "testing/TestProcess.h"

#include <functional>
#include <map>
#include <string>

namespace tools {

using namespace game;

// Plays levels by chance, without a window, and looks whether the board keeps to its rules.
class RandomPlay {
public:
    explicit RandomPlay(int seed);

    int LevelCount();
    // Throws what is wrong, with a picture of the board.
    void Play(int levelNo, int moves);
    void Play(const std::string& file, int moves);

private:
    void Play(int moves);
    void Start();
    void Run(int frames = 1);
    // Runs frames until the board is at rest and the possible moves are known, then calls Check().
    void Rest();
    bool HasMove() const;
    void PutSpecialItems();
    void UseBooster();
    void MakeMove();
    void SwipeAnywhere();

    void Check();
    void Check(const ItemData& itemData, std::map<int, GridIndex>& places);
    void CheckCounts(std::map<int, int> counts);
    [[noreturn]] void Fail(const std::string& what) const;

    TestProcess _process{&PlayedLevel::Fill, TestProcess::Bundles::Shipped};
    PlayedLevel* _level;
    std::string _name;
    std::function<Task<bool>()> _start;
    int _moves = 0;
    Seconds _frameTime{1.0f / 60};
};

} // namespace tools
