#include "obstacles/Obstacle.h"

#include "board/transactions/InPlacePopTransaction.h"
#include "board/transactions/TransactionManager.h"

namespace game {

Transaction* Obstacle::CreatePopTransaction(const ItemData& itemData, const PopSource& popSource)
{
    return &_tm.CreateTransaction<PopTransaction>("Obstacle").SetData(itemData, popSource);
}

Transaction* Obstacle::CreatePopCollectTransaction(const ItemData& itemData, const PopSource& popSource,
                                                   const Vec3&)
{
    return &_tm.CreateTransaction<InPlacePopTransaction>("Obstacle")
                .SetData(itemData, popSource, GoalCount::One);
}

void Obstacle::OnSpawn(SpawnSource spawnSource)
{
    Item::OnSpawn(spawnSource);
    _look.OnSpawn(*this);
}

void Obstacle::OnHit(const GridIndex& hitGridIndex, const PopSource& popSource)
{
    Item::OnHit(hitGridIndex, popSource);
    _look.OnHit(*this);
}

void Obstacle::ResetVisuals()
{
    _look.Reset();
    Item::ResetVisuals();
}

} // namespace game
