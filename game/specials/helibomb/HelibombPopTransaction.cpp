#include "specials/helibomb/HelibombPopTransaction.h"

#include "app/util/MathExtensions.h"
#include "board/data/ItemId.h"
#include "board/data/LevelData.h"
#include "board/effects/EffectsManager.h"
#include "board/level/Level.h"
#include "board/level/LevelInputSystem.h"
#include "board/transactions/LevelPhantomWallData.h"
#include "board/transactions/TransactionManager.h"
#include "engine/Frame.h"
#include "mechanics/SpreadingItemController.h"
#include "specials/helibomb/Helibomb.h"
#include "specials/helibomb/HelibombClaims.h"
#include "specials/helibomb/HelibombValues.h"
#include "ui/audio/AudioManager.h"

#include <glm/geometric.hpp>

namespace game {

POOLED_TRANSACTION(HelibombPopTransaction, 32);

// The angle in degrees by which each of the two helibombs of a double pop turns from their heading.
static constexpr float spread = 45;

Task<> HelibombPopTransaction::Start()
{
    const GridIndex center = explosion().Center;
    _level.RemoveItemData(_itemData.gridIndex);
    AddWall(center);
    _effectsManager.PlayAt(Effects[(helibomb().IsMadeByDiscoball() ? 2U : 0U) + IsDouble()], Position());
    if (explosion().ItemId == ItemId::Helibomb)
        _audioManager.PlayOnce("sfx_helibomb_pop");
    const Task<> fire = PopAround();
    GoOff(CameraShake::HelibombIgnition, {Worth(ItemId::Helibomb, HelibombCount())});
    const Task<> takeOff = TakeOff();
    co_await fire;
    _levelPhantomWallData.RemoveAllPhantomWalls(Id());
    co_await takeOff;
}

Helibomb& HelibombPopTransaction::helibomb() const
{
    return static_cast<Helibomb&>(*item());
}

Task<> HelibombPopTransaction::PopAround()
{
    std::vector<GridIndex> cells;
    if (!helibomb().IsMadeByDiscoball())
        for (const GridIndex& cell : explosion().Center.Neighbors())
            if (_levelData.IsInsideGridBounds(cell))
                cells.push_back(cell);

    // No helibomb flies to what is about to be hit here.
    const int helibombId = item()->PoolInstanceId();
    for (const GridIndex& cell : cells)
        if (const ItemData& itemData = _levelData[_levelData.GetFirstAvailableGridIndexToPop(cell)];
            _values.IsFree(itemData))
            _claims.Add(*itemData.item, helibombId, HelibombClaims::Kind::Blast);
    co_await Delay(100ms);
    _claims.RemoveAll(helibombId);
    for (const GridIndex& cell : cells) {
        AddWall(cell);
        _blast.Pop(cell, PopSource(*this));
    }
    co_await Delay(100ms);
}

Task<> HelibombPopTransaction::TakeOff()
{
    _level.Despawn(*item());
    const Vec2 heading = GetHeading();
    const auto launch = [&](float angle, bool isBlue) {
        const Vec2 turned =
            heading == Vec2(0, 0)
                ? heading
                : Vec2(GetDirectionFromAngleInDegrees(GetZAxisAngleInDegrees(heading) + angle));
        Launch({.ItemId = explosion().ItemId,
                .Position = Vec2(Position()),
                .Heading = turned,
                .IsBlue = isBlue});
    };
    if (!IsDouble()) {
        launch(0, false);
        co_return;
    }
    // After a swipe down, the helibombs of a combination change sides.
    const float angle = explosion().ItemId != ItemId::Helibomb && heading.y < 0 ? -spread : spread;
    launch(angle, false);
    co_await NextFrame();
    launch(-angle, true);
}

void HelibombPopTransaction::Launch(const HelibombFlight& flight)
{
    auto& fly = _tm.CreateTransaction<HelibombFlyTransaction>("Helibomb");
    _spreadingItemController.TryInfect(*this, fly);
    _tm.AddAndStart(fly.SetData(flight));
}

// A combination sets off in the direction of the player's swipe. The two of a charged helibomb set off in the
// direction in which it was swapped, or away from the rocket or the TNT that has hit it, or else upward.
Vec2 HelibombPopTransaction::GetHeading() const
{
    if (explosion().ItemId != ItemId::Helibomb)
        return _levelInputSystem.GetLastSuccessfulSwipeDirection();
    if (!IsDouble())
        return {0, 0};
    const Vec2 way = _popSource.Origin ? Vec2(Position()) - *_popSource.Origin : Vec2(0);
    return glm::length(way) > 0 ? glm::normalize(way) : Vec2(0, 1);
}

} // namespace game
