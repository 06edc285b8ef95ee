#pragma once

#include "board/level/LastPlayedLevelData.h"
#include "engine/container/Hooks.h"
#include "engine/container/Inject.h"
#include "engine/tasks/Task.h"
#include "level_scene/offer/EndGameOffer.h"

#include <string>

namespace game {

class AudioManager;
class EnhancedManager;
class Freebies;
class GameplayCameraManager;
class ILevelScreen;
class LevelStatusData;
class PlayerInventoryModel;
class PopupManager;
class ProgressAtStake;
class SettingsModel;
class TransactionManager;
struct EndGameOfferPopupData;

// For reports: the player's answer to an end-game offer.
struct AnalyticsEgoSignal {
    LastPlayedLevelData::GoalCounts Goals;
    // How many offers the player has taken in this try. "Ego" stands for end-game offer.
    int Ego = 0;
    int Bet = 1;
    // Fill ratio of the enhanced mode's meter; -1 without one.
    float EnhancedPercentage = -1;
    bool Response = false;
    int TryCount = 0;
};

// When the last move is spent, the player may go on for coins, again and again, for more each time. If he
// doesn't want to, he is told what he loses before he does.
class EndGameOfferController : public Initializable {
public:
    void Initialize() override;

    // Call this when the board rests and no move is left.
    void OnOutOfMoves();

private:
    void OnLastMoveSpent();

    Task<> Offer();
    // Shows the offer in this popup, waits until it closes, and returns whether the player has bought.
    Task<bool> AskIn(std::string popup, EndGameOfferPopupData data);
    // False where he lacks the coins.
    bool TryToBuy(const EndGameOffer& offer);
    Task<> GoOn(EndGameOffer offer);
    void GiveUp();
    enum class Answer { Bought, Declined };
    void Report(Answer answer);

    AudioManager& _audioManager = inject;
    EnhancedManager& _enhancedManager = inject;
    Freebies& _freebies = inject;
    GameplayCameraManager& _cameraManager = inject;
    ILevelScreen& _screen = inject;
    LastPlayedLevelData& _lastPlayedLevelData = inject;
    LevelStatusData& _levelStatus = inject;
    PlayerInventoryModel& _inventory = inject;
    PopupManager& _popupManager = inject;
    ProgressAtStake& _progressAtStake = inject;
    SettingsModel& _settings = inject;
    SignalBus& _bus = inject;
    TransactionManager& _tm = inject;

    int _step = 0;
    // True from OnOutOfMoves() until the bought moves are added.
    bool _isOffering = false;
    bool _isBought = false;
    bool _isZoomedOut = false;
    Task<> _zoomingOut;
};

} // namespace game
