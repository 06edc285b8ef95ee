/*
 * Hands out a bought offer's extras in sequence, with input locked from the first item until the
 * meter is filled.
 */
#include "level_scene/offer/EndGameOfferBoughtTransaction.h"

#include "board/level/LevelInputSystem.h"
#include "board/transactions/TransactionManager.h"
#include "engine/Frame.h"
#include "level_scene/start/GiveSpecialItemsTransaction.h"
#include "specials/enhanced/EnhancedManager.h"

namespace game {

EndGameOfferBoughtTransaction& EndGameOfferBoughtTransaction::SetData(EndGameOffer offer)
{
    _offer = std::move(offer);
    return *this;
}

Task<> EndGameOfferBoughtTransaction::Start()
{
    co_await WaitForRoom(_offer.SpecialItems.size());
    // Taken after the wait for room, and held until this task ends.
    const InputLock lock(_levelInputSystem, *this);
    _tm.AddAndStart(_tm.CreateTransaction<GiveSpecialItemsTransaction>().SetData(_offer.SpecialItems,
                                                                                 BoosterTrigger::Ego));
    // AddAndStart() isn't awaited, so the end is found by polling. This waits for any active
    // transaction of that type, not just the one started here.
    co_await Until([this] { return !_tm.AnyActiveTransactionOf<GiveSpecialItemsTransaction>(); });
    co_await Delay(400ms);
    if (_offer.FillsMeter)
        _enhancedManager.Fill(_enhancedManager.RequiredPoints());
}

} // namespace game
