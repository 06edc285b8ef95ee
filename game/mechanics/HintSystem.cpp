/*
 * Offers hints while the board rests and the player may act. OnLoop() restarts the wait as long as
 * that isn't so, ranks the found moves once per settled board with Sort(), and lets ShowNext()
 * start a HintAnimationTransaction for them in turn. The animation holds the token of
 * CurrentHint(), through which Cancel() ends it.
 */
#include "mechanics/HintSystem.h"

#include "board/data/ItemId.h"
#include "board/level/Level.h"
#include "board/transactions/LevelSettleData.h"
#include "board/transactions/TransactionManager.h"
#include "engine/Log.h"
#include "engine/Time.h"
#include "engine/container/SignalBus.h"
#include "mechanics/HintAnimationTransaction.h"
#include "mechanics/PossibleMatchData.h"
#include "specials/enhanced/EnhancedManager.h"
#include "specials/enhanced/EnhancedSignals.h"

#include <algorithm>
#include <functional>
#include <utility>

namespace game {

namespace {

int GetPoints(int specialItemId)
{
    // The steps of ten let the stronger item of a combination decide: TNT with Rocket gives 110,
    // TNT with Helibomb 101, two Rockets 20. Merges share the scale, so making a Discoball (1000)
    // ranks above combining two TNTs (200).
    switch (specialItemId) {
    case ItemId::Discoball:
        return 1000;
    case ItemId::TNT:
        return 100;
    case ItemId::Rocket:
        return 10;
    case ItemId::Helibomb:
        return 1;
    default:
        return 0;
    }
}

int GetPoints(const PossibleMatch& move)
{
    if (move.Result == SwapResult::Combo)
        return GetPoints(move.FromId) + GetPoints(move.ToId);
    return move.Result == SwapResult::Merge ? GetPoints(move.Match.MatchType) : 0;
}

} // namespace

Task<> HintSystem::Initialize(const LevelParseData&)
{
    _bus.Subscribe(this, &HintSystem::OnHintStateSet);
    _bus.Subscribe(this, &HintSystem::OnEnhancedPhaseChanged);
    WaitAnew();
    co_return;
}

void HintSystem::OnLoop()
{
    if (!_levelSettleData.IsSettled || _possibleMatchData.State != PossibleMatchData::SearchState::Ready ||
        !_level.IsValidInputState()) {
        // Also marks _moves as outdated, since it points into the results of a search that may be
        // replaced before the board rests again.
        WaitAnew();
        return;
    }
    if (!_stoppers.empty())
        return;
    // Has to precede the check of the delay, which depends on what Sort() finds out.
    if (_sortedFrame != _levelSettleData.SettledFrame)
        Sort();
    if (!_moves.empty() && Time::Now() >= _waitsSince + GetDelay())
        ShowNext();
}

void HintSystem::Cancel()
{
    // A hint may still play when the moves have been sorted anew since.
    _current.Cancel();
    // The next hint needs a token that isn't cancelled yet.
    _current.Renew();
    // A touch before the first hint doesn't put it off.
    if (std::exchange(_lastShown, -1) >= 0)
        WaitAnew();
}

void HintSystem::WaitAnew()
{
    _sortedFrame = -1;
    _waitsSince = Time::Now();
}

void HintSystem::Stop(const void* owner)
{
    Cancel();
    if (std::ranges::count(_stoppers, owner) == 0)
        _stoppers.push_back(owner);
}

bool HintSystem::IsStoppedByOthers(const void* owner) const
{
    return std::ranges::any_of(_stoppers, [owner](const void* stopper) { return stopper != owner; });
}

void HintSystem::OnHintStateSet(const SetHintStateSignal& signal)
{
    if (signal.IsEnabled)
        Start(signal.Owner);
    else
        Stop(signal.Owner);
}

// A gift may fill the meter while the board rests, and then other moves are worth a hint.
void HintSystem::OnEnhancedPhaseChanged(const EnhancedPhaseChangedSignal& signal)
{
    if (signal.Phase != EnhancedPhase::Full)
        return;
    Cancel();
    // Cancel() leaves the order of the moves alone when no hint was shown, so it is marked as
    // outdated here too.
    _sortedFrame = -1;
}

void HintSystem::Sort()
{
    _sortedFrame = _levelSettleData.SettledFrame;
    _lastShown = -1;
    _moves.clear();
    // While special items are charged, only combining them is worth a hint.
    const bool isOnlyCombos = _enhancedManager.IsReady();
    // Combinations pass in any case, popping a special item by itself never does.
    for (const PossibleMatch& move : _possibleMatchData.PossibleMatches)
        if (move.Result == SwapResult::Combo || (move.Result != SwapResult::SpecialItemPop && !isOnlyCombos))
            _moves.push_back(&move);
    // Counted before plain matches are dropped below: one merge beside two plain matches isn't the
    // only move, though it alone remains.
    _isOnlyMove = _moves.size() == 1;
    // Of equal moves the last found, which is the lowest on the board, comes first.
    std::ranges::sort(_moves, std::greater(),
                      [](const PossibleMatch* move) { return std::pair(GetPoints(*move), move); });
    // Plain matches score 0, so with one in front there is nothing better to show.
    if (!_moves.empty() && _moves.front()->Result != SwapResult::DefaultMatch)
        std::erase_if(_moves,
                      [](const PossibleMatch* move) { return move->Result == SwapResult::DefaultMatch; });
}

Seconds HintSystem::GetDelay() const
{
    if (_lastShown >= 0)
        return 5s;
    return _isOnlyMove ? 1s : 3s;
}

void HintSystem::ShowNext()
{
    // Begins with 0 after a sort and wraps around; a single move is shown again and again. The
    // list must not be empty.
    _lastShown = (_lastShown + 1) % static_cast<int>(_moves.size());
    // The 5 s until the next hint run from the start of this one, not from its end.
    _waitsSince = Time::Now();
    const PossibleMatch& move = *_moves[static_cast<std::size_t>(_lastShown)];
    Log::D("HintSystem", "Showing possible match #{} : {}", _lastShown, move.Match.ToString());
    _tm.AddPostGameLoopTransaction(_tm.CreateTransaction<HintAnimationTransaction>().SetData(move));
}

} // namespace game
