#include "obstacles/mushroom/MushroomCollectTransaction.h"

#include "app/util/MathExtensions.h"
#include "board/items/VisualRoot.h"
#include "board/level/Level.h"
#include "board/sorting/VisualParent.h"
#include "board/transactions/TransactionPool.h"
#include "engine/Frame.h"
#include "engine/scene/Transform.h"
#include "mechanics/ItemPool.h"
#include "obstacles/mushroom/Mushroom.h"
#include "ui/audio/AudioManager.h"

namespace game {

POOLED_TRANSACTION(MushroomCollectTransaction, 8);

namespace {

constexpr Seconds crouch = 200ms;
constexpr Seconds leap = 500ms;
constexpr Seconds flight = 750ms;
// In cells.
constexpr float height = 1.5f;
// Times its size.
constexpr float growth = 1.5f;

} // namespace

MushroomCollectTransaction& MushroomCollectTransaction::SetData(const ItemData& itemData,
                                                                const PopSource& popSource,
                                                                const Vec3& collectPosition)
{
    PopTransaction::SetData(itemData, popSource);
    _collectPosition = collectPosition;
    return *this;
}

Task<> MushroomCollectTransaction::Start()
{
    const Vec3 start = _itemData.item->transform().Position();
    co_await Delay(50ms);
    _level.CollectGoalItem(_itemData);
    _level.RemoveItemDataAndDespawn(_itemData);

    // The item is back in its pool, so a copy flies. The copy goes back when this scope ends.
    const TemporaryItem copy = _itemPool.SpawnTemporaryItem(_itemData.Id);
    copy.SetPosition(start);
    auto& mushroom = static_cast<Mushroom&>(*copy);
    mushroom.visualParent().SetLayerForGoalCollect();
    mushroom.CheerOnTheWay();
    co_await Fly(mushroom);

    _level.OnItemCollected(_itemData.GoalId, GoalHit::Played);
    _audioManager.PlayOnce("sfx_mushroom_goal_hit");
}

Tween MushroomCollectTransaction::Fly(Mushroom& mushroom) const
{
    Transform& figure = mushroom.visualRoot().transform();
    Sequence swelling;
    swelling.AppendInterval(crouch)
        .Append(figure.ScaleTo(growth, 0.25s, Ease::Linear))
        .AppendInterval(0.25s)
        .Append(figure.ScaleTo(1, flight, Ease::InSine));

    // The shadow stays on the board while the mushroom leaps, and catches up with it in flight. It is a child
    // of the figure, whose growth also stretches the shadow's way.
    SpriteRenderer& shadow = mushroom.Shadow();
    const float feet = shadow.transform().LocalPosition().y;
    shadow.transform().LocalMoveYTo((feet - height) / growth, leap / 2, Ease::OutQuad).SetDelay(crouch);
    shadow.transform().LocalMoveYTo(feet, flight, Ease::InCubic).SetDelay(crouch + leap);

    Transform& transform = mushroom.transform();
    const Vec3 start = transform.Position(), way = _collectPosition - start;
    figure.RotateTo(GetZAxisAngleInDegrees(Vec2(way)) - 90, flight, Ease::Linear).SetDelay(crouch + leap);
    Sequence flying;
    flying.AppendInterval(crouch)
        .Append(transform.MoveYTo(start.y + height, leap, Ease::OutBack()))
        .Append(transform.MoveTo(_collectPosition, flight, Ease::InBack(1.05f)));
    return flying;
}

} // namespace game
