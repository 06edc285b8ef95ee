/*
 * Counts the orders given out for each layer and side, and clears all counts whenever the board
 * settles.
 */
#include "board/sorting/SortingSnapController.h"

#include "board/level/LevelSignals.h"
#include "engine/container/SignalBus.h"

namespace game {

static constexpr int outermostOrder = 32730;

void SortingSnapController::Initialize()
{
    _bus.Subscribe<BoardSettledSignal>(this, &SortingSnapController::Reset);
}

int SortingSnapController::SnapLayer(SortingLayer layer, SnappingType type)
{
    Snaps& snaps = _snaps[static_cast<std::size_t>(layer)];
    // The first two calls give 32700 and 32670 for Ceiling, and -32700 and -32670 for Floor.
    if (type == SnappingType::Ceiling)
        return outermostOrder - SortingSystem::OrdersPerCell * ++snaps.Ceiling;
    return SortingSystem::OrdersPerCell * ++snaps.Floor - outermostOrder;
}

} // namespace game
