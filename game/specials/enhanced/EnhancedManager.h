#pragma once

#include "board/items/ItemHandle.h"
#include "engine/container/Hooks.h"
#include "engine/container/Inject.h"
#include "engine/tasks/Task.h"
#include "specials/enhanced/EnhancedSignals.h"

#include <vector>

namespace game {

class AudioManager;
class EffectsManager;
class GameplayBackgroundDarkener;
class GameplayTutorialManager;
class LastPlayedLevelData;
class LevelData;
class LevelInputSystem;
class LevelPlacementData;
class LevelStatusData;
class MeritocracyData;
class SpecialItem;
class TransactionManager;
struct EnhancedChargeGivenSignal;
struct ItemSpawnedSignal;
struct LevelParseData;
struct LevelSettleData;
struct LevelTry;
struct PossibleMatchData;

// The level's charge meter. Special items that matches make fill it. When it is full and the board rests, all
// special items are charged, and those that pop in the next move pop twice.
class EnhancedManager : public Initializable {
public:
    void Initialize() override;
    void Load(const LevelParseData& level, const LevelTry& levelTry);

    // False in the first levels, where the player doesn't have the enhanced mode yet.
    bool IsEnabled() const { return _isEnabled; }
    EnhancedPhase Phase() const { return _phase; }
    bool IsReady() const { return _phase >= EnhancedPhase::Full; }
    // Whether the meter is charging the special items or about to; the player has to wait.
    bool IsCharging() const { return _phase == EnhancedPhase::Ready || _phase == EnhancedPhase::Zapping; }
    // Whether the charge is being spent: until the board rests, charged special items and new combinations
    // pop twice.
    bool IsActive() const { return _isActive; }

    // Points that the meter still needs.
    int RequiredPoints() const { return _maxPoints - _points; }
    float FillRatio() const { return static_cast<float>(_points) / static_cast<float>(_maxPoints); }
    // Adds points that no special item has brought, as a gift.
    void Fill(int points);

    bool SpecialItemExistsOnBoard() const { return !FindSpecialItems().empty(); }

private:
    void OnItemSpawned(const ItemSpawnedSignal& signal);
    void OnChargeGiven(const EnhancedChargeGivenSignal& signal);
    void OnSpecialItemPopped();
    void OnMoveSpent();
    void OnBoardSettled();
    void OnLevelWon();

    void SetPhase(EnhancedPhase phase);
    void AddPoints(int points);
    void ShowPoints(int points);
    Task<> FlyCharge(Vec3 from, int points);

    Task<> Charge();
    Task<> ChargeSpecialItems();
    Task<> SendSpark(SpecialItem& item);
    void Uncover(const SpecialItem& item);
    bool IsCovered(const SpecialItem& item) const;

    void ReportUse();
    void Spend();
    void EndActive();
    // The special items on the board, without those that are popping.
    std::vector<SpecialItem*> FindSpecialItems() const;

    AudioManager& _audioManager = inject;
    EffectsManager& _effectsManager = inject;
    GameplayBackgroundDarkener& _darkener = inject;
    // Null on boards outside the game scene.
    GameplayTutorialManager* _tutorialManager = inject;
    IEnhancedMeter& _meter = inject;
    LastPlayedLevelData& _lastPlayedLevelData = inject;
    LevelData& _levelData = inject;
    LevelInputSystem& _levelInputSystem = inject;
    LevelPlacementData& _levelPlacementData = inject;
    LevelSettleData& _levelSettleData = inject;
    LevelStatusData& _levelStatus = inject;
    MeritocracyData& _meritocracyData = inject;
    PossibleMatchData& _possibleMatchData = inject;
    TransactionManager& _tm = inject;
    SignalBus& _bus = inject;

    bool _isEnabled = false;
    EnhancedPhase _phase = EnhancedPhase::Filling;
    bool _isActive = false;
    int _maxPoints = 1;
    int _points = 0;
    // On their way to the meter, or still owed to it.
    int _incomingCharges = 0;
    // The special item whose points last filled the meter. Null when it has left the board.
    ItemHandle _filledBy;
};

} // namespace game
