/*
 * Points the hand at a tile that can be unlocked when the player has done nothing for a while.
 * Set() starts a repeated call and keeps its id in _call, where -1 means none; Reset() starts the
 * wait anew and Disable() ends the calls. Each call runs PlayHandAnimation(), which shows nothing
 * unless the player is idle and such a tile is in plain sight.
 */
#include "meta/screens/MetaTutorialLockedTileReminder.h"

#include "app/time/DeferCallService.h"
#include "engine/Frame.h"
#include "engine/Random.h"
#include "engine/Time.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"
#include "meta/map/MapCameraController.h"
#include "meta/map/MapInputSystem.h"
#include "meta/map/tiles/LockedTileView.h"
#include "meta/map/tiles/MapTileViewManager.h"
#include "ui/attention/AttentionManager.h"
#include "ui/popups/PopupManager.h"
#include "ui/widgets/PointingHand.h"

namespace game {

namespace {

constexpr auto Period = std::chrono::seconds(6);
constexpr Seconds DelayAfterLastInput = 3s;
// Shorter than Period, so the hand is gone about 2 seconds before the next call.
constexpr Seconds PointingTime = 4s;

} // namespace

void MetaTutorialLockedTileReminder::Set()
{
    _call = _deferCallService.RepeatedDeferCall(this, Period, [this] { Launch(PlayHandAnimation()); });
}

void MetaTutorialLockedTileReminder::Reset()
{
    // Does nothing without a Set() before it. If the service can't reset the call, a new one is
    // made.
    if (_call != -1 && !_deferCallService.ResetDeferredRepeatedCall(_call))
        Set();
}

void MetaTutorialLockedTileReminder::Disable()
{
    // A hand that is already pointing stays until PlayHandAnimation() hides it.
    _deferCallService.CancelCall(std::exchange(_call, -1));
}

Task<> MetaTutorialLockedTileReminder::PlayHandAnimation()
{
    const LockedTileView* const tile = IsPlayerIdle() ? FindTile() : nullptr;
    if (tile == nullptr)
        co_return;
    if (_hand == nullptr)
        _hand = &_popupManager.MakeTutorialHand(_container);
    _hand->TapAt(PlaceOf(*tile));
    // Input counts if it is later than the start, so older touches don't end the pointing at once.
    co_await Until([this, start = Time::UnscaledNow()] {
        return Time::UnscaledNow() - start > PointingTime || _mapInput.GetLastInputTime() > start ||
               _attentionManager.HasAnyActiveAttention(AttentionLayers::Home);
    });
    _hand->Hide();
}

bool MetaTutorialLockedTileReminder::IsPlayerIdle() const
{
    // A finger resting on the screen may have given no recent input, so touches are asked as well.
    return Input::Touches().empty() && !_attentionManager.HasAnyActiveAttention(AttentionLayers::Home) &&
           Time::UnscaledNow() - _mapInput.GetLastInputTime() > DelayAfterLastInput;
}

const LockedTileView* MetaTutorialLockedTileReminder::FindTile() const
{
    std::vector<const LockedTileView*> tiles;
    std::vector<Canvas::Hit> hits;
    for (const TileView* const view : _tileViews.TileViews()) {
        const auto* const tile = dynamic_cast<const LockedTileView*>(view);
        if (tile == nullptr || !tile->CanUnlock())
            continue;
        const Vec2 place(PlaceOf(*tile));
        // Leaves out tiles that lie under something on a canvas or outside the screen, where the
        // hand would seem to point to something else.
        Canvas::FindHits(place, hits);
        if (hits.empty() && Rect{Vec2(0), Screen::Size()}.Contains(place))
            tiles.push_back(tile);
    }
    return tiles.empty()
               ? nullptr
               : tiles[static_cast<std::size_t>(SideRandom::Range(0, static_cast<int>(tiles.size())))];
}

Vec3 MetaTutorialLockedTileReminder::PlaceOf(const LockedTileView& tile) const
{
    return {_mapCamera.camera().ToScreen(tile.PointingPlace()), 0};
}

} // namespace game
