#pragma once

#include "engine/container/Hooks.h"
#include "engine/container/Inject.h"
#include "engine/tasks/Completion.h"
#include "engine/tasks/Task.h"
#include "liveops/BaseLiveopsController.h"

#include <string_view>
#include <vector>

namespace game {

class AttentionManager;
class SceneManager;
struct SceneChangedSignal;

// Leads all live events: loads them, ends them in time, brings them what levels are worth and compares them
// with the server. Who shows events asks it which there are, and the events themselves what they show:
//     for (BaseLiveopsController* liveops : _liveopsManager.GetCurrentActiveLiveops())
//         AddIcon(liveops->Picture("token"), liveops->TokenName());
// LiveopsSignals.h has the signals that tell of changes.
class LiveopsManager : public Initializable {
public:
    void Initialize() override;

    // In the order in which BindLiveops names them.
    const std::vector<BaseLiveopsController*>& All() const { return _all; }
    // Null where there is none.
    BaseLiveopsController* Find(std::string_view id) const;
    // Events that run. Unlike BaseLiveopsController::IsActive(), this leaves out those that have ended.
    std::vector<BaseLiveopsController*> GetCurrentActiveLiveops() const;

    // Reads all events. Called while the common scene loads. An event that throws takes no part until the
    // next load.
    Task<> Load();
    bool IsLoaded() const { return _loaded.IsDone(); }
    // Compares all records with the server's. Call it after the login. If the server has newer ones, all
    // scenes are loaded anew, unless the player is in a level. False if the server hasn't answered.
    Task<bool> SendServerUpdateRequest();

    // What levels bring the events.

    // Notes which events get tokens if the next level is won: those that run now. Called when the popup
    // before the level opens. An event whose time runs out after that still gets them.
    void PromiseLevelWin();
    const std::vector<BaseLiveopsController*>& GetLevelWinPromisedLiveops() const { return _promised; }
    bool IsPromised(const BaseLiveopsController& liveops) const;
    // Gives the events their tokens for the won level, and keeps the amounts for the map to show.
    void OnLevelWin();
    // Gains from the last won level. AddLevelReturnAttentions() clears them.
    const std::vector<LiveOpsProgressData>& GetLiveOpsProgressDataOnLevelWin() const { return _won; }
    // Tokens and rewards that the player loses if he gives up the current level, the most important event
    // first.
    std::vector<LiveOpsProgressData> GetPromisedLiveOpsProgressDataOnQuit() const;

    // The event's gain from the last won level while its tokens still have to fly to the event's button. Null
    // once AddLevelReturnAttentions() has queued them.
    const LiveOpsProgressData* FindWinToShow(const BaseLiveopsController& liveops) const;
    // Call this when the player is back on the map. Queues the flights of won tokens, and the popups of
    // events that have ended.
    void AddLevelReturnAttentions();
    // Lets each event queue what the player should see at this moment on the map.
    void ProvideReminderAttentionOnCondition(ReminderAttentionCondition condition);

    // Notifications to show while the player is away.
    std::vector<BaseLiveopsController::Reminder> ProvideNotifications() const;

    // Called by each event.
    void Register(BaseLiveopsController& liveops) { _all.push_back(&liveops); }

private:
    Task<> Load(BaseLiveopsController* liveops);
    // Ends the events whose time is up, and returns them.
    std::vector<BaseLiveopsController*> EndInTime();
    void OnTimeTicked();
    void OnSceneChanged(const SceneChangedSignal& signal);
    std::vector<LiveOpsProgressData> CountLevel() const;

    AttentionManager& _attentionManager = inject;
    DatabaseManager& _databaseManager = inject;
    DateProvider& _dateProvider = inject;
    ILiveopsBackup* _backup = inject;
    LastPlayedLevelData& _lastPlayedLevelData = inject;
    SceneManager* _sceneManager = inject;
    SignalBus& _bus = inject;
    UserPrefs& _userPrefs = inject;

    std::vector<BaseLiveopsController*> _all;
    std::vector<BaseLiveopsController*> _promised;
    std::vector<LiveOpsProgressData> _won;
    Completion _loaded;
};

} // namespace game
