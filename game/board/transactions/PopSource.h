#pragma once

#include "board/items/ItemColor.h"
#include "engine/Types.h"

#include <optional>

namespace game {

using namespace engine;

class Transaction;

// Cause of a hit or a pop, and all that an item may want to know of it.
struct PopSource {
    PopSource() = default;
    explicit PopSource(Transaction& cause, int popIndex = 0);
    // A pop by a match or a discoball of this colour.
    static PopSource OfColor(ItemColor color, Transaction& cause);
    // The pop of a special item that the player has tapped, swapped or combined.
    static PopSource OfPlayer(Transaction& cause);

    // Some items take only one hit from each transaction. For them, this counts as a hit of the parent: the
    // halves of a rocket hit them once together.
    static PopSource CountedWith(const PopSource& parent, Transaction& cause);
    // Such items also take this hit if the transaction has hit them before.
    static PopSource CountedApart(Transaction& cause);

    // Only valid while the transaction runs, because the pool reuses the object.
    Transaction* transaction = nullptr;
    // The transaction whose hit this counts as, even when that has ended.
    int TransactionPoolInstanceId = -1;
    bool IsCountedApart = false;

    // The place of this pop among those of the transaction. The items fly to the goal panel in this order.
    int PopIndex = 0;
    ItemColor Color = ItemColor::None;
    // The place of this match among those that have come by themselves since the last move, from 1. 0 for
    // all other pops.
    int CascadeDepth = 0;
    bool IsPlayed = false;
    // The place in the world from which a rocket, a TNT or a swap drives the item away; empty for other hits.
    std::optional<Vec2> Origin;
};

} // namespace game
