#pragma once

#include "economy/Reward.h"
#include "engine/container/Hooks.h"
#include "engine/container/Inject.h"
#include "engine/container/Listeners.h"
#include "engine/data/Date.h"
#include "engine/device/Notifications.h"
#include "engine/tasks/Task.h"
#include "liveops/LiveOpsProgressData.h"
#include "meta/prelevel/PreLevelPopupData.h"
#include "ui/attention/Attention.h"

#include <map>
#include <optional>
#include <string>
#include <vector>

namespace game {

class AssetBundleManager;
class AttentionManager;
class CommonModel;
class DatabaseManager;
class DateProvider;
class ILiveopsBackup;
class LastPlayedLevelData;
class LiveopsManager;
class MetaLiveopsButtonWidget;
class PopupManager;
class RewardManager;
class UserPrefs;
struct EpisodeTile;
struct GameplayLiveopsEventSignal;

// Saves and the server store these numbers, so they must not change.
enum class LiveopsState {
    // The event has never run, or waits for the player to build its next tile.
    Inactive,
    Started,
    // Its time is up or its last reward was reached, but the player hasn't seen that yet.
    Ended,
    Claimed
};

// Moments on the map at which events may queue something for the player to see.
enum class ReminderAttentionCondition {
    OnSessionStart,
    OnLevelReturn,
    OnApplicationFocusChangedToTrue,
    OnNavigationTabChangedToHome
};

// Fixed properties of an event.
struct LiveopsTraits {
    // Its tile, its records and all its content are named after it: "birthday_cake", "birthday_cake_logo" ...
    std::string_view Id;
    // In reports.
    std::string_view AnalyticsShortName;
    std::string_view NotificationName;
    TriggerFrom PreLevelTriggerFrom = TriggerFrom::PlayButton;
    // The priorities, among all waiting popups, of those that tell how the event begins and how it has ended.
    AttentionPriorities StartedPriority = AttentionPriorities::DefaultPopup;
    AttentionPriorities LostPriority = AttentionPriorities::DefaultPopup;
    AttentionPriorities WonPriority = AttentionPriorities::DefaultPopup;
    // Order in lists of events, lowest first.
    int RewardPriority = 0;
    // Whether the first city, which has no tile for this event, already shows its locked button.
    bool IsAnnounced = false;
};

// A live event. The player starts it by building its tile. Each kind is a service of the common scene that
// derives from this class and has a line in BindLiveops(); the LiveopsManager leads all of them. An event
// with a record derives from RecordedLiveopsController, one that collects tokens for rewards from
// StepLiveopsController.
class BaseLiveopsController : public Initializable {
public:
    explicit BaseLiveopsController(const LiveopsTraits& traits) : _traits(traits) {}
    void Initialize() override;

    const LiveopsTraits& Traits() const { return _traits; }
    std::string Id() const { return std::string(_traits.Id); }

    virtual LiveopsState State() const = 0;
    // Whether the event runs, or has ended without the player having seen that.
    bool IsActive() const { return State() == LiveopsState::Started || State() == LiveopsState::Ended; }
    // Nothing if the event has no end.
    virtual std::optional<Date> EndTime() const { return std::nullopt; }
    // Whether the player has earned the event's last reward.
    virtual bool IsWon() const { return false; }
    // Whether tokens pay its rewards step by step, as in a StepLiveopsController.
    virtual bool HasSteps() const { return false; }
    virtual int PaidSteps() const { return 0; }
    // The player has gone on with the event on another device. Popups that show its progress close.
    Listeners<> RecordReplaced;

    // The event's bundle, which has its pictures, sounds and popups. Those of active events are loaded.
    std::string Bundle() const { return "liveops_" + Id(); }
    Task<> LoadAssets();
    void UnloadAssets();
    // "logo", "button" or "token".
    const Sprite* Picture(std::string_view name) const;

    // Opens the popup that fits the event's state: introduction, progress or end. `trigger` tells reports
    // what has opened it.
    virtual void ShowCurrentPopup(std::string trigger);
    // Call this when the popup has closed that introduces a new event. Players may open it again later.
    void OnStarterPopupDismissed();
    // Call this when the popup about the event's end has closed.
    void OnCompletedPopupDismissed();

    // Whether won levels bring this event tokens.
    virtual bool CollectsTokens() const { return false; }
    // Localized name of the event's tokens: "CANDLES".
    std::string TokenName() const;
    // Tokens that the level brings, already multiplied by its bet.
    virtual int CountTokens(const LastPlayedLevelData&) const { return 0; }
    // The progress if the player got `tokens` more: the new total and the steps that it reaches. Changes
    // nothing.
    virtual LiveOpsProgressData GetLiveOpsProgressData(int tokens);
    // Whether this counts for the event. GameplayLiveopsNotifier then shows it over the board.
    virtual bool Counts(const GameplayLiveopsEventSignal&) const { return false; }

    // The rest is for the LiveopsManager, the event's tile and its button.

    // Reads the record, and makes ready what else the event needs.
    virtual Task<> Init();
    // The player has paid for the event's tile. False, with a line in the log, where the tile doesn't say how
    // the event goes; then it is a building like any other.
    virtual bool OnTileUnlocked(const EpisodeTile& tile, int episodeIndex) = 0;
    // Adds the tokens of a won level and grants the rewards that they reach, unclaimed. LiveopsManager calls
    // this within Database::Write(), so that tokens and rewards are stored together.
    virtual void AddTokens(int /*tokens*/) {}
    void OnTimesUp();
    void OnLevelStarted();
    // Fills the event's button. Called while the event is active: when the button is made, and again when the
    // event begins.
    virtual void UpdateButton(MetaLiveopsButtonWidget& button);
    // Called when the tokens of the last level arrive at the event's button.
    virtual void OnTokensArrived(MetaLiveopsButtonWidget& /*button*/) {}
    // Queues what the player should see now. By default that is how the event has ended, once he returns from
    // a level.
    virtual void ProvideReminderAttention(ReminderAttentionCondition condition);
    // The priority, among all waiting popups, of the one that tells how the event has ended.
    AttentionPriorities EndedPriority() const { return IsWon() ? _traits.WonPriority : _traits.LostPriority; }
    // A notification for a player who is away, and its delay.
    struct Reminder {
        Notification notification;
        Ticks Delay;
    };
    virtual std::optional<Reminder> GetNotification() const { return std::nullopt; }

    // Sends the record to the server, unless this version was sent before.
    Task<> SendToBackend();
    // Takes over the server's record if it is newer. False if it isn't, or if it is faulty.
    virtual bool UpdateDataFromServer(const std::string& record) = 0;

protected:
    virtual void ReadRecord() = 0;
    virtual void SetState(LiveopsState state) = 0;
    // Version of the record: grows with each change.
    virtual int SyncCount() const = 0;
    virtual std::string RecordAsJson() const = 0;

    // For reports.
    virtual int DurationInMinutes() const { return -1; }
    virtual std::string ProgressText() const { return {}; }
    // Details of the reports on the event's end and on its rewards.
    virtual std::map<std::string, std::string> ReportDetails() const { return {}; }

    // The details go into the report.
    void OnBegun(std::map<std::string, std::string> details = {});
    void OnEnded();
    // Part of OnEnded(). Reports the present record, so call it before the next event or jigsaw replaces
    // that.
    void ReportFinish();
    void ReportClaim(const std::vector<Reward>& rewards);
    // Uses the texts "notification_ID_title" and "_body".
    Reminder MakeReminder(Ticks delay) const;

    // Until this is true, ShowCurrentPopup() opens the event's introduction. By default it becomes true when
    // the player begins a level.
    virtual bool IsIntroduced() const;

    AssetBundleManager& _assetBundleManager = inject;
    AttentionManager& _attentionManager = inject;
    CommonModel& _commonModel = inject;
    DatabaseManager& _databaseManager = inject;
    DateProvider& _dateProvider = inject;
    ILiveopsBackup* _backup = inject;
    Localization& _localization = inject;
    LiveopsManager& _liveopsManager = inject;
    PopupManager& _popupManager = inject;
    RewardManager& _rewardManager = inject;
    SignalBus& _bus = inject;
    UserPrefs& _userPrefs = inject;

private:
    std::string IsIntroducedKey() const { return Id() + "_CanShowProgressPopup"; }
    std::string LastSentSyncCountKey() const { return "last_sync_count" + Id(); }

    LiveopsTraits _traits;
};

} // namespace game
