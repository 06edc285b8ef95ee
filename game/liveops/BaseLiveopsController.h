#pragma once

#include "economy/Reward.h"
#include "engine/Hooks.h"
#include "engine/Inject.h"
#include "engine/Task.h"
#include "engine/data/Date.h"
#include "engine/device/Notifications.h"
#include "liveops/LiveOpsProgressData.h"
#include "meta/prelevel/PreLevelPopupData.h"

#include <map>
#include <optional>
#include <string>
#include <vector>

namespace game {

class AssetBundleManager;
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

// Saves and the server have the numbers, so they never change.
enum class LiveopsState {
    // It has never run, or waits for its tile.
    Inactive,
    Started,
    // Its time is up or its last reward was reached, but the player hasn't seen that yet.
    Ended,
    Claimed
};

// What tells one event from the others.
struct LiveopsTraits {
    // Its tile, its records and all its content are named after it: "birthday_cake", "birthday_cake_logo" ...
    std::string_view Id;
    // In reports.
    std::string_view AnalyticsShortName;
    std::string_view NotificationName;
    TriggerFrom PreLevelTriggerFrom = TriggerFrom::PlayButton;
    // Its button on the map; the lowest comes first.
    int ButtonPriority = 0;
    // Where several events are listed, the lowest comes first.
    int RewardPriority = 0;
    // The first city, which has no tile for it, tells that it comes with the next.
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
    // It runs, or the player hasn't seen its end yet.
    bool IsActive() const { return State() == LiveopsState::Started || State() == LiveopsState::Ended; }
    // Nothing for an event that has none.
    virtual std::optional<Date> EndTime() const { return std::nullopt; }
    // All that can be reached in it was reached.
    virtual bool IsWon() const { return false; }

    // The event's bundle, which has its pictures, sounds and popups. Those of active events are loaded.
    std::string Bundle() const { return "liveops_" + Id(); }
    Task<> LoadAssets();
    void UnloadAssets();
    // "logo", "button", "banner", "token", "token_flying" or "token_shadow".
    const Sprite* Picture(std::string_view name) const;

    // What the player should see of the event now. The trigger tells reports what has opened it.
    virtual void ShowCurrentPopup(std::string trigger);
    // At the end of the popup that introduces the event.
    void OnStarterPopupDismissed();
    // At the end of the popup that tells how the event has ended.
    void OnCompletedPopupDismissed();

    // Levels bring tokens to some events.
    virtual bool CollectsTokens() const { return false; }
    // How they are called: "CANDLES".
    std::string TokenName() const;
    // With the level's bet.
    virtual int CountTokens(const LastPlayedLevelData&) const { return 0; }
    virtual LiveOpsProgressData GetLiveOpsProgressData(int tokens);
    // Whether it shows over the board that it has counted this.
    virtual bool Counts(const GameplayLiveopsEventSignal&) const { return false; }

    // From here on for the LiveopsManager, the event's tile and its button.

    // Reads the record, and makes ready what else the event needs.
    virtual Task<> Init();
    // The player has paid for the event's tile. False, with a line in the log, where the tile doesn't say how
    // the event goes; then it is a building like any other.
    virtual bool OnTileUnlocked(const EpisodeTile& tile, int episodeIndex) = 0;
    virtual void AddTokens(int /*tokens*/) {}
    void OnTimesUp();
    void OnLevelStarted();
    // The event is active, and the button was made for it or shows another run of it.
    virtual void UpdateButton(MetaLiveopsButtonWidget& button);
    // What the last level has brought has flown into its button.
    virtual void OnTokensArrived(MetaLiveopsButtonWidget& /*button*/) {}
    // Queues the popup that tells how the event has ended.
    virtual void ShowEnd();
    // What the device tells a player who is away, and when.
    struct Reminder {
        Notification notification;
        Ticks Delay;
    };
    virtual std::optional<Reminder> GetNotification() const { return std::nullopt; }

    // Unless the server has this state of the record already.
    Task<> SendToBackend();
    // Takes over what the server has, where that is newer. False where it isn't, or where it can't be right.
    virtual bool UpdateDataFromServer(const std::string& record) = 0;

protected:
    virtual void ReadRecord() = 0;
    virtual void SetState(LiveopsState state) = 0;
    // Counts the changes of the record.
    virtual int SyncCount() const = 0;
    virtual std::string RecordAsJson() const = 0;

    // For reports.
    virtual int DurationInMinutes() const { return -1; }
    virtual std::string ProgressText() const { return {}; }
    virtual std::map<std::string, std::string> ReportDetails() const { return {}; }

    void OnBegun();
    void OnEnded();
    void ReportClaim(const std::vector<Reward>& rewards);
    // With the event's texts "notification_ID_title" and "_body".
    Reminder MakeReminder(Ticks delay) const;

    // Until the player has begun a level in it, an event introduces itself when he touches it.
    virtual bool IsIntroduced() const;

    AssetBundleManager& _assetBundleManager = inject;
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
