#pragma once

#include "board/items/ItemColor.h"

namespace game {

class Transaction;

// Cause of a hit or a pop.
struct PopSource {
    PopSource() = default;
    explicit PopSource(Transaction& cause, int popIndex = 0);
    // A pop by a match or a discoball of this colour.
    static PopSource OfColor(ItemColor color, Transaction& cause);
    // A pop by a transaction that belongs to the parent's, as half a rocket does to the rocket. Items that
    // take only one hit from each transaction count both as one.
    static PopSource ChildOf(const PopSource& parent, Transaction& cause);
    // A pop by a part of a transaction that may hit everything once more. Items that take only one hit from
    // each transaction count the part as another one.
    static PopSource OfPart(Transaction& cause);

    // Only valid while the transaction runs, because the pool reuses the object. TransactionPoolInstanceId
    // still tells later which one it was.
    Transaction* transaction = nullptr;
    int TransactionPoolInstanceId = -1;
    // The place of this pop among those of the transaction. The items fly to the goal panel in this order.
    int PopIndex = 0;
    ItemColor Color = ItemColor::None;
};

} // namespace game
