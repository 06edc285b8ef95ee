#pragma once

#include "board/transactions/Transaction.h"
#include "engine/container/Inject.h"

#include <vector>

namespace game {

class Item;

// Tells everybody which items have come into their first cell.
class ItemEnteredGridTransaction : public Transaction {
public:
    // For each spawner, the item that has entered, or null.
    ItemEnteredGridTransaction& SetData(const std::vector<Item*>& enteredItems);

    Task<> Start() override;

private:
    SignalBus& _bus = inject;

    std::vector<Item*> _enteredItems;
};

} // namespace game
