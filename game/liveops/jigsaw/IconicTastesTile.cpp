/*
 * Turns the unlocking of a tile into pieces for the jigsaw event and shows it on the map.
 * OnUnlockRecorded lets the controller change the record, so it has to run before PreUnlock, which
 * reads the new state to decide whether the jigsaw opens by itself. That decision lives on in
 * _unlockAttention, and AnimateTileProgressOnUnlocked acts on it once the pieces have flown.
 */
#include "liveops/jigsaw/IconicTastesTile.h"

#include "app/persistence/Prefs.h"
#include "engine/Frame.h"
#include "engine/container/SignalBus.h"
#include "liveops/LiveopsButtons.h"
#include "liveops/LiveopsSignals.h"
#include "liveops/jigsaw/IconicTastesTileLiveopsController.h"
#include "liveops/popups/LiveopsPopupData.h"
#include "meta/liveops/MetaLiveopsButtonWidget.h"
#include "meta/map/TileUnlockRewards.h"
#include "meta/map/episodes/MapData.h"
#include "meta/map/tiles/TilePopupAttention.h"
#include "ui/attention/AttentionManager.h"

namespace game {

REGISTER_COMPONENT(IconicTastesTile, Tile);

namespace {

constexpr std::string_view FirstTimeForcedKey = "iconic_tastes_first_unlocked_played";

} // namespace

void IconicTastesTile::OnUnlockRecorded()
{
    _liveops.OnTileUnlocked(Data(), 0);
}

void IconicTastesTile::PreUnlock()
{
    Launch(_liveops.SendToBackend());
    // The flag is set before the checks below, so the first tile uses it up even if nothing opens.
    // On that first tile the jigsaw may open although it was shown before.
    const bool isFirst = !_userPrefs.GetBool(FirstTimeForcedKey);
    _userPrefs.SetBool(FirstTimeForcedKey, true);
    // After the last tile of a city the end of that city is shown, not the jigsaw.
    if (_liveops.State() != LiveopsState::Started || _mapData.IsAllTilesUnlocked() ||
        (!isFirst && _liveops.IsCurrentPuzzleShownBefore()))
        return;
    // The request stays open until AnimateTileProgressOnUnlocked completes its IsOver.
    _unlockAttention = &_attentionManager.RequestAttention<TilePopupAttention>();
    _attentionManager.AddAndStart(*_unlockAttention);
}

Task<> IconicTastesTile::AnimateTileProgressOnUnlocked(Seconds delay)
{
    co_await _liveops.LoadAssets();
    co_await Delay(delay);
    co_await FlyPieces();
    if (_unlockAttention != nullptr) {
        co_await Delay(750ms);
        co_await _liveops.ShowPopup(std::string(LiveopsPopupData::TileUnlock));
        _unlockAttention->IsOver.Complete();
    }
    // Comes last, so the button isn't announced before the pieces have reached it.
    _liveops.UnlockButton();
}

// The button has been there as long as the tile was for sale.
Task<> IconicTastesTile::FlyPieces()
{
    const Handle<MetaLiveopsButtonWidget> button = _buttons.Of(_liveops);
    if (button)
        co_await _unlockRewards.FlyToken(this, "IconicTastesProgressEffect", "CityTourProgressHitEffect",
                                         button->transform().Position());
    // Set after the flight, so the number changes when the pieces arrive. The button is asked for
    // again below, as it may have gone in the meantime.
    _liveops.SetBagCounter();
    if (button)
        Launch(button->OnFirstRewardIconHit(0));
}

void IconicTastesTile::OnClicked()
{
    Tile::OnClicked();
    if (_liveops.State() == LiveopsState::Started) {
        _liveops.ShowCurrentPopup("tile");
        return;
    }
    ShowLocalizedSlidingText("already_claimed");
    _bus.Fire(AnalyticsLiveOpsPopupOpen{.Trigger = "tile",
                                        .EventName = std::string(_liveops.Traits().AnalyticsShortName),
                                        .EventSituation = static_cast<int>(_liveops.State())});
}

} // namespace game
