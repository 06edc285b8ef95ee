#pragma once

#include "board/transactions/Transaction.h"

#include <functional>

namespace game {

class Item;

// Tells an item what has happened to it while the board moved. It hears it after the frame's game loop,
// unless it is gone by then.
class ItemEventTransaction : public Transaction {
public:
    using Event = std::function<void(Item& item)>;

    ItemEventTransaction& SetData(Item& item, Event event);

    Task<> Start() override;
    bool IsLevelSettleBreaker() const override { return false; }

private:
    Item* _item = nullptr;
    int _itemPoolInstanceId = -1;
    Event _event;
};

} // namespace game
