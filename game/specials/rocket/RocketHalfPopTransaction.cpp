/*
 * Flies one half of a rocket in fixed steps and pops what its nose and two points beside it touch.
 * Start drives it: each step moves the nose, then Strike hits the cell while the half is over the
 * board, and LeaveBoard runs once when it no longer is. After that only the picture flies on until
 * it is out of sight. The halves of one axis share a RocketAxis with the transaction that launched
 * them: SetData raises its counters, LeaveBoard and the end of Start lower them, and the walls are
 * opened according to them.
 */
#include "specials/rocket/RocketHalfPopTransaction.h"

#include "board/data/LevelData.h"
#include "board/data/LevelPlacementData.h"
#include "board/effects/EffectsManager.h"
#include "board/items/Item.h"
#include "board/transactions/LevelPhantomWallData.h"
#include "board/transactions/TransactionPool.h"
#include "engine/Frame.h"
#include "engine/Time.h"
#include "engine/scene/Transform.h"
#include "mechanics/SpreadingItemController.h"

namespace game {

POOLED_TRANSACTION(RocketHalfPopTransaction, 64);

namespace {

// Cells a second.
constexpr float diagonalSpeed = 27.5f;
// The width on each side of the nose.
constexpr float halfWidth = 0.3f;
// How far above the highest cell a rising half still hits items that enter the board.
constexpr float entranceHeight = 1.65f;

} // namespace

RocketHalfPopTransaction& RocketHalfPopTransaction::SetData(const RocketHalfData& data,
                                                            const Blast& explosion, RocketAxis& axis)
{
    _data = data;
    _blast.ContinueFrom(explosion);
    _axis = &axis;
    // Counted here rather than in Start, so that the launching transaction finds the counters
    // raised as soon as it begins to wait for them. Each increase needs its decrease later, or
    // that wait never ends.
    ++axis.OnBoard;
    ++axis.InSight;
    if (data.Direction == LevelDirection::Top)
        ++axis.RisingOnBoard;
    return *this;
}

Task<> RocketHalfPopTransaction::Start()
{
    const Vec2 velocity =
        ToDirectionVector(_data.Direction) * (IsCross(_data.Direction) ? diagonalSpeed : Speed);
    _popSource = PopSource::CountedWith(_data.Source, *this);
    _nose = _levelPlacementData.GetGridIndexPosition(_data.Start);
    _lastCell = _data.Start;
    bool isOnBoard = true;

    Effect* const picture = _effectsManager.PlayAt(_data.Effect, Vec3(_nose, 0));
    if (picture != nullptr)
        picture->transform().SetRotation(ToDegrees(_data.Direction));

    // Without a picture the flight runs just the same, since the hits depend on the nose alone. At
    // 20 cells a second, a half that starts in the middle and flies sideways is out of sight after
    // 15 / 20 = 0.75 seconds.
    while (std::abs(_nose.x) < OutOfSight.x && std::abs(_nose.y) < OutOfSight.y) {
        co_await NextFixedStep();
        _nose += velocity * Time::FixedStep.count();
        if (picture != nullptr)
            picture->transform().SetPosition(Vec3(_nose, 0));
        // The start cell is left to the transaction that launches the half. Once isOnBoard is
        // false it stays so, which keeps LeaveBoard from lowering the counters twice.
        if (!isOnBoard || CellAt(_nose).IsSameGrid(_data.Start))
            continue;
        isOnBoard = IsOnBoard();
        if (isOnBoard)
            Strike();
        else
            LeaveBoard();
    }
    if (picture != nullptr)
        picture->Release();
    --_axis->InSight;
}

std::optional<Vec2> RocketHalfPopTransaction::Origin() const
{
    return _levelPlacementData.GetGridIndexPosition(_data.Start);
}

bool RocketHalfPopTransaction::IsOnBoard() const
{
    const GridIndex cell = CellAt(_nose);
    if (_data.Direction == LevelDirection::Top) {
        // The walls at the top of a column come before its first open row, so with 2 of them the
        // highest cell is in row 2.
        const GridIndex highest{cell.X, _levelPlacementData.GetTopWallCount(cell.X)};
        return _nose.y < _levelPlacementData.GetGridIndexPosition(highest).y + entranceHeight;
    }
    // Sideways it stays on the board until its nose has passed the middle of the first cell beyond the edge.
    const float way = ToDirectionVector(_data.Direction).x;
    const int edge = way < 0 ? -1 : _levelData.Width();
    // Multiplying by the direction makes one test serve both sides: what is left of the way is
    // positive until the nose passes the edge. Straight down the factor is 0, so this holds
    // throughout and the bounds of the cell decide. Rows skip those bounds, so a gap in the board
    // doesn't end the flight.
    const bool isBeforeEdge = way * (_levelPlacementData.GetGridIndexPosition({edge, 0}).x - _nose.x) >= 0;
    return isBeforeEdge &&
           (IsHorizontal(_data.Direction) || _levelPlacementData.IsGridIndexInPlayableBounds(cell));
}

void RocketHalfPopTransaction::LeaveBoard()
{
    --_axis->OnBoard;
    if (_data.Direction == LevelDirection::Top)
        --_axis->RisingOnBoard;
}

void RocketHalfPopTransaction::Strike()
{
    const GridIndex cell = CellAt(_nose);
    if (!IsInLine(cell))
        return;
    const bool isRising = _data.Direction == LevelDirection::Top;
    const int highestRow = isRising ? _levelPlacementData.GetTopWallCount(cell.X) : 0;
    // Above the highest cell there is nothing to strike, so the hits go to that cell, where items
    // enter the board.
    if (isRising && cell.Y < highestRow) {
        const GridIndex highest{cell.X, highestRow};
        _blast.Pop(highest, _popSource, _levelPlacementData.GetGridIndexPosition(highest) + Vec2(0, 0.4f));
        return;
    }

    // What follows happens once for each cell, while the points below are struck in every step.
    if (cell != _lastCell) {
        // A rising half strikes items that fall towards it, so the cells ahead of it stay open.
        if (isRising)
            CloseWay(_lastCell);
        // No further cell follows the highest one, so it has to be closed now rather than from the
        // next.
        if (!isRising || cell.Y == highestRow)
            CloseWay(cell);
        _lastCell = cell;
        _spreadingItemController.TryInfect(*this, cell);
        if (const ItemData& itemData = _levelData[cell]; itemData.IsItem())
            itemData.item->OnNearbyMatch();
    }

    const Vec2 direction = ToDirectionVector(_data.Direction);
    // This is at right angles to the flight: straight up, (0, 1) gives (-0.3, 0), so the points
    // lie 0.3 to the left and right of the nose.
    const Vec2 side = Vec2(-direction.y, direction.x) * halfWidth;
    for (const Vec2& point : {_nose, _nose + side, _nose - side})
        StrikeAt(point);
}

void RocketHalfPopTransaction::StrikeAt(Vec2 point)
{
    const GridIndex cell = CellAt(point);
    if (cell.IsSameGrid(_data.Start) || !IsInLine(cell))
        return;
    // Several points and steps fall into the same cell, so this is called for it again and again;
    // the blast keeps track of what it has hit.
    const std::optional<ItemState> state = _blast.Pop(cell, _popSource, point);
    if (!state) {
        // An item on its way into the next cell may be here already.
        if (!IsCross(_data.Direction))
            _blast.Pop(CellAhead(cell), _popSource, point);
    } else if (_data.Direction != LevelDirection::Top || *state <= ItemState::GoingToDrop) {
        CloseWay(cell);
    }
}

void RocketHalfPopTransaction::CloseWay(const GridIndex& cell)
{
    // A column's walls are removed as soon as no half rises any more, and nothing would remove those that are
    // added later.
    const bool isOpenForGood = _data.Direction == LevelDirection::Bottom && _axis->RisingOnBoard == 0;
    // A half in a row also crosses gaps in the board, where no wall belongs.
    if (!isOpenForGood && _levelPlacementData.IsGridIndexInPlayableBounds(cell))
        _levelPhantomWallData.AddPhantomWall(PhantomWall::AsSingleGrid(_axis->WallOwnerId, cell));
}

bool RocketHalfPopTransaction::IsInLine(const GridIndex& cell) const
{
    // From the start (3, 5), the cell (5, 3) is on the diagonal with 2 == 2, but (4, 3) isn't with
    // 1 and 2. This drops the neighbours that the side points touch.
    return !IsCross(_data.Direction) || std::abs(cell.X - _data.Start.X) == std::abs(cell.Y - _data.Start.Y);
}

GridIndex RocketHalfPopTransaction::CellAt(Vec2 point) const
{
    return _levelPlacementData.GetGridIndexAtPosition(point);
}

GridIndex RocketHalfPopTransaction::CellAhead(const GridIndex& cell) const
{
    const Vec2 direction = ToDirectionVector(_data.Direction);
    // Rows are counted downwards but positions upwards, hence the minus: flying up from (3, 5),
    // the cell ahead is (3, 4).
    return {cell.X + static_cast<int>(direction.x), cell.Y - static_cast<int>(direction.y)};
}

} // namespace game
