#pragma once

#include "board/items/LastPlayedLevelData.h"
#include "engine/Hooks.h"
#include "engine/Inject.h"
#include "engine/Task.h"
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
class UserPrefs;
struct EndGameOfferPopupData;

// For reports: the player was asked whether he wants to go on.
struct AnalyticsEgoSignal {
    LastPlayedLevelData::GoalCounts Goals;
    // So often he has gone on in this try.
    int Ego = 0;
    int Bet = 1;
    // Of the meter of the enhanced mode; -1 where there is none.
    float EnhancedPercentage = -1;
    bool Response = false;
    int TryCount = 0;
};

// When the last move is spent, the player may go on for coins, again and again, for more each time. If he
// doesn't want to, he is told what he loses before he does.
class EndGameOfferController : public Initializable {
public:
    void Initialize() override;

    // The board rests and no move is left.
    void OnOutOfMoves();

private:
    void OnLastMoveSpent();
    void OnLevelWon();

    Task<> Offer();
    // Whether the player takes what the popup offers, once it is closed.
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
    UserPrefs& _userPrefs = inject;

    int _step = 0;
    // From the question until he has his moves.
    bool _isOffering = false;
    bool _isBought = false;
    bool _isZoomedOut = false;
    Task<> _zoomingOut;
};

} // namespace game
