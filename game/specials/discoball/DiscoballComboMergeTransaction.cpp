#include "specials/discoball/DiscoballComboMergeTransaction.h"

#include "board/data/ItemId.h"
#include "board/data/LevelData.h"
#include "board/level/Level.h"
#include "board/transactions/TransactionManager.h"
#include "specials/discoball/Discoball.h"
#include "specials/discoball/DiscoballComboPopTransaction.h"

namespace game {

POOLED_TRANSACTION(DiscoballComboMergeTransaction, 2);

void DiscoballComboMergeTransaction::PopCombo()
{
    ItemData ball = _swiped, partner = _target;
    if (ball.Id != ItemId::Discoball)
        std::swap(ball, partner);
    _levelData.Clear(_swiped.gridIndex);
    _level.RemoveItemDataAndDespawn(partner);
    _levelData.SetItem(_target.gridIndex, ball);
    ball.gridIndex = _target.gridIndex;

    auto& discoball = static_cast<Discoball&>(*ball.item);
    // What it makes pops twice instead.
    discoball.DeactivateEnhanced();
    auto& pop = _tm.CreateTransaction<DiscoballComboPopTransaction>("DiscoballCombo");
    pop.SetPartner(partner.Id);
    _tm.AddAndStart(pop.SetData(discoball, ball, PopSource(*this)));
}

} // namespace game
