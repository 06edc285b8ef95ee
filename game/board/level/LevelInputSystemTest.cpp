/*
 * Plays moves on small drawn boards and checks the final drawing, the moves spent and the states
 * of cells. Some tests call Swipe and Tap directly, which shows the rules of a move alone; Finger
 * sends presses through the input queue and so covers the way from touch to move as well. A
 * drawing has one line for each row, and cells are given as {column, row} from the top left.
 * Swipes and taps only queue their transactions, so a board has to run before their effect is
 * seen.
 */
#include "board/level/LevelInputSystem.h"

#include "board/data/LevelPlacementData.h"
#include "board/data/LevelStatusData.h"
#include "board/level/LastPlayedLevelData.h"
#include "board/level/Level.h"
#include "board/transactions/LevelHardLockData.h"
#include "board/transactions/LevelPhantomWallData.h"
#include "board/transactions/TransactionManager.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Screen.h"
#include "engine/input/InputQueue.h"
#include "engine/scene/Object.h"
#include "engine/scene/Transform.h"
#include "testing/TestBoard.h"

#include <gtest/gtest.h>

namespace game {
namespace {

constexpr Vec2 Right{1, 0};
// Down is negative in the world, though the row number grows.
constexpr Vec2 Down{0, -1};

TEST(LevelInputSystem, WhatSwipesDo)
{
    // In the first case the swap gives NRRR, the three R pop and N fills their places: NNNN. In
    // "both match" the swap makes RRRR above YYYY, and each row of four leaves an r in the column
    // of the swipe. In the case of the empty cell, the R completes RRR in the lower row, and the
    // boxes beside the match go too.
    const struct {
        const char* name;
        const char* board;
        const char* cover;
        GridIndex from;
        Vec2 direction;
        const char* after;
        int movesSpent;
    } cases[] = {
        {"a match",                                "RNRR\n", "....\n", {0, 0}, Right, "NNNN\n", 1},
        {"nothing comes of it",                    "RNRY\n", "....\n", {0, 0}, Right, "RNRY\n", 0},
        {"both match",
         "RYRR\n"
         "YRYY\n",                                           "....\n"
         "....\n",                                   {1, 0},
         Down,                                                                        "NrNN\n"
         "NrNN\n",                                                                1},
        {"into an empty cell",
         "XRX\n"
         "R.R\n",                                            "...\n"
         "...\n",                                     {1, 0},
         Down,                                                                        "NNN\n"
         "NNN\n",                                                                 1},
        {"a special item pops, whatever it meets", "rNYN\n", "....\n", {0, 0}, Right, "NNYN\n", 1},
        {"or if it is met",                        "NrYN\n", "....\n", {0, 0}, Right, "NNYN\n", 1},
        {"a box doesn't move",                     "RXRR\n", "....\n", {0, 0}, Right, "RXRR\n", 0},
        {"nor what is covered",                    "RNRR\n", "U...\n", {0, 0}, Right, "RNRR\n", 0},
        {"off the board",                          "RNRR\n", "....\n", {3, 0}, Right, "RNRR\n", 0},
    };
    for (const auto& [name, drawing, cover, from, direction, after, movesSpent] : cases) {
        SCOPED_TRACE(name);
        TestBoard board({.Board = drawing, .Covers = {cover}});
        board.Run();
        board.Get<LevelInputSystem>().Swipe(from, direction);
        board.Run();
        board.Settle();
        EXPECT_EQ(board.Draw(), after);
        EXPECT_EQ(board.Get<LevelStatusData>().SpentMoveCount(), movesSpent);
        // No lock or wall blocks the next move.
        EXPECT_FALSE(board.Get<LevelInputSystem>().IsLocked());
        EXPECT_FALSE(board.Get<LevelPhantomWallData>().IsThereAnyPhantomWalls());
        EXPECT_FALSE(board.Get<LevelHardLockData>().IsLocked(from));
        EXPECT_TRUE(board.Get<LevelStatusData>().HasMoveExcludingUnresolved());
    }
}

TEST(LevelInputSystem, TapsPopSpecialItems)
{
    TestBoard board({.Board = "rYN\n", .Moves = 1});
    LevelInputSystem& input = board.Get<LevelInputSystem>();
    // Y can't be tapped, so this costs nothing.
    input.Tap({1, 0});
    EXPECT_EQ(board.Get<LevelStatusData>().MoveCount(), 1);
    // The move is spent inside Tap itself, so the count falls before the board runs again.
    input.Tap({0, 0});
    EXPECT_EQ(board.Get<LevelStatusData>().MoveCount(), 0);
    EXPECT_EQ(board.Get<LastPlayedLevelData>().UsedMoves, 1);
    board.Run();
    board.Settle();
    EXPECT_EQ(board.Draw(), "NYN\n");
}

// Plays with a finger on a screen of 100 pixels to a cell.
class Finger {
public:
    explicit Finger(TestBoard& board) : _board(board)
    {
        Screen::Resize(1000, 1000);
        // At 100 pixels to a cell, 1000 pixels show ten cells, twice the size set here.
        camera.SetSize(5);
    }

    Vec2 ToScreen(const GridIndex& cell)
    {
        return Camera::Main()->ToScreen(Vec3(_board.Get<LevelPlacementData>().GetGridIndexPosition(cell), 0));
    }
    void Press(const GridIndex& cell)
    {
        InputQueue::Press(1, ToScreen(cell));
        _board.Run();
    }
    void Move(const GridIndex& cell, Vec2 by)
    {
        // The offset is in pixels and counts from the middle of the cell, not from where the
        // finger was last.
        InputQueue::Move(1, ToScreen(cell) + by);
        _board.Run();
    }
    void Release()
    {
        InputQueue::Release(1);
        _board.Run();
    }

private:
    // Has to stay above camera: members are initialized in the order of their declaration, and the
    // camera's initializer uses _board.
    TestBoard& _board;

public:
    Camera& camera = Object::Make<Camera>(_board.Get<Container>(), "camera");
};

TEST(LevelInputSystem, WhatFingersDo)
{
    TestBoard board({.Board = "RNRR\n"
                              "NrNN\n"});
    Finger finger(board);
    const auto moves = [&] { return board.Get<LevelStatusData>().SpentMoveCount(); };
    board.Run();

    // Too short for a swipe, and coloured pieces can't be tapped.
    finger.Press({0, 0});
    // 30 pixels are 0.3 cells, or 0.09 squared, which is below the 0.2 that a swipe has to exceed.
    finger.Move({0, 0}, {30, 0});
    finger.Release();
    EXPECT_EQ(board.At({0, 0}).State, ItemState::Idle);

    // A lock lets go of a finger that is already down.
    finger.Press({0, 0});
    board.Get<LevelInputSystem>().LockInput(7);
    board.Get<LevelInputSystem>().UnlockInput(7);
    // These 60 pixels would be enough for a swipe if the touch were still remembered.
    finger.Move({0, 0}, {60, 0});
    EXPECT_EQ(board.At({0, 0}).State, ItemState::Idle);
    finger.Release();

    // A finger that rests doesn't swipe, though the board shakes under it.
    finger.Press({0, 0});
    // A shift of 0.7 cells would pass for a swipe if the start were kept only as a board position.
    // OnTouchMoved converts both pixel positions with the same camera, so the movement stays zero.
    finger.camera.transform().SetPosition({0.7f, 0, 0});
    board.Run();
    EXPECT_EQ(board.At({0, 0}).State, ItemState::Idle);
    finger.camera.transform().SetPosition({});
    // A finger that was lifted while the game was deactivated is forgotten when the next one comes.
    board.Get<Level>().DeactivateGame();
    finger.Release();
    board.Get<Level>().ActivateGame();
    InputQueue::Press(1, {900, 900});
    board.Run();
    EXPECT_EQ(board.At({0, 0}).State, ItemState::Idle);
    InputQueue::Release(1);
    board.Run();

    // A swipe starts once it is long enough.
    finger.Press({0, 0});
    // (0.6, 0.2) in cells gives 0.36 + 0.04 = 0.4, enough for a swipe, and the longer part makes
    // it horizontal.
    finger.Move({0, 0}, {60, 20});
    // The swap has begun though the finger is still down.
    EXPECT_EQ(board.At({0, 0}).State, ItemState::Swapping);
    finger.Release();
    board.Settle();
    EXPECT_EQ(moves(), 1);

    // The r of the lower row: a press and a release with no movement between them are a tap.
    finger.Press({1, 1});
    finger.Release();
    board.Settle();
    EXPECT_EQ(moves(), 2);
    EXPECT_EQ(board.Draw(), "NNNN\n"
                            "NNNN\n");
}

TEST(LevelInputSystem, NobodyPlaysWhileItIsLocked)
{
    TestBoard board({.Board = "RNRRr\n"});
    board.Run();
    auto& input = board.Get<LevelInputSystem>();
    // Both moves would work on an open board. As they are called directly, this tests the lock
    // checks in Swipe and Tap, not the one in OnLoop.
    input.LockInput(7);
    input.Swipe({0, 0}, Right);
    input.Tap({4, 0});
    board.Run();
    EXPECT_EQ(board.Draw(), "RNRRr\n");
    EXPECT_EQ(board.At({0, 0}).State, ItemState::Idle);
}

TEST(LevelInputSystem, TheLastMoveIsTakenOnce)
{
    // No swap begins while another may spend the last move.
    TestBoard board({.Board = "RNRR\n"
                              "YNYY\n",
                     .Moves = 1});
    board.Run();
    board.Get<LevelInputSystem>().Swipe({0, 0}, Right);
    board.Run();
    // This swap would match as well, as NYYY, but the first one is still under way and needs the
    // only move. The lower row must therefore stay as it is.
    board.Get<LevelInputSystem>().Swipe({0, 1}, Right);
    board.Run();
    board.Settle();
    EXPECT_EQ(board.Draw(), "NNNN\n"
                            "YNYY\n");
    EXPECT_EQ(board.Get<LevelStatusData>().SpentMoveCount(), 1);
}

} // namespace
} // namespace game
