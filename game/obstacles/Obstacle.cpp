/*
 * Chooses the transaction for a pop and passes spawns, landings and hits on to the look, after the
 * base class has handled them.
 */
#include "obstacles/Obstacle.h"

#include "board/data/ItemKind.h"
#include "board/transactions/TransactionManager.h"

namespace game {

REGISTER_COMPONENT(Obstacle, Item);
REGISTER_COMPONENT(LargeObstacle, Item);

template <class Base>
Transaction* LayeredObstacle<Base>::CreatePopTransaction(const ItemData& itemData, const PopSource& popSource)
{
    // By default this rest is 0 and the pop is an ordinary one. A class such as CookieJar, with
    // 200ms, gets the transaction that holds the cell for that time.
    if (const Seconds rest = PopRest(GoalCount::None); rest > 0s)
        return &this->_tm.template CreateTransaction<InPlacePopTransaction>("Obstacle")
                    .SetData(itemData, popSource, GoalCount::None, rest);
    // The base depends on a template parameter, so the compiler finds _tm only through `this`.
    return &this->_tm.template CreateTransaction<PopTransaction>("Obstacle").SetData(itemData, popSource);
}

template <class Base>
Transaction* LayeredObstacle<Base>::CreatePopCollectTransaction(const ItemData& itemData,
                                                                const PopSource& popSource, const Vec3&)
{
    if (ItemKind::Of(this->Id()).GoalCount > 1)
        return nullptr;
    return &this->_tm.template CreateTransaction<InPlacePopTransaction>("Obstacle")
                .SetData(itemData, popSource, GoalCount::One, PopRest(GoalCount::One));
}

template <class Base> void LayeredObstacle<Base>::OnSpawn(SpawnSource spawnSource)
{
    Base::OnSpawn(spawnSource);
    _look.OnSpawn(*this);
}

template <class Base> void LayeredObstacle<Base>::OnDropFinished(Vec2 contactVelocity, bool isOnGround)
{
    Base::OnDropFinished(contactVelocity, isOnGround);
    _look.OnLanded();
}

template <class Base>
void LayeredObstacle<Base>::OnHit(const GridIndex& hitGridIndex, const PopSource& popSource)
{
    Base::OnHit(hitGridIndex, popSource);
    // The look picks its layer by the health that is left, so the base has to come first.
    _look.OnHit(*this);
}

// The bodies above are seen only in this file. Another base class would need its own line here, or
// its users would not link.
template class LayeredObstacle<Item>;
template class LayeredObstacle<RectangleMultiGridItem>;

} // namespace game
