#include "obstacles/Donuts.h"

#include "board/transactions/GoalCollectTransaction.h"
#include "board/transactions/TransactionManager.h"
#include "engine/container/SignalBus.h"
#include "specials/helibomb/HelibombTargetManager.h"

#include <algorithm>

namespace game {

REGISTER_COMPONENT(Donuts, Item);

Transaction* Donuts::CreateHitCollectTransaction(const ItemData& itemData, const PopSource&, const Vec3&)
{
    return &_tm.CreateTransaction<GoalCollectTransaction>("Donuts").SetData(itemData);
}

int Donuts::GetHelibombComboHitCount(int occupationCount) const
{
    // A combined helibomb hits each of the cells once.
    return std::clamp(CurrentHealth() - occupationCount, 0, Width() * Height());
}

void Donuts::OnHit(const GridIndex& hitGridIndex, const PopSource& popSource)
{
    LargeObstacle::OnHit(hitGridIndex, popSource);
    if (CurrentHealth() == 1)
        _bus.Fire(ItemGainedHelibombValueSignal{.GainingItem = *this});
}

} // namespace game
