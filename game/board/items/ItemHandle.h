#pragma once

#include "board/items/Item.h"

namespace game {

// An item in its present use. It is null when the item has left the board, even if the pool has given the
// same object to another use:
//     const ItemHandle struck(item);
//     co_await Delay(1s);
//     if (struck)
//         struck->OnNearbyMatch();
class ItemHandle {
public:
    ItemHandle() = default;
    explicit ItemHandle(Item& item) : _item(&item), _poolInstanceId(item.PoolInstanceId()) {}

    Item* Get() const
    {
        return _item != nullptr && _item->PoolInstanceId() == _poolInstanceId ? _item : nullptr;
    }
    explicit operator bool() const { return Get() != nullptr; }
    Item* operator->() const { return Get(); }
    Item& operator*() const { return *Get(); }

    // Whether both are the same use of the same item, even if it has ended.
    bool operator==(const ItemHandle&) const = default;

private:
    Item* _item = nullptr;
    int _poolInstanceId = -1;
};

} // namespace game
