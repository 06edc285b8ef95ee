#pragma once

#include "boosters/BoosterSignals.h"
#include "engine/Forward.h"
#include "engine/container/Hooks.h"
#include "engine/container/Inject.h"
#include "engine/tasks/Task.h"

namespace game {

class AudioManager;
class BoosterPrices;
class BoosterScreen;
class Freebies;
class GameplayBackgroundDarkener;
class LastPlayedLevelData;
class Level;
class LevelInputSystem;
class LevelPlacementData;
class LevelStatusData;
class PlayerInventoryModel;
class PopupManager;
class ServerManager;
class TransactionManager;
struct GameDemoModel;
struct LevelSettleData;
struct PossibleMatchData;

// Sells and starts the boosters of a level: hammer, cutter, chilibomb and ladle. A booster's button fires
// BoosterSelectedSignal. The player pays if he owns none, and aims the hammer and the cutter on the
// BoosterScreen. Then BoosterUseRequestSignal starts the booster's transaction, which answers with
// BoosterUseResponseSignal. A success uses up the booster.
class BoosterManager : public Initializable {
public:
    void Initialize() override;

    // -1 for items that aren't in-game boosters.
    int GetBoosterCoinCost(int boosterId) const;

    // The board rests, its moves are known, and the player could make one now.
    bool CanUseBooster() const;

    // Shows the BoosterScreen in place of the game's screen until the booster is used or cancelled. Boosters
    // that aren't aimed call this themselves, once they know that they can begin.
    void ShowBoosterScreen(int boosterId);

private:
    void OnBoosterSelected(const BoosterSelectedSignal& signal);
    void OnBoosterSelectionCancelled();
    void OnBoosterUseRequested(const BoosterUseRequestSignal& signal);
    void OnBoosterUseResponse(const BoosterUseResponseSignal& signal);

    bool IsFree(int boosterId) const;
    // False where the player lacks the coins.
    bool TryBuy(int boosterId);
    void OpenShop(int boosterId);
    void OnPostPurchase(int boosterId);
    void UseBooster(int boosterId);
    void Consume(int boosterId);
    Task<> ShowGameScreenAfter(Seconds delay);
    Task<> ShowGameScreen();

    AudioManager& _audioManager = inject;
    BoosterPrices& _boosterPrices = inject;
    BoosterScreen& _boosterScreen = inject;
    Freebies& _freebies = inject;
    GameDemoModel& _demoModel = inject;
    GameplayBackgroundDarkener& _darkener = inject;
    LastPlayedLevelData& _lastPlayedLevelData = inject;
    Level& _level = inject;
    LevelInputSystem& _levelInputSystem = inject;
    LevelPlacementData& _levelPlacementData = inject;
    LevelSettleData& _levelSettleData = inject;
    LevelStatusData& _levelStatus = inject;
    PlayerInventoryModel& _inventory = inject;
    PopupManager& _popupManager = inject;
    PossibleMatchData& _possibleMatchData = inject;
    ServerManager& _serverManager = inject;
    SignalBus& _bus = inject;
    TransactionManager& _tm = inject;

    bool _isScreenShown = false;
};

} // namespace game
