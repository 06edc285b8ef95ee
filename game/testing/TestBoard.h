#pragma once

#include "board/items/ItemData.h"
#include "board/transactions/PopSource.h"
#include "engine/container/Container.h"
#include "testing/DrawnLevel.h"

#include <memory>
#include <string>

namespace game {

// A running level without a picture, drawn as text:
//     TestBoard board({.Board = "RRY\n"
//                               "YYR\n"});
//     board.Get<LevelInputSystem>().Swipe({2, 0}, {0, -1});
//     board.Run();
//     board.Settle();
//     EXPECT_EQ(board.Draw(), ...);
// Everything that a level's container has can be asked for: board.Get<MatchController>().
class TestBoard {
public:
    // Plain special items pop alone. The real ones do what they do in the game, though without a look: their
    // clips take 0.2 s.
    enum class SpecialItems { Plain, Real };
    explicit TestBoard(const DrawnLevel& level, SpecialItems specialItems = SpecialItems::Plain);
    // With the items and effects of the game's own content, as the player gets them.
    enum class Content { Shipped };
    TestBoard(const DrawnLevel& level, Content);
    ~TestBoard();

    template <class T> T& Get() { return _level->Get<T>(); }
    const LevelParseData& Data() const { return _data; }
    SignalBus& Bus() { return _level->Signals(); }

    void Run(int frames = 1);
    Seconds FrameTime{1.0f / 60};
    // Runs frames until the board is at rest.
    void Settle();
    // Runs frames until the player's moves are known. A board that has none is shuffled.
    void FindMoves();

    void Remove(const GridIndex& cell);
    // For pops that the test causes itself.
    PopSource Cause();

    // The items of the main layer, or of another one, as DrawnLevel writes them.
    std::string Draw(int layer = GridIndex::MainLayer);
    const ItemData& At(const GridIndex& cell);

private:
    struct Scene;

    explicit TestBoard(const DrawnLevel& level, std::unique_ptr<Scene> scene);
    template <class Condition> void RunUntil(Condition condition);

    std::unique_ptr<Scene> _scene;
    LevelParseData _data;
    Container* _level = nullptr;
    Transaction* _cause = nullptr;
};

} // namespace game
