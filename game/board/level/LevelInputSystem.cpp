/*
 * Turns a press, drag and release into a swipe or a tap on one cell. OnTouchBegan stores where the
 * touch started, OnTouchMoved makes a swipe of it once it is long enough, and OnTouchEnded makes a
 * tap of what is left. Swipe and Tap check the lock, the level's state and the tutorial
 * themselves, since they can be called without a touch. An accepted move changes the State of its
 * cells at once but only queues its transaction, which runs after the game loop.
 */
#include "board/level/LevelInputSystem.h"

#include "app/util/InputHandler.h"
#include "board/data/ItemId.h"
#include "board/data/LevelData.h"
#include "board/data/LevelPlacementData.h"
#include "board/items/Item.h"
#include "board/items/MatchItemVisualRoot.h"
#include "board/level/LastPlayedLevelData.h"
#include "board/level/Level.h"
#include "board/level/MeritocracyData.h"
#include "board/transactions/InteractTransaction.h"
#include "board/transactions/InvalidMoveTransaction.h"
#include "board/transactions/ItemSwapTransaction.h"
#include "board/transactions/LevelHardLockData.h"
#include "board/transactions/TransactionManager.h"
#include "boosters/GameplayTutorialManager.h"
#include "engine/Log.h"
#include "engine/graphics/Camera.h"
#include "mechanics/HintSystem.h"
#include "specials/combo/ComboSwipeTransaction.h"

#include <algorithm>
#include <glm/geometric.hpp>

namespace game {

namespace {

constexpr std::string_view LevelInputSystemTag = "LevelInputSystem";

// The distance in cells from which a finger's movement is a swipe, squared.
constexpr float swipeDistanceSqr = 0.2f;

bool IsSwipe(Vec2 movement)
{
    // Comparing squares avoids the root. A movement of 0.3 cells gives 0.09 and is no swipe, one
    // of 0.6 gives 0.36 and is. The limit lies near 0.45 cells.
    return glm::dot(movement, movement) > swipeDistanceSqr;
}

Vec2 MainDirection(Vec2 direction)
{
    // (0.6, 0.2) becomes (1, 0). If both parts are equally long, the vertical one wins, and a zero
    // vector stays zero.
    return std::abs(direction.x) > std::abs(direction.y) ? Vec2(glm::sign(direction.x), 0)
                                                         : Vec2(0, glm::sign(direction.y));
}

void LogDeniedSwipe(const GridIndex& from, const GridIndex& to, std::string_view reason)
{
    Log::D(LevelInputSystemTag, "Swipe input ({}, {}) -> ({}, {}) denied, {}.", from.X, from.Y, to.X, to.Y,
           reason);
}

Vec2 ToBoard(Vec2 pixels)
{
    return Vec2(Camera::Main()->ToWorld(pixels));
}

} // namespace

void LevelInputSystem::OnLoop()
{
    if (!_isActive || IsLocked())
        return;
    // A release goes unseen while the system is inactive or locked, so a touch left over from then
    // is dropped here or at the next press.
    if (InputHandler::NoInputExists())
        ForgetTouch();
    else if (InputHandler::IsInputStarted())
        OnTouchBegan();
    else if (InputHandler::IsInputEnded())
        OnTouchEnded();
    else if (InputHandler::IsInputHold())
        OnTouchMoved();
}

void LevelInputSystem::LockInput(int transactionId)
{
    // Unlocking doesn't bring the touch back: a finger that was down when the lock came has to be
    // lifted and pressed again.
    ForgetTouch();
    // An id is listed once, however often it locks, so a single UnlockInput frees it.
    if (std::ranges::count(_locks, transactionId) == 0)
        _locks.push_back(transactionId);
}

void LevelInputSystem::UnlockInput(int transactionId)
{
    std::erase(_locks, transactionId);
}

void LevelInputSystem::OnTouchBegan()
{
    ForgetTouch();
    if (InputHandler::IsOverUI())
        return;
    // The pixels serve to measure the movement later. The board position keeps the cell that was
    // under the finger at the press, even if the camera moves afterwards.
    _touchPixels = InputHandler::RawInputPosition();
    _touchPosition = ToBoard(_touchPixels);
    const GridIndex cell = _levelPlacementData.GetGridIndexAtPosition(_touchPosition);
    if (!_levelData.IsInsideGridBounds(cell))
        return;
    if (_tutorialManager == nullptr || !_tutorialManager->IsPlayingTutorial())
        ShowGlow(cell);
    // A refused touch may still glow. OnTouchMoved ignores it from here on, and OnTouchEnded ends
    // the glow through ForgetTouch.
    _isTouched = !TryRefuseTouch(cell);
}

void LevelInputSystem::OnTouchMoved()
{
    // The camera may have moved since the press, so that the same pixels lie elsewhere on the board.
    const Vec2 movement = ToBoard(InputHandler::RawInputPosition()) - ToBoard(_touchPixels);
    if (!_isTouched || !IsSwipe(movement))
        return;
    // Forgotten before the swipe, so that one touch makes at most one move and its release isn't
    // taken for a tap. _touchPosition keeps its value and is still good for the next line.
    ForgetTouch();
    Swipe(_levelPlacementData.GetGridIndexAtPosition(_touchPosition), movement);
}

void LevelInputSystem::OnTouchEnded()
{
    // The finger may have moved since the last loop, so the release is first tried as a swipe. If
    // it becomes one, _isTouched is false afterwards and no tap follows.
    OnTouchMoved();
    const bool isTap = _isTouched;
    ForgetTouch();
    if (isTap)
        Tap(_levelPlacementData.GetGridIndexAtPosition(_touchPosition));
}

void LevelInputSystem::ForgetTouch()
{
    _isTouched = false;
    if (_glowing != nullptr)
        std::exchange(_glowing, nullptr)->ReleaseClickGlow();
}

void LevelInputSystem::ShowGlow(const GridIndex& cell)
{
    const GridIndex first = _levelData.GetFirstAvailableGridIndexToPop(cell);
    if (first.IsNull())
        return;
    // Items with another kind of visual root give null here and simply don't glow.
    _glowing = dynamic_cast<MatchItemVisualRoot*>(&_levelData[first].item->visualRoot());
    if (_glowing != nullptr)
        _glowing->PlayClickGlow();
}

bool LevelInputSystem::IsAllowed(const GridIndex& cell, Vec2 direction) const
{
    // A tap asks with a zero direction, a swipe with its main axis.
    return _tutorialManager == nullptr || _tutorialManager->IsInputAvailable(cell, direction);
}

bool LevelInputSystem::TryRefuseTouch(const GridIndex& cell) const
{
    // What covers the cell is judged in place of the item beneath it. If the tutorial wants to
    // show its popup for that item, the touch isn't refused here, so that it can go on to Tap,
    // where RefuseTap asks for the popup.
    const GridIndex blocker = _levelData.GetMatchBlocker(cell);
    const ItemData& itemData = _levelData[blocker.IsNull() ? cell : blocker];
    if (!itemData.IsItem() || !itemData.Has(ItemFeatures::Static) ||
        (_tutorialManager != nullptr && _tutorialManager->ShouldShowUnlockPopupOnTap(itemData.item->Id())))
        return false;
    itemData.item->OnWrongTap();
    return true;
}

void LevelInputSystem::RefuseTap(const ItemData& itemData)
{
    if (_tutorialManager == nullptr ||
        !_tutorialManager->TryShowObstacleUnlockPopupOnTap(itemData.item->Id()))
        itemData.item->OnWrongTap();
}

void LevelInputSystem::Swipe(const GridIndex& from, Vec2 direction)
{
    if (IsLocked() || !_level.IsValidInputState())
        return;
    // Even a swipe that is refused below cancels the hint, whereas Tap cancels it only for an item
    // that is played.
    _hintSystem.Cancel();
    const ItemData& itemData = _levelData[from];
    const Vec2 axis = MainDirection(direction);
    if (!IsAllowed(from, axis))
        return;

    // Rows count downwards while y in the world points up, hence the minus: from {1, 0}, the
    // direction (0, -1) leads to {1, 1}.
    const GridIndex to{from.X + static_cast<int>(axis.x), from.Y - static_cast<int>(axis.y)};
    const GridIndex blocker = _levelData.GetMatchBlocker(from);
    // States are compared by their order in the enumeration, so moving Dropping there changes
    // which items can be swiped. Of the refusals below, only RefuseSwipe can answer on the board;
    // the others just write to the log.
    if (!itemData.IsItem() || itemData.State >= ItemState::Dropping)
        LogDeniedSwipe(from, to, "selected item is not in correct state");
    else if (!IsSwipePossible(from, to))
        RefuseSwipe(blocker.IsNull() ? from : blocker, direction);
    else if (!CanBePlayed(from))
        LogDeniedSwipe(from, to, "from special item is immune");
    else if (!CanBePlayed(to))
        LogDeniedSwipe(from, to, "to special item is immune");
    else
        StartSwap(from, to);
}

bool LevelInputSystem::IsSwipePossible(const GridIndex& from, const GridIndex& to) const
{
    // An empty cell counts as swipeable, so that an item can be moved into it.
    const auto isSwipeable = [this](const GridIndex& cell) {
        return _levelData[cell].IsNull() || _levelData[cell].Has(ItemFeatures::Swipeable);
    };
    for (const auto& [side, cell] : {std::pair("FROM", from), std::pair("TO", to)})
        if (_levelData.HasMatchBlocker(cell)) {
            Log::D(LevelInputSystemTag, "Swipe input {}: ({}, {}) denied because it has match blocking", side,
                   cell.X, cell.Y);
            return false;
        }
    std::string_view reason;
    // The bounds are checked first because the next branches read the destination cell.
    if (!_levelData.IsInsideGridBounds(to))
        reason = "destination is out of the grid bounds";
    else if (_levelData[to].State >= ItemState::Dropping)
        reason = "swipe target is not in correct state";
    else if (_levelHardLockData.IsLocked(to))
        reason = "target is hard locked";
    else if (!isSwipeable(from) || !isSwipeable(to))
        reason = "one of the items is not swipeable";
    else
        return true;
    LogDeniedSwipe(from, to, reason);
    return false;
}

// Special items that have just been made can't be played yet.
bool LevelInputSystem::CanBePlayed(const GridIndex& cell) const
{
    const ItemData& itemData = _levelData[cell];
    // Empty cells pass, or no item could be swiped into one.
    return !itemData.IsItem() || itemData.item->CanBeHit(cell, {});
}

void LevelInputSystem::StartSwap(const GridIndex& from, const GridIndex& to)
{
    const bool isCombo = ItemId::GetCombo(_levelData[from].Id, _levelData[to].Id) != 0;
    _lastSpecialItemCount =
        ItemId::IsSpecialItem(_levelData[from].Id) + ItemId::IsSpecialItem(_levelData[to].Id);
    // Set now, though the swap itself is only queued: Tap and Level::Pop leave a swapping cell
    // alone from this moment on.
    for (const GridIndex& cell : {from, to})
        if (_levelData[cell].IsItem())
            _levelData.GetRef(cell).State = isCombo ? ItemState::Merging : ItemState::Swapping;
    if (isCombo)
        _tm.AddPostGameLoopTransaction(
            _tm.CreateTransaction<ComboSwipeTransaction>().SetData(_levelData[from], _levelData[to]));
    else
        _tm.AddPostGameLoopTransaction(_tm.CreateTransaction<ItemSwapTransaction>().SetData(from, to));
    // Turns the step between rows back into a world direction: from {1, 0} to {1, 1} gives (0,
    // -1).
    _lastSwipeDirection = Vec2(to.X - from.X, from.Y - to.Y);
    _lastPlayedLevelData.AutoMatchesEnded();
    _meritocracyData.EndMatchDepth();
}

void LevelInputSystem::RefuseSwipe(const GridIndex& cell, Vec2 direction)
{
    const ItemData& itemData = _levelData[cell];
    // If the swiped item is covered, this is the cover, so its own Swipeable flag decides whether
    // there is a reaction.
    if (itemData.Has(ItemFeatures::Swipeable))
        _tm.AddPostGameLoopTransaction(
            _tm.CreateTransaction<InvalidMoveTransaction>().SetData(itemData, direction));
}

void LevelInputSystem::Tap(const GridIndex& cell)
{
    const ItemData& itemData = _levelData[cell];
    if (IsLocked() || !_level.IsValidInputState() || !itemData.IsItem() ||
        itemData.State >= ItemState::Swapping || !IsAllowed(cell, Vec2(0)))
        return;
    // A cover takes the tap before the item beneath it, even if that item is tappable.
    if (const GridIndex blocker = _levelData.GetMatchBlocker(cell); !blocker.IsNull()) {
        RefuseTap(_levelData[blocker]);
    } else if (!itemData.Has(ItemFeatures::Tappable)) {
        Log::D(LevelInputSystemTag, "Click at ({}, {}) denied, because item is not tappable.", cell.X,
               cell.Y);
        RefuseTap(itemData);
    } else if (CanBePlayed(cell)) {
        _hintSystem.Cancel();
        const Vec2 place = _levelPlacementData.GetGridIndexPosition(cell);
        Log::I(LevelInputSystemTag, "[TAP]: pos: ({}, {}), to: {}", place.x, place.y, itemData.ToString());
        _lastSpecialItemCount = 1;
        // Nothing can undo a tap from here on, so its move is spent at once. StartSwap spends
        // none, as a swap may come to nothing.
        _level.OnMoveSuccessful();
        _meritocracyData.EndMatchDepth();
        _levelData.GetRef(cell).State = ItemState::Popping;
        _tm.AddPostGameLoopTransaction(_tm.CreateTransaction<InteractTransaction>().SetData(cell));
    }
}

InputLock::InputLock(LevelInputSystem& input, const Transaction& transaction)
    : _input(input), _transactionId(transaction.Id())
{
    // Keeps the id and not the transaction, so the destructor doesn't need the transaction any
    // more; the input system has to outlive the lock. Two locks for one transaction would share an
    // entry, and the first to go would open the input for both.
    _input.LockInput(_transactionId);
}

} // namespace game
