#pragma once

#include "engine/data/Date.h"
#include "meta/map/tiles/TileView.h"

namespace game {

class MapTileViewManager;
class TimerService;

// How long the event of a tile still lasts. Its template is "timer_tile_view", and it goes when the time is
// over:
//     Launch(_tileViews.SetTileView(Cell(), MapTileViewManager::Enter::AtOnce));
//     dynamic_cast<TimerTileView&>(*_tileViews.GetTileView(Cell())).CountDownTo(_event.EndTime);
class TimerTileView : public TileView {
public:
    void CountDownTo(Date end);

private:
    MapTileViewManager& _tileViews = inject;
    TimerService& _timerService = inject;

    WorldLabel& _time = field("time");

    int _timer = -1;
};

} // namespace game
