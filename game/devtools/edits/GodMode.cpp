/*
 * Turns touches into debug transactions, or hands them back to the level. OnTouchBegan decides by
 * the held keys and the active modes whether a touch is taken from the level. A taken touch that
 * may still become a tap or a swipe is kept in _cell, and whichever of the two comes first clears
 * it. With only one mode active, the other gesture goes to the level's input system as ordinary
 * play.
 */
#include "devtools/edits/GodMode.h"

#include "app/util/InputHandler.h"
#include "board/data/LevelData.h"
#include "board/data/LevelPlacementData.h"
#include "board/level/LevelInputSystem.h"
#include "board/transactions/TransactionManager.h"
#include "devtools/edits/DebugPopSmallAreaTransaction.h"
#include "devtools/edits/DebugPutPhantomWallTransaction.h"
#include "devtools/edits/GodModePopTransaction.h"
#include "devtools/edits/GodModeSwapTransaction.h"
#include "engine/graphics/Camera.h"
#include "engine/input/Input.h"

#include <glm/geometric.hpp>
#include <utility>

namespace game {

namespace {

// How far a finger moves until it swipes, in cells.
constexpr float swipeDistance = 0.45f;

Vec2 GetTouchPosition()
{
    return Vec2(Camera::Main()->ToWorld(InputHandler::RawInputPosition()));
}

} // namespace

void GodMode::Tick()
{
    // A touch that vanishes without an end reaches the last branch and is forgotten, so it neither
    // taps nor swipes.
    if (InputHandler::IsInputStarted())
        OnTouchBegan(GetTouchedCell());
    else if (InputHandler::IsInputHold())
        OnTouchMoved();
    else if (InputHandler::IsInputEnded())
        OnTouchEnded();
    else
        _cell = GridIndex::Null;
}

GridIndex GodMode::GetTouchedCell() const
{
    if (InputHandler::NoInputExists() || InputHandler::IsOverUI())
        return GridIndex::Null;
    const GridIndex cell = _levelPlacementData.GetGridIndexAtPosition(GetTouchPosition());
    return _levelData.IsInsideGridBounds(cell) ? cell : GridIndex::Null;
}

void GodMode::OnTouchBegan(const GridIndex& cell)
{
    _cell = GridIndex::Null;
    if (cell.IsNull())
        return;
    // The keys come before the modes. They act on the press itself and leave _cell null, so the
    // rest of the touch does nothing.
    if (Input::IsHeld(Key('b'))) {
        _tm.AddPostGameLoopTransaction(_tm.CreateTransaction<DebugPopSmallAreaTransaction>().SetData(cell));
    } else if (Input::IsHeld(Key('p'))) {
        _tm.AddPostGameLoopTransaction(_tm.CreateTransaction<DebugPutPhantomWallTransaction>().SetData(cell));
    } else if (_isTapActive || _isSwipeActive) {
        _cell = cell;
        _touchPosition = GetTouchPosition();
    } else {
        // With no key and no mode, the level keeps the touch and plays as usual.
        return;
    }
    // The same touch must not make a move as well.
    _levelInputSystem.ForgetTouch();
}

void GodMode::OnTouchMoved()
{
    const Vec2 movement = GetTouchPosition() - _touchPosition;
    if (_cell.IsNull() || glm::length(movement) < swipeDistance)
        return;
    // Clears the cell, so that one touch swipes at most once and its end doesn't count as a tap,
    // too.
    const GridIndex from = std::exchange(_cell, GridIndex::Null);
    // Only taps are in god mode. The level has already forgotten this touch, so the swipe has to
    // be passed on to it here.
    if (!_isSwipeActive) {
        _levelInputSystem.Swipe(from, movement);
        return;
    }
    // The longer axis wins: (0.3, -0.5) goes to from.Top(-1). A tie counts as vertical.
    const bool isSideways = std::abs(movement.x) > std::abs(movement.y);
    // May lie outside the board; the swap then changes nothing.
    const GridIndex to = isSideways ? from.Right(movement.x > 0 ? 1 : -1) : from.Top(movement.y > 0 ? 1 : -1);
    _tm.AddPostGameLoopTransaction(_tm.CreateTransaction<GodModeSwapTransaction>().SetData(from, to));
}

void GodMode::OnTouchEnded()
{
    // A quick flick can cross the swipe distance only in its last frame. Checking once more keeps
    // it from counting as a tap.
    OnTouchMoved();
    const GridIndex cell = std::exchange(_cell, GridIndex::Null);
    if (cell.IsNull())
        return;
    // If only swipes are in god mode, the tap goes back to the level.
    if (_isTapActive)
        _tm.AddPostGameLoopTransaction(_tm.CreateTransaction<GodModePopTransaction>().SetData(cell));
    else
        _levelInputSystem.Tap(cell);
}

} // namespace game
