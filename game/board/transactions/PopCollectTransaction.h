#pragma once

#include "board/transactions/PopTransaction.h"
#include "engine/Types.h"

namespace game {

class ItemPool;

// Pops an item that a goal still needs: a copy of it flies to the goal panel and is counted there.
class PopCollectTransaction : public PopTransaction {
public:
    PopCollectTransaction& SetData(const ItemData& itemData, const Vec3& collectPosition,
                                   const PopSource& popSource);

    Task<> Start() override;

private:
    ItemPool& _itemPool = inject;

    Vec3 _collectPosition{0};
};

} // namespace game
