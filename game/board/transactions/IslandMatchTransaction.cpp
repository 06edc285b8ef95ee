/*
 * Spreads from the matched cells, pops them one by one and then hits their neighbours. A cascade
 * also counts its depth and pauses before the neighbours.
 */
#include "board/transactions/IslandMatchTransaction.h"

#include "board/level/Level.h"
#include "board/level/MeritocracyData.h"
#include "board/transactions/PopSource.h"
#include "board/transactions/TransactionPool.h"
#include "engine/Frame.h"
#include "mechanics/SpreadingItemController.h"

namespace game {

POOLED_TRANSACTION(IslandMatchTransaction, 64);

IslandMatchTransaction& IslandMatchTransaction::SetData(const MatchInfo& match, MatchCause cause)
{
    _match = match;
    _cause = cause;
    return *this;
}

Task<> IslandMatchTransaction::Start()
{
    PopSource source(*this);
    if (_cause == MatchCause::Cascade) {
        _meritocracyData.AddAutoMatchDepth();
        // Read after the increase, so the pops carry a depth that includes this match.
        source.CascadeDepth = _meritocracyData.AutoMatchDepthCount();
    }
    // Has to see the matched items before the loop below pops them.
    _spreadingItemController.TrySpreadAll(_match.MatchedGrids());
    for (const GridIndex& cell : _match.MatchedGrids()) {
        _level.Pop(cell, source);
        ++source.PopIndex;
    }
    if (_cause == MatchCause::Cascade)
        co_await Delay(32ms);
    // The neighbours get a new source with the match color, without the cascade depth and pop
    // index set above.
    _level.PopNearbyGrids(_match.MatchedGrids(), PopSource::OfColor(_match.MatchColor, *this),
                          &ItemData::IsBreakableByMatchItem);
}

} // namespace game
