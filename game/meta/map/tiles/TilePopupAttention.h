#pragma once

#include "engine/container/Inject.h"
#include "engine/tasks/Completion.h"
#include "ui/attention/Attention.h"

namespace game {

using namespace engine;

class MapData;

// Locks the touches from the moment in which a tile is built until the popup that it opens by itself is
// shown.
class TilePopupAttention : public IAttention {
public:
    // Group for a popup with rewards. After the city's last tile it is that of
    // EpisodeCompleteAttention, which is already running, so that the popup can open beside it.
    AttentionGroup Group() const;
    // Complete this when the popup has been shown.
    Completion IsOver;

    Task<> Run() override { co_await IsOver; }
    AttentionProperties GetProperties() const override;

private:
    MapData& _mapData = inject;
};

} // namespace game
