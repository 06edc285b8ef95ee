#pragma once

#include "engine/Inject.h"
#include "meta/liveops/LiveopsRewardPopup.h"

namespace game {

class AttentionManager;

// What the last level has brought for the steps of live events. It was granted unclaimed when the level was
// won; the player gets to see it on the map, once the events' buttons have shown how it was reached.
class MetaRewardTracker {
public:
    // Of the event whose emblem is the sprite "ID_logo".
    void GiveRewards(std::string_view liveopsId, const std::vector<Reward>& rewards);
    // On the map. Does nothing where there is nothing to show.
    void AddAttention();

private:
    friend class ClaimTrackedRewardsAttention;

    AttentionManager& _attentionManager = inject;

    // In the order in which the events came.
    std::vector<LiveopsRewards> _rewards;
};

} // namespace game
