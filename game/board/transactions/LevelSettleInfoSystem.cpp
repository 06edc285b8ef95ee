/*
 * Works out anew in each loop whether the board is at rest, and acts only on the change from busy
 * to settled. That change records the frame and queues one BoardSettleTransaction; further loops
 * at rest do nothing.
 */
#include "board/transactions/LevelSettleInfoSystem.h"

#include "board/data/LevelData.h"
#include "board/data/LevelSpawnData.h"
#include "board/transactions/BoardSettleTransaction.h"
#include "board/transactions/LevelPhantomWallData.h"
#include "board/transactions/LevelSettleData.h"
#include "board/transactions/TransactionManager.h"
#include "engine/Time.h"

#include <algorithm>
#include <utility>

namespace game {

Task<> LevelSettleInfoSystem::Initialize(const LevelParseData&)
{
    // Written directly, not through SetNewState, which would take a first change to settled as
    // news and queue a transaction.
    _levelSettleData = {.IsSettled = true, .SettledFrame = Time::FrameCount()};
    co_return;
}

void LevelSettleInfoSystem::OnLoop()
{
    SetNewState(IsSettled());
}

bool LevelSettleInfoSystem::IsSettled() const
{
    const auto isBusy = [](const ItemData& itemData) {
        return itemData.IsItem() && itemData.State != ItemState::Idle;
    };
    // These checks are short, so they come before the walk over all cells.
    if (_levelPhantomWallData.IsThereAnyPhantomWalls() || _tm.HasAnyLevelSettleBreakerTransaction() ||
        std::ranges::any_of(_levelSpawnData.NewlySpawnedItems, isBusy))
        return false;
    return std::ranges::none_of(_levelData.Cells(),
                                [&](const GridIndex& cell) { return isBusy(_levelData[cell]); });
}

void LevelSettleInfoSystem::SetNewState(bool isSettled)
{
    // Stores the new state and yields the former one. Without the early return, SettledFrame would
    // move on with every loop at rest.
    const bool wasSettled = std::exchange(_levelSettleData.IsSettled, isSettled);
    if (!isSettled || wasSettled)
        return;
    _levelSettleData.SettledFrame = Time::FrameCount();
    _tm.AddPostGameLoopTransaction(_tm.CreateTransaction<BoardSettleTransaction>());
}

} // namespace game
