/*
 * On each loop, syncs the match data and starts every match that the controller then finds.
 * Starting one marks its cells, gives a meritocracy point for its type, queues its transaction as
 * a cascade and reports it to the data of the last played level.
 */
#include "mechanics/AutoMatchSystem.h"

#include "board/data/LevelData.h"
#include "board/level/LastPlayedLevelData.h"
#include "board/level/MeritocracyData.h"
#include "board/transactions/MatchTransaction.h"
#include "board/transactions/TransactionManager.h"
#include "mechanics/LevelMatchData.h"
#include "mechanics/MatchController.h"

namespace game {

Task<> AutoMatchSystem::Initialize(const LevelParseData&)
{
    _levelMatchData.Initialize();
    co_return;
}

void AutoMatchSystem::OnLoop()
{
    _levelMatchData.Sync();
    for (const MatchInfo& match : _matchController.FindAll(MatchController::Growing::Awaited))
        Start(match);
}

void AutoMatchSystem::Start(const MatchInfo& match)
{
    // Reserves the cells until the transaction starts, after the game loop.
    for (const GridIndex& cell : match.MatchedGrids())
        _levelData.GetRef(cell).State = match.IsPop() ? ItemState::Popping : ItemState::Merging;
    _meritocracyData.GiveMatchDepthPoint(match.MatchType);
    // Only queued here; the transaction runs once the loop is over, which is why the cells were
    // marked first.
    _tm.AddPostGameLoopTransaction(CreateMatchTransaction(_tm, match, MatchCause::Cascade));
    _lastPlayedLevelData.AutoMatched();
}

} // namespace game
