#pragma once

#include "board/items/ItemColor.h"

namespace game {

class Transaction;

// What causes a hit or a pop.
struct PopSource {
    PopSource() = default;
    explicit PopSource(Transaction& cause, int popIndex = 0);
    // By a match or a discoball of that colour.
    static PopSource OfColor(ItemColor color, Transaction& cause);
    // On behalf of another action, for items that take only one hit from each: it counts as that one.
    static PopSource ChildOf(const PopSource& parent, Transaction& cause);
    // By a part of the action that counts as another one for such items.
    static PopSource OfPart(Transaction& cause);

    // It may be in another use by now, so later only the number below tells who it was.
    Transaction* transaction = nullptr;
    int TransactionPoolInstanceId = -1;
    // Its place among the pops of one action.
    int PopIndex = 0;
    ItemColor Color = ItemColor::None;
};

} // namespace game
