/*
 * Counts the swipe of one special item onto another as a successful move, tries to spread from
 * both cells, and hands the two items to a merge transaction. It doesn't wait for the merge, but
 * ends as soon as that has been started.
 */
#include "specials/combo/ComboSwipeTransaction.h"

#include "board/data/ItemId.h"
#include "board/level/Level.h"
#include "board/level/MeritocracyData.h"
#include "board/transactions/TransactionManager.h"
#include "engine/Log.h"
#include "mechanics/SpreadingItemController.h"
#include "specials/discoball/DiscoballComboMergeTransaction.h"

namespace game {

POOLED_TRANSACTION(ComboSwipeTransaction, 2);

ComboSwipeTransaction& ComboSwipeTransaction::SetData(const ItemData& swiped, const ItemData& target)
{
    _swiped = swiped;
    _target = target;
    return *this;
}

Task<> ComboSwipeTransaction::Start()
{
    Log::I(fmt::format("[ComboSwipeTransaction]: from{} -> to{}", _swiped.ToString(), _target.ToString()));
    _level.OnMoveSuccessful();
    _meritocracyData.AddMatchDepth();
    _spreadingItemController.TrySpreadFrom(_swiped.gridIndex, _target.gridIndex);
    _tm.AddAndStart(CreateMerge().SetData(_swiped, _target));
    co_return;
}

ComboMergeTransaction& ComboSwipeTransaction::CreateMerge()
{
    // True for exactly one discoball. Two of them compare equal and take the plain merge, which
    // puts a combination item into the target's cell.
    const bool hasOneDiscoball = (_swiped.Id == ItemId::Discoball) != (_target.Id == ItemId::Discoball);
    if (hasOneDiscoball)
        return _tm.CreateTransaction<DiscoballComboMergeTransaction>("ComboSwipe");
    return _tm.CreateTransaction<ComboMergeTransaction>("ComboSwipe");
}

} // namespace game
