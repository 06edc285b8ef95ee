#pragma once

#include "engine/Completion.h"
#include "engine/Inject.h"
#include "ui/attention/Attention.h"

namespace game {

using namespace engine;

class MapData;

// The player waits until the rewards that a new building has for itself are on the screen.
class TileRewardsAttention : public IAttention {
public:
    // For the popup that shows them. With the last tile the city's celebration has begun, and waits for this.
    AttentionGroup Group() const;
    Completion RewardsShown;

    Task<> Run() override { co_await RewardsShown; }
    AttentionProperties GetProperties() const override;

private:
    MapData& _mapData = inject;
};

} // namespace game
