#pragma once

#include "board/transactions/Transaction.h"
#include "engine/container/Inject.h"

namespace game {

class Item;
class ItemPool;
class LastPlayedLevelData;
class Level;
class LevelData;

// Shows a shuffle: the items fly to the cells that they already have.
class ShuffleTransaction : public Transaction {
public:
    // An item that has got another colour looks as before until it is half way. Null where none has.
    ShuffleTransaction& SetData(Item* recolored, int oldItemId);

    Task<> Start() override;

private:
    template <class Visit> void ForEachMatchItem(Visit visit) const;

    ItemPool& _itemPool = inject;
    LastPlayedLevelData& _lastPlayedLevelData = inject;
    Level& _level = inject;
    LevelData& _levelData = inject;

    Item* _recolored = nullptr;
    int _oldItemId = 0;
};

} // namespace game
