/*
 * Leads the player through building two tiles, step by step in one coroutine, Run(). Begin() takes
 * the input away and makes the hand, the bubble and the vignette; PointUntil() and TellOfRewards()
 * use those pointers, so Begin() has to come first. Touches on the map are locked at the start and
 * again after the first tile, and PointTo() opens them at its end. The lesson can be completed
 * from outside while it waits, so the second half asks the tutorial manager as well as the map.
 */
#include "meta/screens/FirstTileUnlockTutorialAttention.h"

#include "app/bundles/AssetBundleManager.h"
#include "economy/PlayerInventoryModel.h"
#include "engine/Frame.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Screen.h"
#include "engine/scene/Template.h"
#include "engine/scene/Transform.h"
#include "engine/text/Localization.h"
#include "engine/ui/Canvas.h"
#include "meta/map/MapCameraController.h"
#include "meta/map/MapInputSystem.h"
#include "meta/map/MapManager.h"
#include "meta/map/episodes/EpisodeContentManager.h"
#include "meta/map/episodes/MapData.h"
#include "meta/map/tiles/LockedTileView.h"
#include "meta/map/tiles/MapTileViewManager.h"
#include "meta/map/tiles/Tile.h"
#include "meta/screens/MetaScreen.h"
#include "meta/screens/MetaTutorialManager.h"
#include "meta/screens/MetaTutorialVignettePanel.h"
#include "ui/attention/AttentionManager.h"
#include "ui/popups/Popup.h"
#include "ui/popups/PopupManager.h"
#include "ui/widgets/PointingHand.h"
#include "ui/widgets/SpeechBubble.h"

namespace game {

namespace {

// Distance from the tile to the bubble's middle, in canvas units.
constexpr float BubbleHeight = 520;
constexpr Seconds BubbleFading = 0.3s;

} // namespace

bool FirstTileUnlockTutorialAttention::IsDue() const
{
    // Money isn't looked at here. Run() does that, so the lesson can be due and yet end at once.
    return _episodeContent.IsFirstEpisode(_mapData.Id()) && _mapData.GetUnlockedTileCount() == 0 &&
           _metaTutorialManager.ShouldShow(MetaTutorial::FirstTileUnlock);
}

AttentionProperties FirstTileUnlockTutorialAttention::GetProperties() const
{
    return {.Name = "FirstTileUnlockTutorialAttention",
            .Priority = AttentionPriorities::TileUnlockTutorial,
            .Layer = AttentionLayers::Home,
            .ShouldLockInputWhileActive = true,
            .ShouldLockInputWhileInQueue = true,
            .RequiresInput = true};
}

Task<> FirstTileUnlockTutorialAttention::Run()
{
    // Without enough money, the player plays another level first.
    if (!CanPay(SelectedTileIndex))
        co_return;
    // Whoever left above has not started the lesson, so ShouldShow() still holds for the next
    // time.
    Begin();
    co_await Delay(1s);
    co_await PointUntil([this] { return _mapData.IsUnlocked(SelectedTileIndex); }, SelectedTileIndex,
                        "tutorial_unlock_tile_1");
    // PointTo() had opened the map. It is closed again so that no tile is built while the rewards
    // are told.
    _mapInput.LockTouches(MapInputSystemLockerType::Tutorial);
    co_await _bubble->Hide(BubbleFading);
    _hand->Hide();
    co_await TellOfRewards();

    // Completion counts too, because going into the next level finishes the lesson without the
    // second tile.
    const auto isDone = [this] {
        return _mapData.IsUnlocked(SelectedTileIndex2) ||
               _metaTutorialManager.IsCompleted(MetaTutorial::FirstTileUnlock);
    };
    const auto hasPopup = [this] {
        return _attentionManager.GetActiveAttention<Popup>(AttentionLayers::Home) != nullptr;
    };
    // A popup may also have come by itself, like that of a late purchase.
    while (!isDone()) {
        co_await PointUntil([&] { return isDone() || hasPopup(); }, SelectedTileIndex2,
                            "tutorial_unlock_tile_3");
        // Too little money brings a popup when the tile is tapped. The hand makes way for it, and
        // comes back in the next round if the popup closes with nothing done.
        StopPointing();
        co_await Until([&] { return isDone() || !hasPopup(); });
    }
    // A player who could pay for two tiles is done. Others are led into the next level.
    if (_mapData.IsUnlocked(SelectedTileIndex2))
        _metaTutorialManager.FinishTutorial(MetaTutorial::FirstTileUnlock);
    End();
}

void FirstTileUnlockTutorialAttention::OnAttentionCancelled(Stage stage)
{
    // A lesson cancelled while it waits in the queue was not started, so there is nothing to
    // cancel.
    if (stage == Stage::Running)
        _metaTutorialManager.CancelTutorial(MetaTutorial::FirstTileUnlock);
}

void FirstTileUnlockTutorialAttention::Begin()
{
    _metaTutorialManager.StartTutorial(MetaTutorial::FirstTileUnlock);
    _mapInput.LockTouches(MapInputSystemLockerType::Tutorial);
    _mapInput.SetClickOnly(true);
    _metaScreen.SetInteractable(false);
    _vignette = &_assetBundleManager.LoadAsset<Template>("meta_tutorial_vignette_canvas")
                     ->Make<MetaTutorialVignettePanel>(_container);
    _hand = &_popupManager.MakeTutorialHand(_container);
    _bubble = &_popupManager.MakeTutorialBubble(_container);
}

void FirstTileUnlockTutorialAttention::End()
{
    _mapManager.HighlightedTile.reset();
    _mapInput.SetClickOnly(false);
    _mapInput.UnlockTouches(MapInputSystemLockerType::Tutorial);
    _metaScreen.SetInteractable(true);
}

// Takes its arguments by value: they must live on in the coroutine while it waits.
Task<> FirstTileUnlockTutorialAttention::PointUntil(std::function<bool()> isDone, TileIndex cell,
                                                    std::string term)
{
    for (;;) {
        // Read before the flight, so that a resize during it is noticed when PointTo() ends and
        // starts another round.
        const Vec2 screen = Screen::Size();
        // By then the camera fits the screen.
        co_await NextFrame();
        co_await PointTo(cell, term);
        co_await Until([&] { return isDone() || Screen::Size() != screen; });
        if (isDone())
            co_return;
        StopPointing();
    }
}

void FirstTileUnlockTutorialAttention::StopPointing()
{
    // Hidden at once, without fading: a popup or a new window size has made their place wrong.
    _hand->Hide(0s);
    _bubble->Hide(0s);
    _vignette->Hide();
}

Task<> FirstTileUnlockTutorialAttention::PointTo(TileIndex cell, std::string term)
{
    _mapManager.HighlightedTile = cell;
    // The light goes out first, for it would stay at its place on the screen while the map moves
    // under it.
    _vignette->Hide();
    co_await _mapCamera.FocusCamera(cell, CameraFocusLevel::Mid, MapCameraController::OverPan::Off, 1s,
                                    Ease::OutCirc);
    // A place on the screen holds for one position of the camera, so it is worked out after the
    // flight.
    const Vec3 place = PlaceOf(cell);
    _vignette->ShowAround(place);
    _hand->TapAt(PriceOf(cell));
    Say(term, place);
    _mapInput.UnlockTouches(MapInputSystemLockerType::Tutorial);
}

Tween FirstTileUnlockTutorialAttention::Say(std::string_view term, const Vec3& aboveTile)
{
    const float scale = _popupManager.object().Get<Canvas>().ScaleFactor();
    _bubble->SetText(_localization.Find(term));
    // Canvas units become pixels here: at a scale of 1.5 the bubble stands 520 * 1.5 = 780 pixels
    // from the tile.
    _bubble->transform().SetPosition(aboveTile + Vec3(0, BubbleHeight * scale, 0));
    return _bubble->Show(BubbleFading);
}

Task<> FirstTileUnlockTutorialAttention::TellOfRewards()
{
    // The plot stays in the light until its building stands.
    co_await _mapManager.GetTile(SelectedTileIndex).WaitUnlockTileEffect();
    _vignette->Hide();
    // The rewards fly to their counters.
    co_await Delay(3.5s);
    const Vec3 place = PlaceOf(SelectedTileIndex);
    _vignette->ShowAround(place);
    // Awaited, unlike in PointTo(), so that the tap to continue counts once the bubble is fully
    // there.
    co_await Say("tutorial_unlock_tile_2", place);
    co_await _vignette->TapToContinue();
    co_await _bubble->Hide(BubbleFading);
    _vignette->Hide();
}

Vec3 FirstTileUnlockTutorialAttention::PlaceOf(const TileIndex& cell) const
{
    return {_mapCamera.camera().ToScreen(_mapManager.GetTile(cell).transform().Position()), 0};
}

// Other houses may stand before the tile, but none before its price.
Vec3 FirstTileUnlockTutorialAttention::PriceOf(const TileIndex& cell) const
{
    // Null if the cell has no view or one of another kind. The hand then takes the tile's own
    // place.
    const auto* const price = dynamic_cast<const LockedTileView*>(_tileViews.GetTileView(cell));
    return price != nullptr ? Vec3(_mapCamera.camera().ToScreen(price->PointingPlace()), 0) : PlaceOf(cell);
}

bool FirstTileUnlockTutorialAttention::CanPay(const TileIndex& cell) const
{
    return _inventory.CanOpenTile(_mapData[cell]->Cost);
}

} // namespace game
