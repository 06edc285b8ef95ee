/*
 * Shows a countdown on the view and removes the view at its end. The removal goes by Data(), so
 * Initialize() must come first.
 */
#include "meta/map/tiles/TimerTileView.h"

#include "app/time/TimerService.h"
#include "engine/text/WorldLabel.h"
#include "meta/map/tiles/MapTileViewManager.h"

namespace game {

REGISTER_COMPONENT(TimerTileView, TileView);

void TimerTileView::CountDownTo(Date end)
{
    // Drops the former countdown, so that a second call replaces the end date.
    _timerService.CancelTimer(_timer);
    _timer = _timerService.StartCountingDown(
        this, end, [this](const std::string& time) { _time.SetText(time); },
        [this] { Launch(_tileViews.RemoveTileView(Data().tileIndex)); }, TimerStringFormat::Abbr, 2);
}

} // namespace game
