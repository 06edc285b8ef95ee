#pragma once

#include "engine/container/Inject.h"
#include "meta/liveops/LiveopsRewardPopup.h"

namespace game {

class AttentionManager;

// The rewards that the last level has brought for steps of live events. They are granted unclaimed when the
// level is won, and shown on the map after the events' buttons have shown the progress.
class MetaRewardTracker {
public:
    // Adds rewards that AddAttention will show. They must have been granted unclaimed. The event's emblem is
    // the sprite "<liveopsId>_logo".
    void GiveRewards(std::string_view liveopsId, const std::vector<Reward>& rewards);
    // Queues the popup that shows the rewards. Does nothing if there are none. Call this on the map.
    void AddAttention();

private:
    AttentionManager& _attentionManager = inject;

    // In the order in which the events came.
    std::vector<LiveopsRewards> _rewards;
};

} // namespace game
