#pragma once

#include "board/items/ItemData.h"
#include "engine/Container.h"
#include "testing/DrawnLevel.h"

#include <memory>
#include <string>

namespace game {

// A running level without a picture, drawn as text:
//     TestBoard board({.Board = "RRY\n"
//                               "YYR\n"});
//     board.Swap({2, 0}, {2, 1});
//     board.Settle();
//     EXPECT_EQ(board.Draw(), ...);
// Everything that a level's container has can be asked for: board.Get<MatchController>().
class TestBoard {
public:
    explicit TestBoard(const DrawnLevel& level);
    ~TestBoard();

    template <class T> T& Get() { return _level->Get<T>(); }
    SignalBus& Bus() { return _level->Signals(); }

    // One frame at 60 a second, or so many.
    void Run(int frames = 1);
    // Until the board is at rest and its moves are known. Fails after a minute.
    void Settle();

    // Changes places of two items, as a swipe does that nobody animates.
    void Swap(const GridIndex& a, const GridIndex& b);
    void Remove(const GridIndex& cell);

    // The items of the main layer, or of another one, as DrawnLevel writes them.
    std::string Draw(int layer = GridIndex::MainLayer);
    const ItemData& At(const GridIndex& cell);

private:
    struct Scene;

    std::unique_ptr<Scene> _scene;
    LevelParseData _data;
    Container* _level = nullptr;
};

} // namespace game
