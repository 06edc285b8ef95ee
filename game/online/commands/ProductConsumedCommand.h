#pragma once

#include "online/ServerCommand.h"

namespace game {

struct ProductConsumedRequest {
    // The store's id of the purchase.
    std::string TransactionId = column("transactionId");
    // When the player got the product.
    std::string ConsumptionTime = column("consumptionTime");
};

// Tells that the player has got what he bought. True when the server has dealt with it, whatever it thinks of
// it; else it has to be told again.
class ProductConsumedCommand : public ServerCommand {
public:
    Task<bool> Execute(ProductConsumedRequest purchase);
};

} // namespace game
