#pragma once

#include "board/transactions/GameLoopSystem.h"
#include "engine/Types.h"
#include "engine/container/Inject.h"
#include "engine/tasks/Cancellation.h"

#include <vector>

namespace game {

class EnhancedManager;
class Level;
class TransactionManager;
struct EnhancedPhaseChangedSignal;
struct LevelSettleData;
struct PossibleMatch;
struct PossibleMatchData;
struct SetHintStateSignal;

// Shows the player a good move when he hesitates, then the next one.
class HintSystem : public GameLoopSystem {
public:
    Task<> Initialize(const LevelParseData& level) override;
    void OnLoop() override;

    // Ends the current hint and begins the wait for the next one anew. Call it whenever the player tries a
    // move. The wait for the first hint goes on.
    void Cancel();
    // Keeps hints off until Start() is called for the same owner. The wait for the next one goes on
    // meanwhile. SetHintStateSignal does the same for classes that don't know the HintSystem.
    void Stop(const void* owner);
    void Start(const void* owner) { std::erase(_stoppers, owner); }
    bool IsStoppedByOthers(const void* owner) const;

    // Cancelled when the hint that is shown now has to end.
    const Cancellation& CurrentHint() const { return _current.Token(); }

private:
    void WaitAnew();
    void OnHintStateSet(const SetHintStateSignal& signal);
    void OnEnhancedPhaseChanged(const EnhancedPhaseChangedSignal& signal);
    void Sort();
    Seconds GetDelay() const;
    void ShowNext();

    EnhancedManager& _enhancedManager = inject;
    PossibleMatchData& _possibleMatchData = inject;
    Level& _level = inject;
    LevelSettleData& _levelSettleData = inject;
    TransactionManager& _tm = inject;
    SignalBus& _bus = inject;

    CancellationSource _current;
    // The best ones first; those that aren't worth a hint are left out.
    std::vector<const PossibleMatch*> _moves;
    // Whether the board has only one match or combination: its hint comes sooner.
    bool _isOnlyMove = false;
    // The LevelSettleData::SettledFrame for which _moves was sorted; -1 where it has to be sorted anew.
    int _sortedFrame = -1;
    int _lastShown = -1;
    Seconds _waitsSince{0};
    // The owners of the signals that have switched hints off and not on again, each once.
    std::vector<const void*> _stoppers;
};

} // namespace game
