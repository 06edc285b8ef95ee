#include "economy/shop/PurchaseReporter.h"

#include "app/persistence/Prefs.h"
#include "app/time/DateProvider.h"
#include "online/ServerManager.h"
#include "online/commands/ProductConsumedCommand.h"

namespace game {

namespace {

constexpr std::string_view PendingKey = "pending_product_consumed_requests";

} // namespace

Task<bool> ProductConsumedCommand::Execute(ProductConsumedRequest purchase)
{
    const HttpResponse answer = co_await Post(ServerCatalog::Purchases, "purchase/consume", purchase);
    co_return answer.HasAnswer() && answer.Status < 500;
}

void PurchaseReporter::Add(const std::string& transactionId)
{
    std::vector<ProductConsumedRequest> pending = Pending();
    pending.push_back({.TransactionId = transactionId, .ConsumptionTime = FormatDate(_dateProvider.Now())});
    SetPending(pending);
}

// Sends the reports one after the other. New ones may be added meanwhile.
Task<> PurchaseReporter::SendPending()
{
    if (_isSending)
        co_return;
    _isSending = true;
    for (auto pending = Pending(); !pending.empty(); pending = Pending()) {
        if (!co_await _serverManager.Execute<ProductConsumedCommand>(pending.front()))
            break;
        std::vector<ProductConsumedRequest> left = Pending();
        std::erase_if(left, [&](const ProductConsumedRequest& purchase) {
            return purchase.TransactionId == pending.front().TransactionId;
        });
        SetPending(left);
    }
    _isSending = false;
}

std::vector<ProductConsumedRequest> PurchaseReporter::Pending() const
{
    const auto pending =
        FromJson<std::vector<ProductConsumedRequest>>(_userPrefs.GetString(PendingKey, "[]"), PendingKey);
    return pending ? *pending : std::vector<ProductConsumedRequest>();
}

void PurchaseReporter::SetPending(const std::vector<ProductConsumedRequest>& pending)
{
    _userPrefs.SetString(PendingKey, ToJson(pending));
}

} // namespace game
