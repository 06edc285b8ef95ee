/*
 * Here the discoball itself survives the merge: it is moved into the target's cell, told its
 * partner, and popped there.
 */
#include "specials/discoball/DiscoballComboMergeTransaction.h"

#include "board/data/ItemId.h"
#include "board/data/LevelData.h"
#include "board/level/Level.h"
#include "board/transactions/TransactionPool.h"
#include "specials/discoball/Discoball.h"

namespace game {

POOLED_TRANSACTION(DiscoballComboMergeTransaction, 2);

void DiscoballComboMergeTransaction::PopCombo()
{
    // A TNT swiped onto a discoball makes the TNT _swiped, so the two are swapped here.
    ItemData ball = _swiped, partner = _target;
    if (ball.Id != ItemId::Discoball)
        std::swap(ball, partner);
    _levelData.Clear(_swiped.gridIndex);
    _level.RemoveItemDataAndDespawn(partner);
    // This comes after the removal, because the partner may have been in this very cell.
    _levelData.SetItem(_target.gridIndex, ball);

    auto& discoball = static_cast<Discoball&>(*ball.item);
    // Not the discoball but the special items that it makes pop twice.
    discoball.DeactivateEnhanced();
    discoball.CombineWith(partner.Id);
    _level.Pop(_target.gridIndex, PopSource::OfPlayer(*this));
}

} // namespace game
