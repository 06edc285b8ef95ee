/*
 * Does what all live events have in common: assets, popups, reports, reminders and the backup on
 * the server. Derived classes keep the record and supply the state; this code reads it through
 * State() and changes it through SetState(). An event that runs out of time becomes Ended, the map
 * then queues the popup about its end, and closing that popup makes it Claimed and sends the
 * record. Two values live in UserPrefs rather than in the record: whether the event was introduced
 * and which version was sent last.
 */
#include "liveops/BaseLiveopsController.h"

#include "app/bundles/AssetBundleManager.h"
#include "app/persistence/Prefs.h"
#include "engine/Frame.h"
#include "engine/container/SignalBus.h"
#include "engine/graphics/Sprite.h"
#include "engine/text/Localization.h"
#include "liveops/ILiveopsBackup.h"
#include "liveops/LiveopsManager.h"
#include "liveops/LiveopsSignals.h"
#include "liveops/popups/LiveopsPopupData.h"
#include "meta/liveops/MetaLiveopsButtonWidget.h"
#include "ui/attention/AttentionManager.h"
#include "ui/popups/PopupManager.h"

namespace game {

// The player sees the map for a moment before the popup that tells how an event has ended. He can't touch
// anything, or he might open the same popup himself.
class LiveopsEndedAttention : public IAttention {
public:
    // Must be called before the attention is queued, since its properties and Run() both use the
    // event.
    void SetData(BaseLiveopsController& liveops) { _liveops = &liveops; }

    Task<> Run() override
    {
        co_await Delay(500ms);
        _liveops->ShowCurrentPopup(std::string(LiveopsPopupData::LiveopsEnded));
    }
    AttentionProperties GetProperties() const override
    {
        // Name and priority come from the event, so a won event can rank differently from a lost
        // one.
        return {.Name = _liveops->Id(),
                .Priority = _liveops->EndedPriority(),
                .Group = AttentionGroup::LiveOpsEnded,
                .Layer = AttentionLayers::Home,
                .ShouldLockInputWhileActive = true,
                .ShouldLockInputWhileInQueue = true};
    }

private:
    BaseLiveopsController* _liveops = nullptr;
};

void BaseLiveopsController::Initialize()
{
    _liveopsManager.Register(*this);
}

Task<> BaseLiveopsController::LoadAssets()
{
    if (!_assetBundleManager.IsBundleLoaded(Bundle()))
        co_await _assetBundleManager.LoadAssetBundle(Bundle());
}

void BaseLiveopsController::UnloadAssets()
{
    _assetBundleManager.UnloadAssetBundle(Bundle());
}

const Sprite* BaseLiveopsController::Picture(std::string_view name) const
{
    return _assetBundleManager.LoadAsset<Sprite>(Id() + "_" + std::string(name));
}

// The popup's name is made of the event's id and its state, such as "birthday_cake_starter",
// "birthday_cake_progress" or "birthday_cake_completed". An event that has ended gets the last one
// even if the player was never introduced to it. Inactive events have no popup.
void BaseLiveopsController::ShowCurrentPopup(std::string trigger)
{
    if (State() == LiveopsState::Inactive)
        return;
    const char* const kind = State() == LiveopsState::Ended || State() == LiveopsState::Claimed ? "_completed"
                             : IsIntroduced()                                                   ? "_progress"
                                                                                                : "_starter";
    _popupManager.Show(Id() + kind, LiveopsPopupData{.LiveopsId = Id(), .Trigger = std::move(trigger)});
}

// Other moments are ignored here; derived classes may override this to use them. Once the player
// has closed the popup the state is Claimed, so it isn't queued again.
void BaseLiveopsController::ProvideReminderAttention(ReminderAttentionCondition condition)
{
    if (condition != ReminderAttentionCondition::OnLevelReturn || State() != LiveopsState::Ended)
        return;
    auto& end = _attentionManager.RequestAttention<LiveopsEndedAttention>();
    end.SetData(*this);
    _attentionManager.AddInTurn(end);
}

void BaseLiveopsController::OnStarterPopupDismissed()
{
    _bus.Fire(LiveopsActivatedSignal{Id()});
}

void BaseLiveopsController::OnCompletedPopupDismissed()
{
    // The same popup can be opened again when the event is claimed. Closing it then must not
    // report or send anything a second time.
    if (State() != LiveopsState::Ended)
        return;
    // The state has to change first, so that the record which is sent already says Claimed.
    // Sending isn't awaited, and the signal doesn't depend on its success.
    SetState(LiveopsState::Claimed);
    Launch(SendToBackend());
    _bus.Fire(LiveopsCompletePopupDismissedSignal{Id()});
}

std::string BaseLiveopsController::TokenName() const
{
    return _localization.Find(Id() + "_tokens");
}

// Without steps there is nothing to work out: the given tokens are the whole progress. Events that
// keep a total have to override this.
LiveOpsProgressData BaseLiveopsController::GetLiveOpsProgressData(int tokens)
{
    return {.Liveops = this, .Progress = tokens, .TotalCollectedTokenCountWithPromised = tokens};
}

// Reading the record needs no wait, so the task that is returned has nothing left to do.
Task<> BaseLiveopsController::Init()
{
    ReadRecord();
    return {};
}

void BaseLiveopsController::OnBegun(std::map<std::string, std::string> details)
{
    // The key is the same for each run of the event. Without this reset a new run would skip its
    // introduction, because the last one has set the flag.
    _userPrefs.SetBool(IsIntroducedKey(), false);
    _bus.Fire(AnalyticsLiveopsEnterSignal{.Name = std::string(_traits.AnalyticsShortName),
                                          .Duration = DurationInMinutes(),
                                          .CustomData = std::move(details)});
}

void BaseLiveopsController::OnEnded()
{
    // Listeners hear of the end before the report goes out. OnTimesUp() has set the state by then,
    // so they already find the event Ended.
    _bus.Fire(LiveopsDeactivatedSignal{Id()});
    ReportFinish();
}

void BaseLiveopsController::ReportFinish()
{
    using FinishState = AnalyticsLiveopsFinishSignal::FinishState;
    _bus.Fire(AnalyticsLiveopsFinishSignal{.Name = std::string(_traits.AnalyticsShortName),
                                           .State = IsWon() ? FinishState::Completed : FinishState::TimedOut,
                                           .Progress = ProgressText(),
                                           .CustomData = ReportDetails()});
}

void BaseLiveopsController::OnTimesUp()
{
    SetState(LiveopsState::Ended);
    OnEnded();
}

void BaseLiveopsController::OnLevelStarted()
{
    // From now on ShowCurrentPopup() opens the progress instead of the introduction, until
    // OnBegun() resets this.
    _userPrefs.SetBool(IsIntroducedKey(), true);
}

bool BaseLiveopsController::IsIntroduced() const
{
    return _userPrefs.GetBool(IsIntroducedKey());
}

void BaseLiveopsController::UpdateButton(MetaLiveopsButtonWidget& button)
{
    button.Activate();
    // An event without an end gets a button without a countdown.
    if (const std::optional<Date> end = EndTime())
        button.CountDownTo(*end);
}

void BaseLiveopsController::ReportClaim(const std::vector<Reward>& rewards)
{
    _bus.Fire(AnalyticsLiveopsClaimSignal{.Name = std::string(_traits.AnalyticsShortName),
                                          .Rewards = rewards,
                                          .Progress = ProgressText(),
                                          .CustomData = ReportDetails()});
}

BaseLiveopsController::Reminder BaseLiveopsController::MakeReminder(Ticks delay) const
{
    // For the id "birthday_cake" the texts are "notification_birthday_cake_title" and
    // "notification_birthday_cake_body".
    const std::string term = "notification_" + Id();
    return {
        .notification = {.Title = _localization.Find(term + "_title"),
                         .Body = _localization.Find(term + "_body"),
                         .Identifier = std::string(_traits.NotificationName)},
        .Delay = delay
    };
}

Task<> BaseLiveopsController::SendToBackend()
{
    // Kept from before the wait, because the record may change while it is being saved. If version
    // 7 is sent and version 8 arises meanwhile, 7 is stored, and the next call still sends 8.
    const int count = SyncCount();
    if (_backup == nullptr || count <= _userPrefs.GetInt(LastSentSyncCountKey()))
        co_return;
    // After a failed save the stored number stays as it was, so the next call tries again.
    if (co_await _backup->Save(Id(), RecordAsJson()))
        _userPrefs.SetInt(LastSentSyncCountKey(), count);
}

} // namespace game
