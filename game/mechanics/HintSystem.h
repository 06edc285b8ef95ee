#pragma once

#include "board/transactions/GameLoopSystem.h"
#include "engine/Cancellation.h"
#include "engine/Inject.h"
#include "engine/Types.h"

#include <vector>

namespace game {

class EnhancedManager;
class Level;
class TransactionManager;
struct LevelSettleData;
struct PossibleMatch;
struct PossibleMatchData;
struct SetHintStateSignal;

// Shows the player a good move when he hesitates, then the next one.
class HintSystem : public GameLoopSystem {
public:
    Task<> Initialize(const LevelParseData& level) override;
    void OnLoop() override;

    // What is shown now ends, and the player gets the full time to think again. For every touch.
    void Cancel();
    void Start() { _isStopped = false; }
    void Stop();

    // Of the hint that is shown, which ends with it.
    const Cancellation& CurrentHint() const { return _current.Token(); }

private:
    void OnHintStateSet(const SetHintStateSignal& signal);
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
    // The player has no other, whatever it is worth.
    bool _isOnlyMove = false;
    // The rest of the board to which they belong; -1 while the player isn't thinking.
    int _sortedFrame = -1;
    int _lastShown = -1;
    Seconds _waitsSince{0};
    bool _isStopped = false;
};

} // namespace game
