#pragma once

#include "board/items/ItemData.h"
#include "board/transactions/PopSource.h"
#include "board/transactions/Transaction.h"
#include "engine/container/Inject.h"

namespace game {

class Level;

// Takes a popped item off the board. The base of every pop.
class PopTransaction : public Transaction {
public:
    PopTransaction& SetData(const ItemData& itemData, const PopSource& popSource);

    Task<> Start() override;

    const PopSource& Source() const { return _popSource; }

protected:
    Level& _level = inject;

    // The item's record at the moment of the pop. The cell may hold something else by now.
    ItemData _itemData;
    PopSource _popSource;
};

} // namespace game
