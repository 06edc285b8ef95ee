#pragma once

#include "board/items/ItemColor.h"

namespace game {

class Transaction;

// What causes a hit or a pop.
struct PopSource {
    PopSource() = default;
    explicit PopSource(Transaction& cause, int popIndex = 0);
    // A pop by a match or a discoball of this colour.
    static PopSource OfColor(ItemColor color, Transaction& cause);
    // A pop on behalf of another action. For items that take only one hit from each action, both are one.
    static PopSource ChildOf(const PopSource& parent, Transaction& cause);
    // A pop by a part of an action. For items that take only one hit from each action, the part is another
    // one.
    static PopSource OfPart(Transaction& cause);

    // The object may be in another use by now. Then only the number below tells which action it was.
    Transaction* transaction = nullptr;
    int TransactionPoolInstanceId = -1;
    // The place of this pop among those of the action.
    int PopIndex = 0;
    ItemColor Color = ItemColor::None;
};

} // namespace game
