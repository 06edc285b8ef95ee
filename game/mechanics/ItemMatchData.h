#pragma once

#include "board/items/ItemData.h"

namespace game {

// A cell as the match search sees it: the item that stands there or, when that one is leaving, the one that
// is coming.
struct ItemMatchData {
    // How long an item that could match waits for a larger match that is still falling together.
    static constexpr Seconds MaxWait = 100ms;

    int Index = ItemData::NullIndex;
    ItemState State = ItemState::Idle;
    ItemFeatures Features = ItemFeatures::None;
    ItemColor Color = ItemColor::None;
    // The frame in which the item last came to rest.
    int StoppedFrame = 0;
    // The item is still on its way to this cell.
    bool IsTargeted = false;
    bool IsDisabledForMatch = false;
    // Game time; 0 while it doesn't wait.
    Seconds StartedToWait{0};

    static ItemMatchData Of(const ItemData& itemData);

    bool IsNonItem() const { return ItemData::IsNonItemIndex(Index); }
    bool IsPopped() const { return State == ItemState::Popping || State == ItemState::Merging; }
    bool IsValidForMatch() const
    {
        return !IsDisabledForMatch && !IsTargeted && State != ItemState::Dropping;
    }

    bool IsWaiting() const { return StartedToWait > Seconds(0); }
    void SetAsWaiting();
    bool CanWaitMore() const;
};

} // namespace game
