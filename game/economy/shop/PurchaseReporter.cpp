/*
 * Sends the ledger's unreported purchases to the server and marks those that it has answered.
 */
#include "economy/shop/PurchaseReporter.h"

#include "economy/shop/PurchaseLedger.h"
#include "online/ServerManager.h"
#include "online/commands/ProductConsumedCommand.h"

namespace game {

Task<bool> ProductConsumedCommand::Execute(ProductConsumedRequest purchase)
{
    const HttpResponse answer = co_await Post(ServerCatalog::Purchases, "purchase/consume", purchase);
    // A refusal such as 404 counts as an answer too, since repeating the report wouldn't change
    // it. A status from 500 on leaves the purchase to be sent again.
    co_return answer.HasAnswer() && answer.Status < 500;
}

// Sends the reports one after the other. New ones may be added meanwhile.
Task<> PurchaseReporter::SendPending()
{
    if (_isSending)
        co_return;
    _isSending = true;
    // Asks the ledger anew after each report, which also finds purchases given during the wait. A
    // failed report ends the loop, as the same purchase would come first again.
    for (auto pending = _purchaseLedger.FindUnreported(); !pending.empty();
         pending = _purchaseLedger.FindUnreported()) {
        const Purchase& purchase = pending.front();
        if (!co_await _serverManager.Execute<ProductConsumedCommand>(ProductConsumedRequest{
                .TransactionId = purchase.TransactionId, .ConsumptionTime = purchase.Time}))
            break;
        _purchaseLedger.OnReported(purchase.TransactionId);
    }
    _isSending = false;
}

} // namespace game
