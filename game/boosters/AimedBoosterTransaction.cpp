/*
 * Decides whether the booster has anything to do at the chosen cell, and either declines with an
 * unsuccessful response or runs the derived class's Use, which reports back through Succeed.
 */
#include "boosters/AimedBoosterTransaction.h"

#include "board/data/LevelData.h"
#include "board/data/LevelPlacementData.h"
#include "board/items/IBoardHiderItem.h"
#include "board/items/Item.h"
#include "boosters/BoosterSignals.h"
#include "engine/container/SignalBus.h"
#include "mechanics/SpreadingItemController.h"

namespace game {

AimedBoosterTransaction& AimedBoosterTransaction::SetData(const GridIndex& cell)
{
    _cell = cell;
    return *this;
}

Task<> AimedBoosterTransaction::Start()
{
    if (!IsOfUse()) {
        // A touch beside the board means that the player doesn't want the booster after all.
        if (_levelPlacementData.HasWallAt(_cell))
            _bus.Fire(BoosterSelectionCancelledSignal{.BoosterId = _boosterId});
        // Is sent after a cancellation as well: the cancellation closes the screen, this one
        // answers the request.
        _bus.Fire(BoosterUseResponseSignal{.BoosterId = _boosterId});
        co_return;
    }
    // The booster carries jam along, wherever it strikes.
    _spreadingItemController.Infect(*this);
    co_await Use();
}

// With nothing to hit, the derived class decides. An item that is an IBoardHiderItem has to allow
// it through CanHelibombTarget; other items will do.
bool AimedBoosterTransaction::IsOfUse() const
{
    if (!_levelPlacementData.IsPlayable(_cell))
        return false;
    const ItemData& target = Target();
    if (!target.IsItem())
        return IsOfUseInEmptyCell();
    const auto* const hider = dynamic_cast<const IBoardHiderItem*>(target.item);
    return hider == nullptr || hider->CanHelibombTarget();
}

const ItemData& AimedBoosterTransaction::Target() const
{
    // A null index must not reach _levelData, so it becomes ItemData::Null.
    const GridIndex first = _levelData.GetFirstAvailableGridIndexToPop(_cell, &ItemData::IsBreakable);
    return first.IsNull() ? ItemData::Null : _levelData[first];
}

void AimedBoosterTransaction::Succeed(Seconds boosterScreenDelay)
{
    _bus.Fire(BoosterUseResponseSignal{
        .BoosterId = _boosterId, .IsSuccessful = true, .BoosterScreenDelay = boosterScreenDelay});
}

} // namespace game
