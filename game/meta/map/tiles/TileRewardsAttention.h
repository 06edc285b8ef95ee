#pragma once

#include "engine/container/Inject.h"
#include "engine/tasks/Completion.h"
#include "ui/attention/Attention.h"

namespace game {

using namespace engine;

class MapData;

// Keeps the touches locked until a new building's own rewards are on the screen.
class TileRewardsAttention : public IAttention {
public:
    // Group for the popup that shows the rewards. After the city's last tile it is that of
    // EpisodeCompleteAttention, which is already running, so that the popup can open beside it.
    AttentionGroup Group() const;
    Completion RewardsShown;

    Task<> Run() override { co_await RewardsShown; }
    AttentionProperties GetProperties() const override;

private:
    MapData& _mapData = inject;
};

} // namespace game
