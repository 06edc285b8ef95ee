/*
 * Ties a map tile to the live event with the same id: unlocking the tile starts the event, and the
 * building, the countdown and clicks follow its state. OnUnlockRecorded() has to run first, since
 * it sets _hasStarted, on which PreUnlock() and AnimateTileProgressOnUnlocked() depend; the former
 * opens an attention that the latter completes. Once the event is over, LeaveRemains() swaps the
 * building with animations, prompted by signals, while Init() puts the remains in place directly
 * if the event was over before. A content check at the end looks for the assets that are found by
 * the event's id.
 */
#include "liveops/tiles/LiveopsTile.h"

#include "app/bundles/AssetBundleManager.h"
#include "app/time/DateProvider.h"
#include "engine/Frame.h"
#include "engine/assets/ContentCheck.h"
#include "engine/container/SignalBus.h"
#include "engine/graphics/Sprite.h"
#include "engine/scene/Object.h"
#include "engine/scene/Template.h"
#include "liveops/LiveopsManager.h"
#include "liveops/LiveopsSignals.h"
#include "liveops/popups/LiveopsPopupData.h"
#include "meta/liveops/MetaLiveopsButtonWidget.h"
#include "meta/map/episodes/EpisodeContentManager.h"
#include "meta/map/episodes/MapData.h"
#include "meta/map/tiles/MapTileViewManager.h"
#include "meta/map/tiles/TilePopupAttention.h"
#include "meta/map/tiles/TileVisual.h"
#include "meta/map/tiles/TimerTileView.h"
#include "ui/attention/AttentionManager.h"
#include "ui/popups/Popup.h"
#include "ui/popups/PopupManager.h"

#include <algorithm>
#include <fmt/format.h>
#include <utility>

namespace game {

REGISTER_COMPONENT(LiveopsTile, Tile);

namespace {

// The tile of an event with steps changes only when the player has seen the popup about its end.
bool IsOver(const BaseLiveopsController& liveops)
{
    return liveops.State() == LiveopsState::Claimed ||
           (liveops.State() == LiveopsState::Ended && !liveops.HasSteps());
}

} // namespace

// The building of an event that is over changes before the next popup covers it: several events may have
// ended while the player was in a level.
class LiveopsTileChangeAttention : public IAttention {
public:
    void SetData(LiveopsTile& tile) { _tile = &tile; }

    Task<> Run() override { return _tile->LeaveRemains(); }
    AttentionProperties GetProperties() const override
    {
        return {.Name = _tile->Data().Id + "_tile",
                .ShowType = AttentionShowType::UserInput,
                .Layer = AttentionLayers::Home};
    }

private:
    // Has to be set through SetData() before the attention is started, because Run() and
    // GetProperties() both dereference it.
    LiveopsTile* _tile = nullptr;
};

BaseLiveopsController* LiveopsTile::Liveops() const
{
    return _liveopsManager.Find(Data().Id);
}

Task<> LiveopsTile::Init(Parts parts)
{
    // Uses parts.Data and not Data(), because Tile::Init() hasn't received the parts yet.
    const BaseLiveopsController* const liveops = _liveopsManager.Find(parts.Data->Id);
    const bool isBuilt = _mapData.IsUnlocked(parts.Data->tileIndex);
    _isOver = isBuilt && liveops != nullptr && IsOver(*liveops);
    if (_isOver && !_remains.empty()) {
        // Swapped before Tile::Init(), so that the base class gets the remains as its building and
        // no change is animated.
        parts.Building->object().Destroy();
        parts.Building = &MakeRemains();
    }
    co_await Tile::Init(parts);
    // Comes after Tile::Init(), as the pose is set on Visual(), and after _isOver is known, as a
    // building whose event is over keeps its pose.
    if (isBuilt)
        ShowSteps();
    _bus.Subscribe(this, &LiveopsTile::OnLiveopsActivated);
    _bus.Subscribe(this, &LiveopsTile::OnLiveopsDeactivated);
    _bus.Subscribe(this, &LiveopsTile::OnLiveopsCompletePopupDismissed);
}

TileVisual& LiveopsTile::MakeRemains()
{
    return _assetBundleManager.LoadAsset<Template>(_remains)->Make<TileVisual>(_container, &transform());
}

void LiveopsTile::OnUnlockRecorded()
{
    BaseLiveopsController* const liveops = Liveops();
    // Stays false if there is no such event or it couldn't begin. The later stages of unlocking
    // then leave the event out, which also lets them use Liveops() without a null test.
    _hasStarted =
        liveops != nullptr && liveops->OnTileUnlocked(Data(), _episodeContent.GetCurrentEpisodeIndex());
}

void LiveopsTile::PreUnlock()
{
    if (!_hasStarted)
        return;
    Launch(Liveops()->SendToBackend());
    // Kept in a member because AnimateTileProgressOnUnlocked() has to complete this attention
    // later.
    _unlockAttention = &_attentionManager.RequestAttention<TilePopupAttention>();
    _attentionManager.AddAndStart(*_unlockAttention);
}

Task<> LiveopsTile::Unlock()
{
    ShowSteps();
    return Tile::Unlock();
}

Task<> LiveopsTile::AnimateTileProgressOnUnlocked(Seconds delay)
{
    if (!_hasStarted)
        co_return;
    BaseLiveopsController& liveops = *Liveops();
    co_await liveops.LoadAssets();
    // When the token of the city's progress lands.
    co_await Delay(delay + 1s);
    const LiveopsPopupData data{.LiveopsId = liveops.Id(),
                                .Trigger = std::string(LiveopsPopupData::TileUnlock),
                                .IsCityComplete = _mapData.IsAllTilesUnlocked()};
    // May be null. No popup can be dismissed then, so the controller is told directly that the
    // introduction is over.
    Popup* const introduction = co_await _popupManager.GetPopup(liveops.Id() + "_starter", data);
    if (introduction != nullptr)
        _popupManager.ShowPopup(*introduction);
    else
        liveops.OnStarterPopupDismissed();
    // Completed with or without a popup, and before the wait for its dismissal, as nothing else in
    // this class ends the attention from PreUnlock().
    _unlockAttention->IsOver.Complete();
    // The farewell to a complete city begins when this task ends.
    if (introduction != nullptr)
        co_await introduction->Dismissed();
}

void LiveopsTile::ShowSteps()
{
    const BaseLiveopsController* const liveops = Liveops();
    // Poses count from 1 and stop at the last: with 4 poses, no paid step gives "step_1", 2 paid
    // steps give "step_3", and 3 or more give "step_4".
    if (_stepPoses > 0 && liveops != nullptr && !_isOver)
        Visual().SetPose(fmt::format("step_{}", std::min(liveops->PaidSteps() + 1, _stepPoses)));
}

void LiveopsTile::OnClicked()
{
    Tile::OnClicked();
    BaseLiveopsController* const liveops = Liveops();
    if (liveops != nullptr && liveops->IsActive()) {
        liveops->ShowCurrentPopup("tile");
        return;
    }
    // The dice board has reports of its own.
    if (liveops != nullptr && liveops->HasSteps())
        _bus.Fire(AnalyticsLiveOpsPopupOpen{.Trigger = "tile",
                                            .EventName = liveops->Id(),
                                            .EventSituation = static_cast<int>(liveops->State())});
    ShowLocalizedSlidingText("liveops_game_ended_sliding_text");
}

// An event that was won early keeps its countdown until the player has seen the popup about that.
std::string LiveopsTile::TileViewAssetName() const
{
    const BaseLiveopsController* const liveops = Liveops();
    // An empty EndTime() compares as less than any date, so an event without an end gets no
    // countdown.
    const bool hasTime =
        liveops != nullptr && liveops->IsActive() && liveops->EndTime() > _dateProvider.Now();
    return hasTime ? "timer_tile_view" : "";
}

Task<> LiveopsTile::ShowTime()
{
    // A view that is already there is kept, so a repeated call doesn't play its entry again.
    if (_tileViews.GetTileView(Cell()) != nullptr)
        co_return;
    co_await _tileViews.SetTileView(Cell(), MapTileViewManager::Enter::AtOnce);
    // The cast gives null if there is no view or one of another type, and nothing counts down
    // then. The end time can be dereferenced because TileViewAssetName() asks for a timer only
    // when there is one.
    if (auto* const view = dynamic_cast<TimerTileView*>(_tileViews.GetTileView(Cell()))) {
        view->CountDownTo(*Liveops()->EndTime());
        co_await view->PlayEnterAnimation();
    }
}

void LiveopsTile::OnLiveopsActivated(const LiveopsActivatedSignal& signal)
{
    if (signal.LiveopsId == Data().Id && _mapData.IsUnlocked(Cell()))
        ShowTileView();
}

// The building of an event that was won on the map changes with LiveopsCompletePopupDismissedSignal.
void LiveopsTile::OnLiveopsDeactivated(const LiveopsDeactivatedSignal& signal)
{
    if (signal.LiveopsId == Data().Id && _mapData.IsUnlocked(Cell()) &&
        Liveops()->State() == LiveopsState::Ended)
        Launch(LeaveRemains());
}

void LiveopsTile::OnLiveopsCompletePopupDismissed(const LiveopsCompletePopupDismissedSignal& signal)
{
    if (signal.LiveopsId != Data().Id || !_mapData.IsUnlocked(Cell()))
        return;
    // The countdown goes at once, while the change of the building is left to the attention
    // manager.
    Launch(_tileViews.RemoveTileView(Cell()));
    auto& change = _attentionManager.RequestAttention<LiveopsTileChangeAttention>();
    change.SetData(*this);
    _attentionManager.AddAndStart(change);
}

Task<> LiveopsTile::LeaveRemains()
{
    // The flag is set before the first wait, so a second signal during the animations returns here
    // and the building is replaced only once. It is set even without remains, which stops
    // ShowSteps() from changing the pose.
    if (std::exchange(_isOver, true) || _remains.empty())
        co_return;
    // The event may end while its tile is being built.
    co_await WaitUntilBuilt();
    // Visual() is the old building here and the remains after ReplaceBuilding(), so the two
    // animations belong to different objects.
    co_await Visual().PlayExitAnimation();
    ReplaceBuilding(MakeRemains());
    co_await Visual().PlayUnlockAnimation();
}

namespace {

// All that the map asks for by the id of an event's tile.
void CheckLiveops(ContentCheck& check)
{
    constexpr std::string_view ending = "_tile";
    for (const std::string& name : check.Keys<Template>()) {
        // The name alone isn't enough, as other tiles may have the same ending; the template must
        // also carry a LiveopsTile.
        if (!name.ends_with(ending) || !check.Has<LiveopsTile>(name))
            continue;
        check.Where = name;
        // "cake_tile" gives "cake", so "cake_ui_button", "popup_cake_starter" and "cake_logo" are
        // expected.
        const std::string id = name.substr(0, name.size() - ending.size());
        check.Expect<MetaLiveopsButtonWidget>(id + "_ui_button");
        check.Expect<Popup>("popup_" + id + "_starter");
        check.Expect<Sprite>(id + "_logo");
    }
}

REGISTER_CHECK(CheckLiveops);

} // namespace

} // namespace game
