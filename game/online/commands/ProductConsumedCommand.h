#pragma once

#include "online/ServerCommand.h"

namespace game {

struct ProductConsumedRequest {
    // The store's id of the purchase.
    std::string TransactionId = column("transactionId");
    // When the player got the product.
    std::string ConsumptionTime = column("consumptionTime");
};

// Tells the server that the player has received a product that he bought. True if the server has accepted or
// refused the report. Otherwise send it again later.
class ProductConsumedCommand : public ServerCommand {
public:
    Task<bool> Execute(ProductConsumedRequest purchase);
};

} // namespace game
