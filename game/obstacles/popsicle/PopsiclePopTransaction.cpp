/*
 * Breaks the machine after its last hit. It first marks the remaining cells as popping and notes
 * whether the running hits will complete the goal, then waits for the ice cream and for hits that
 * still need the machine. Only then does it play the effect, tick off the goal if due, and remove
 * the item.
 */
#include "obstacles/popsicle/PopsiclePopTransaction.h"

#include "board/data/LevelData.h"
#include "board/effects/EffectsManager.h"
#include "board/level/Level.h"
#include "board/level/LevelGoalManager.h"
#include "board/transactions/TransactionManager.h"
#include "engine/Frame.h"
#include "engine/scene/Transform.h"
#include "obstacles/popsicle/Popsicle.h"
#include "obstacles/popsicle/PopsicleHitTransaction.h"
#include "ui/audio/AudioManager.h"

#include <algorithm>

namespace game {

POOLED_TRANSACTION(PopsiclePopTransaction, 4);

Task<> PopsiclePopTransaction::Start()
{
    const auto& popsicle = static_cast<const Popsicle&>(*_itemData.item);
    _levelData.GetRef(popsicle.MainGridIndex()).State = ItemState::Popping;
    _levelData.GetRef(popsicle.ProxyGridIndices().front()).State = ItemState::Popping;
    // Each hit that still runs will count one popsicle. The machine's last hit has just begun.
    const bool completesGoal = _levelGoalManager.RemainingAmount(_itemData.GoalId) ==
                               _tm.ActiveTransactionCountOf<PopsicleHitTransaction>();
    // Ends 50 ms before the ice cream is back: 250 ms left give a wait of 200 ms, and less than 50
    // ms give none.
    co_await Delay(std::max(popsicle.RemainingDrawTime() - Seconds(50ms), Seconds(0)));
    co_await Until([this] { return !IsBusy(); });

    _effectsManager.PlayAt("popsicle_pop_effect", popsicle.transform().Position());
    _audioManager.PlayOnce("sfx_popsicle_pop");
    // The tick rises from the machine, wherever the ice cream was hit.
    if (completesGoal)
        _level.TickOffGoal(_levelData[popsicle.MainGridIndex()]);
    // Has to follow the tick, which still reads the machine's entry on the board. The popsicle
    // must not be used after this.
    _level.RemoveItemDataAndDespawn(_itemData);
    co_await Delay(100ms);
}

bool PopsiclePopTransaction::IsBusy() const
{
    const auto& popsicle = static_cast<const Popsicle&>(*_itemData.item);
    // Looks through the running transactions for hits on this very machine; those on other
    // popsicles don't hold it up.
    return std::ranges::any_of(_tm.ActiveTransactions(), [&](const Transaction* transaction) {
        const auto* const hit = dynamic_cast<const PopsicleHitTransaction*>(transaction);
        return hit != nullptr && hit->IsBusyWith(popsicle);
    });
}

} // namespace game
