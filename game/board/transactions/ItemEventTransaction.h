#pragma once

#include "board/items/ItemHandle.h"
#include "board/transactions/Transaction.h"

#include <functional>

namespace game {

// Tells an item what the game loop has done to it, once the loop is over. Does nothing if the item has left
// the board by then.
class ItemEventTransaction : public Transaction {
public:
    using Event = std::function<void(Item& item)>;

    ItemEventTransaction& SetData(Item& item, Event event);

    Task<> Start() override;
    bool IsLevelSettleBreaker() const override { return false; }

private:
    ItemHandle _item;
    Event _event;
};

// Queues an ItemEventTransaction:
//     TellAfterGameLoop(_tm, item, &Item::OnDropStarted);
void TellAfterGameLoop(TransactionManager& tm, Item& item, ItemEventTransaction::Event event);

} // namespace game
