#pragma once

#include "engine/Completion.h"
#include "engine/Hooks.h"
#include "engine/Inject.h"
#include "engine/Task.h"
#include "liveops/BaseLiveopsController.h"

#include <string_view>
#include <vector>

namespace game {

class AttentionManager;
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
    // Those that run.
    std::vector<BaseLiveopsController*> GetCurrentActiveLiveops() const;

    // When the common scene is loaded. An event that fails takes no part until the next time.
    Task<> Load();
    bool IsLoaded() const { return _loaded.IsDone(); }
    // After the login. Where the server has newer records, all scenes are loaded anew.
    Task<> SendServerUpdateRequest();

    // Levels.

    // What would get something for the next level, for the popup before it.
    std::vector<BaseLiveopsController*> GetLevelWinPromisedLiveops() const;
    // Settles what the level that is being played brings something, also if it ends meanwhile.
    void PromiseLevelWin() { _promised = GetLevelWinPromisedLiveops(); }
    bool IsPromised(const BaseLiveopsController& liveops) const;
    // Gives the events what the level has brought.
    void OnLevelWin();
    // What the last won level has brought. It is forgotten when the map has shown it.
    const std::vector<LiveOpsProgressData>& GetLiveOpsProgressDataOnLevelWin() const { return _won; }
    // What the player loses with the level, the most important first.
    std::vector<LiveOpsProgressData> GetPromisedLiveOpsProgressDataOnQuit() const;

    bool HasWinToShow(const BaseLiveopsController& liveops) const;
    // Back on the map, what was won flies into the events, and those that are over say so.
    void AddLevelReturnAttentions();

    // For the device to show while the player is away.
    std::vector<BaseLiveopsController::Reminder> ProvideNotifications() const;

    // For the events.
    void Register(BaseLiveopsController& liveops) { _all.push_back(&liveops); }

private:
    Task<> Load(BaseLiveopsController* liveops);
    // The answer has those whose time is up.
    std::vector<BaseLiveopsController*> EndInTime();
    void OnTimeTicked();
    void OnSceneChanged(const SceneChangedSignal& signal);
    std::vector<LiveOpsProgressData> CountLevel() const;

    AttentionManager& _attentionManager = inject;
    DatabaseManager& _databaseManager = inject;
    DateProvider& _dateProvider = inject;
    ILiveopsBackup* _backup = inject;
    LastPlayedLevelData& _lastPlayedLevelData = inject;
    SignalBus& _bus = inject;
    UserPrefs& _userPrefs = inject;

    std::vector<BaseLiveopsController*> _all;
    std::vector<BaseLiveopsController*> _promised;
    std::vector<LiveOpsProgressData> _won;
    Completion _loaded;
};

} // namespace game
