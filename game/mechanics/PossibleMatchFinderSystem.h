#pragma once

#include "board/transactions/GameLoopSystem.h"
#include "engine/container/Inject.h"

namespace game {

class LevelData;
class LevelMatchData;
class PossibleMatchController;
class ShuffleController;
struct LevelSettleData;
struct PossibleMatchData;

// Looks for the player's moves whenever the board has come to rest, a row in each frame, and shuffles a board
// that has none worth playing.
class PossibleMatchFinderSystem : public GameLoopSystem {
public:
    void OnLoop() override;

private:
    void Reset();
    void OnAllFound();

    LevelData& _levelData = inject;
    LevelMatchData& _levelMatchData = inject;
    LevelSettleData& _levelSettleData = inject;
    PossibleMatchController& _possibleMatchController = inject;
    PossibleMatchData& _possibleMatchData = inject;
    ShuffleController& _shuffleController = inject;
    SignalBus& _bus = inject;

    int _nextRow = 0;
    // The LevelSettleData::SettledFrame to which this search belongs.
    int _settledFrame = -1;
};

} // namespace game
