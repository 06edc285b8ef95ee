/*
 * Spreads the search over frames and starts it again whenever SettledFrame changes. Once the last
 * row is done, it either shuffles and searches anew or announces the result.
 */
#include "mechanics/PossibleMatchFinderSystem.h"

#include "board/data/LevelData.h"
#include "board/level/LevelSignals.h"
#include "board/transactions/LevelSettleData.h"
#include "engine/container/SignalBus.h"
#include "mechanics/LevelMatchData.h"
#include "mechanics/PossibleMatchController.h"
#include "mechanics/PossibleMatchData.h"
#include "mechanics/ShuffleController.h"

namespace game {

using SearchState = PossibleMatchData::SearchState;

void PossibleMatchFinderSystem::OnLoop()
{
    if (!_levelSettleData.IsSettled)
        return;
    if (_settledFrame != _levelSettleData.SettledFrame)
        Reset();
    else if (_possibleMatchData.State == SearchState::Ready)
        return;

    _settledFrame = _levelSettleData.SettledFrame;
    _possibleMatchData.State = SearchState::WorkInProgress;
    _possibleMatchController.FindInRow(_nextRow++);
    if (_nextRow == _levelData.Height())
        OnAllFound();
}

void PossibleMatchFinderSystem::Reset()
{
    _possibleMatchData.State = SearchState::Reset;
    _possibleMatchData.PossibleMatches.clear();
    // The search reads LevelMatchData, so it has to be synced before the first row.
    _levelMatchData.Initialize();
    _nextRow = 0;
}

void PossibleMatchFinderSystem::OnAllFound()
{
    _possibleMatchData.State = SearchState::Ready;
    if (!_possibleMatchData.HasMoveWorthPlaying() && _shuffleController.Shuffle()) {
        // SettledFrame may be the same in the next loop; as State is no longer Ready, the search
        // still goes on from row 0.
        Reset();
        return;
    }
    // Discoball moves count here, though they didn't prevent the attempt to shuffle.
    _bus.Fire(PossibleMovesFoundSignal{.HasPossibleMove = !_possibleMatchData.PossibleMatches.empty()});
}

} // namespace game
