#include "boosters/CutterPopTransaction.h"

#include "board/data/ItemId.h"
#include "board/data/LevelPlacementData.h"
#include "board/level/LevelInputSystem.h"
#include "board/level/LevelSignals.h"
#include "board/transactions/LevelPhantomWallData.h"
#include "board/transactions/TransactionManager.h"
#include "engine/Frame.h"
#include "engine/container/SignalBus.h"
#include "level_scene/GameplayCameraManager.h"
#include "mechanics/SpreadingItemController.h"

#include <algorithm>
#include <optional>

namespace game {

POOLED_TRANSACTION(CutterPopTransaction, 1);

namespace {

// The lower right corner of a phone's screen, from the middle of the board.
constexpr Vec2 phoneCorner{5, -10};

} // namespace

CutterPopTransaction& CutterPopTransaction::SetData(const GridIndex& cell)
{
    _cell = cell;
    return *this;
}

Task<> CutterPopTransaction::Start()
{
    std::optional<InputLock> inputLock(std::in_place, _levelInputSystem, *this);
    _bus.Fire(RequestCameraShakeSignal{.Shake = CameraShake::Cutter});
    _blast.Begin(ItemId::Cutter);
    const GridIndex outside = FindOutside();
    const int rowWay = outside.X - _cell.X, columnWay = outside.Y - _cell.Y;
    // The half with the shorter way starts later, so that both reach the cell at the same time.
    const auto getDelay = [longest = std::max(rowWay, columnWay)](int way) {
        return Seconds(static_cast<float>(longest - way) / RocketHalfPopTransaction::Speed);
    };
    // Each blade hits everything once, even items that take only one hit from each action.
    const Task<> row = Fly(&_row,
                           {
                               .Start = {outside.X, _cell.Y},
                               .Direction = LevelDirection::Left,
                               .Source = PopSource(*this),
                               .Effect = "cutter_left_flight"
    },
                           getDelay(rowWay));
    const Task<> column = Fly(&_column,
                              {
                                  .Start = {_cell.X, outside.Y},
                                  .Direction = LevelDirection::Top,
                                  .Source = PopSource::CountedApart(*this),
                                  .Effect = "cutter_up_flight"
    },
                              getDelay(columnWay));
    co_await Until([&] { return row.IsFinished() || column.IsFinished(); });
    inputLock.reset();
    co_await row;
    co_await column;
    co_await Until([this] { return _row.InSight == 0 && _column.InSight == 0; });
}

// A cell whose column lies to the right of what the player sees, and whose row lies below.
GridIndex CutterPopTransaction::FindOutside() const
{
    Vec2 corner = _levelPlacementData.BoardCenter() + phoneCorner;
    if (_cameraManager != nullptr) {
        const Rect view = _cameraManager->GetCameraBoundsInWorld();
        // On the largest screens halves appear a little inside, as they also disappear there.
        const Vec2 most = RocketHalfPopTransaction::OutOfSight - Vec2(2);
        corner = {std::min(view.Max.x, most.x), std::max(view.Min.y, -most.y)};
    }
    return _levelPlacementData.GetGridIndexAtPosition(corner).BottomRight();
}

Task<> CutterPopTransaction::Fly(RocketAxis* axis, RocketHalfData half, Seconds delay)
{
    axis->IsColumn = IsVertical(half.Direction);
    axis->WallOwnerId = Id();
    co_await Delay(delay);
    auto& flight = _tm.CreateTransaction<RocketHalfPopTransaction>("Cutter");
    _spreadingItemController.Infect(flight);
    _tm.AddAndStart(flight.SetData(half, _blast, *axis));
    co_await Until([axis] { return axis->IsWayFree(); });
    // The board fills as soon as one half has crossed it.
    _levelPhantomWallData.RemoveAllPhantomWalls(Id());
}

} // namespace game
