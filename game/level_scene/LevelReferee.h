#pragma once

#include "engine/Forward.h"
#include "engine/Hooks.h"
#include "engine/Inject.h"
#include "engine/Task.h"

namespace game {

class CommonModel;
class EnhancedManager;
class GameplayCameraManager;
class ILevelScreen;
class LastPlayedLevelData;
class LevelRewards;
class LevelStatusData;
class PlayerInventoryModel;
class PopupManager;
class SceneManager;
class TransactionManager;
class UserPrefs;
class WinStreakController;
struct GameDemoModel;
struct LevelLostSignal;
struct LevelSettleData;
struct LevelWonSignal;
struct PossibleMovesFoundSignal;

// Notices when the level can't go on, gives the player what he has won or lost by it, and leads on.
class LevelReferee : public Initializable {
public:
    void Initialize() override;

private:
    void OnPossibleMovesFound(const PossibleMovesFoundSignal& signal);
    void OnNoPossibleMove();

    void OnLevelWon(const LevelWonSignal&);
    // Nothing is left to be seen on the board, not even moves that turn into money.
    bool IsEndSeen() const;
    Task<> Celebrate();
    // For those who try out the level.
    Task<> PlayAgain();
    void OnLevelLost(const LevelLostSignal& signal);
    void AskToTryAgain(std::string_view reason);
    void NoteResult(bool isWon);

    CommonModel& _commonModel = inject;
    EnhancedManager& _enhancedManager = inject;
    GameDemoModel& _demoModel = inject;
    GameplayCameraManager& _cameraManager = inject;
    ILevelScreen& _screen = inject;
    LastPlayedLevelData& _lastPlayedLevelData = inject;
    LevelRewards& _levelRewards = inject;
    LevelSettleData& _levelSettleData = inject;
    LevelStatusData& _levelStatus = inject;
    Localization& _localization = inject;
    PlayerInventoryModel& _inventory = inject;
    PopupManager& _popupManager = inject;
    SceneManager& _sceneManager = inject;
    SignalBus& _bus = inject;
    TransactionManager& _tm = inject;
    UserPrefs& _userPrefs = inject;
    WinStreakController& _winStreakController = inject;
};

} // namespace game
