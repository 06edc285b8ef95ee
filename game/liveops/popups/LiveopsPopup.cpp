/*
 * Gives the popups of live events their place in the queue, their countdown and their buttons.
 * OnPopulated connects the buttons; OnPreShow starts the countdown, listens for the end of the
 * event and reports the opening. The event is looked up by the id in _data each time it is needed.
 * Derived popups that override these steps call the base version as well.
 */
#include "liveops/popups/LiveopsPopup.h"

#include "app/time/TimerService.h"
#include "engine/container/SignalBus.h"
#include "engine/text/Label.h"
#include "engine/text/Localization.h"
#include "engine/ui/Button.h"
#include "liveops/LiveopsManager.h"
#include "liveops/LiveopsSignals.h"
#include "meta/prelevel/PreLevelInvitation.h"

namespace game {

BaseLiveopsController& LiveopsPopup::Liveops() const
{
    // A missing event throws here, so callers can use the reference without a check.
    BaseLiveopsController* const liveops = _liveopsManager.Find(_data.LiveopsId);
    return liveops != nullptr ? *liveops
                              : throw std::logic_error("There is no live event '" + _data.LiveopsId + "'.");
}

std::string LiveopsPopup::ReportedName() const
{
    return _data.LiveopsId;
}

// Popups that open by themselves wait until nothing else has the player's attention, and for each other:
// events that are lost come first, then those that are won, and new ones last.
PopupProperties LiveopsPopup::Properties() const
{
    PopupProperties properties{.BlockerAlpha = 0.9f, .Layer = AttentionLayers::Home};
    // Popups with another trigger, such as back_from_play_button, leave here with the default
    // priority and group.
    if (_data.Trigger != LiveopsPopupData::TileUnlock && _data.Trigger != LiveopsPopupData::LiveopsEnded)
        return properties;
    const bool isBeginning = _data.Trigger == LiveopsPopupData::TileUnlock;
    properties.ShowType = AttentionShowType::Default;
    properties.Priority = isBeginning ? Liveops().Traits().StartedPriority : Liveops().EndedPriority();
    // A complete city decides the group but not the priority: a tile_unlock popup then goes to
    // EpisodeFinished and still has StartedPriority.
    properties.Group = _data.IsCityComplete ? AttentionGroup::EpisodeFinished
                       : isBeginning        ? AttentionGroup::LiveOpsStarted
                                            : AttentionGroup::LiveOpsEnded;
    properties.ShouldLockInputWhileInQueue = true;
    return properties;
}

Task<> LiveopsPopup::OnPopulated()
{
    if (_playButton != nullptr)
        _playButton->Clicked.Add(this, &LiveopsPopup::OnPlayClicked);
    _exitButton.Clicked.Add(this, &LiveopsPopup::OnExitClicked);
    return {};
}

Task<> LiveopsPopup::OnPreShow()
{
    // No countdown runs for an event without an end time or in a popup without a time label. The
    // callbacks rely on this test when they use _time.
    if (const std::optional<Date> end = Liveops().EndTime(); end && _time != nullptr)
        _timerService.StartCountingDown(
            this, *end, [this](const std::string& time) { _time->SetText(time); },
            [this] { _time->SetText(_localization.Find("finished")); }, TimerStringFormat::Abbr, 2);
    _bus.Subscribe(this, &LiveopsPopup::OnLiveopsDeactivated);
    _bus.Fire(AnalyticsLiveOpsPopupOpen{.Trigger = _data.Trigger,
                                        .EventName = ReportedName(),
                                        .EventSituation = static_cast<int>(Liveops().State())});
    return {};
}

void LiveopsPopup::OnPlayClicked()
{
    // The callback holds the controller and not this popup, which is dismissed right away and may
    // be gone when the player comes back. In a completed city the button just closes the popup.
    BaseLiveopsController& liveops = Liveops();
    if (!_data.IsCityComplete)
        _invitation.ShowPreLevelPopup(
            {.TriggerFrom = liveops.Traits().PreLevelTriggerFrom, .OnPreDismissed = [&liveops] {
                 liveops.ShowCurrentPopup(std::string(LiveopsPopupData::BackFromPreLevel));
             }});
    Launch(Dismiss());
}

void LiveopsPopup::OnLiveopsDeactivated(const LiveopsDeactivatedSignal& signal)
{
    if (signal.LiveopsId == _data.LiveopsId)
        OnEnded();
}

void LiveopsPopup::OnEnded()
{
    // The farewell to the city comes next. The event's end is shown after the next level.
    if (!_data.IsCityComplete)
        Liveops().ShowCurrentPopup("deactivate");
    Launch(Dismiss());
}

} // namespace game
