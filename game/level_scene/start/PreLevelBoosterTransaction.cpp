/*
 * Takes the chosen boosters out of LevelStartData, waits for room on the board and hands them to a
 * GiveSpecialItemsTransaction. Then it settles each of them: report, payment and the note in
 * LastPlayedLevelData. If the level is no longer being played after the waits, nothing is given
 * and nothing is paid.
 */
#include "level_scene/start/PreLevelBoosterTransaction.h"

#include "board/data/LevelStatusData.h"
#include "board/level/LastPlayedLevelData.h"
#include "board/level/LevelInputSystem.h"
#include "board/transactions/TransactionManager.h"
#include "economy/Freebies.h"
#include "economy/LevelStartData.h"
#include "economy/PlayerInventoryModel.h"
#include "engine/Frame.h"
#include "engine/container/SignalBus.h"
#include "level_scene/start/GiveSpecialItemsTransaction.h"

#include <algorithm>
#include <utility>

namespace game {

PreLevelBoosterTransaction& PreLevelBoosterTransaction::SetData(Seconds initialDelay)
{
    _initialDelay = initialDelay;
    return *this;
}

Task<> PreLevelBoosterTransaction::Start()
{
    // Taking the list leaves an empty one behind, so a second run would give nothing.
    const std::vector<int> boosters = std::exchange(_levelStartData.SelectedPreLevelBoosters, {});
    if (boosters.empty())
        co_return;
    const Room room = co_await WaitForRoom(boosters.size());
    const InputLock lock(_levelInputSystem, *this);
    // The pause applies only if WaitForRoom() reports that the room was there.
    if (_initialDelay > 0s && room == Room::WasThere)
        co_await Delay(_initialDelay);
    if (_levelStatus.State() != LevelState::Playing)
        co_return;

    // Isn't awaited: the boosters are paid for right after the start, without a wait in which the
    // level could end.
    _tm.AddAndStart(
        _tm.CreateTransaction<GiveSpecialItemsTransaction>().SetData(boosters, BoosterTrigger::PreLevel));
    for (const int booster : boosters)
        Consume(booster);
}

void PreLevelBoosterTransaction::Consume(int booster)
{
    // Each report says how many boosters the player has, this one how many he had before.
    _bus.Fire(AnalyticsBoosterUseSignal{
        .BoosterId = booster, .MovesLeft = _levelStatus.MoveCount(), .Trigger = BoosterTrigger::PreLevel});
    // Unlimited boosters cost nothing and must not use up a free one either, so this is checked
    // first. The inventory pays only when no free one could be consumed.
    const bool isUnlimited = std::ranges::count(_levelStartData.UnlimitedPreLevelBoosters, booster) > 0;
    if (!isUnlimited && !_freebies.ConsumeFreePreLevel(booster))
        _inventory.PreLevelBooster(booster).Decrement(1);
    _lastPlayedLevelData.PreLevelBoosters.push_back(booster);
}

} // namespace game
