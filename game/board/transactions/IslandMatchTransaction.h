#pragma once

#include "board/transactions/Transaction.h"
#include "engine/container/Inject.h"
#include "mechanics/MatchInfo.h"

namespace game {

class Level;
class MeritocracyData;
class SpreadingItemController;

// Pops the items of a match that makes no special item, and hits what stands beside them.
class IslandMatchTransaction : public Transaction {
public:
    IslandMatchTransaction& SetData(const MatchInfo& match, MatchCause cause);

    Task<> Start() override;

private:
    Level& _level = inject;
    MeritocracyData& _meritocracyData = inject;
    SpreadingItemController& _spreadingItemController = inject;

    MatchInfo _match;
    MatchCause _cause = MatchCause::Swipe;
};

} // namespace game
