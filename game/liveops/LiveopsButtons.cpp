/*
 * Keeps the buttons of the live events in step with a state that is worked out anew from the
 * event, the map and the city. After a first pass over the events, signals about a single event
 * run the same update for it alone. The update may wait for assets, so a button can appear later
 * than the call that asked for it.
 */
#include "liveops/LiveopsButtons.h"

#include "economy/CommonModel.h"
#include "engine/container/SignalBus.h"
#include "liveops/LiveopsManager.h"
#include "liveops/LiveopsSignals.h"
#include "meta/liveops/MetaLiveopsButtonWidget.h"
#include "meta/liveops/MetaLiveopsButtons.h"
#include "meta/map/episodes/EpisodeContentManager.h"
#include "meta/map/episodes/MapData.h"

namespace game {

namespace {

// Newcomers have enough to look at.
constexpr int firstLevelWithAnnouncements = 4;

} // namespace

void LiveopsButtons::Initialize()
{
    // Update leaves a hidden event early and unloads nothing, so its assets are let go here.
    for (BaseLiveopsController* const liveops : _liveopsManager.All())
        if (StateOf(*liveops) == State::Hidden)
            liveops->UnloadAssets();
    _bus.Subscribe(this, &LiveopsButtons::OnLiveopsChanged<LiveopsActivatedSignal>);
    _bus.Subscribe(this, &LiveopsButtons::OnLiveopsChanged<LiveopsCompletePopupDismissedSignal>);
    for (BaseLiveopsController* const liveops : _liveopsManager.All())
        Launch(Update(liveops));
}

MetaLiveopsButtonWidget* LiveopsButtons::Of(const BaseLiveopsController& liveops) const
{
    const auto found = _buttons.find(&liveops);
    return found != _buttons.end() ? found->second.Get() : nullptr;
}

LiveopsButtons::State LiveopsButtons::StateOf(const BaseLiveopsController& liveops) const
{
    if (liveops.IsActive())
        return State::Active;
    const TileData* const tile = _mapData.FindTile(liveops.Traits().Id);
    if (tile != nullptr && !_mapData.IsUnlocked(tile->tileIndex))
        return State::Locked;
    const bool isNews = liveops.Traits().IsAnnounced && liveops.State() == LiveopsState::Inactive;
    if (isNews && _episodeContent.IsFirstEpisode(_mapData.Id()) &&
        _commonModel.CurrentLevelIndex() >= firstLevelWithAnnouncements)
        return State::Announced;
    return State::Hidden;
}

template <class Signal> void LiveopsButtons::OnLiveopsChanged(const Signal& signal)
{
    Launch(Update(_liveopsManager.Find(signal.LiveopsId)));
}

Task<> LiveopsButtons::Update(BaseLiveopsController* liveops)
{
    const State state = StateOf(*liveops);
    // The reference outlasts the wait below, since a std::map doesn't move its entries when others
    // are added.
    Handle<MetaLiveopsButtonWidget>& button = _buttons[liveops];
    // An event from the last city may end before its tile in this city is built. Its button is then made
    // anew, since it has to look locked.
    const bool isOver = state != State::Active && button && !button->IsLocked();
    if (state == State::Hidden || isOver) {
        _columns.Remove(button.Get());
        button = {};
    }
    if (state == State::Hidden)
        co_return;
    if (!button)
        co_await liveops->LoadAssets();
    // Asked again, because another update of the same event may have made the button during the
    // wait. Without this there could be two.
    if (!button) {
        button = _columns.Add(liveops->Id() + "_ui_button");
        if (!button)
            co_return;
        button->Clicked.Add([liveops] { liveops->ShowCurrentPopup("widget"); });
    }
    // A locked event needs no call here, as a new button already looks locked.
    if (state == State::Active)
        liveops->UpdateButton(*button);
    else if (state == State::Announced)
        button->SetAsFirstLevelDemo();
}

} // namespace game
