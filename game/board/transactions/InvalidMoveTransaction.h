#pragma once

#include "board/items/ItemData.h"
#include "board/transactions/Transaction.h"
#include "engine/container/Inject.h"

namespace game {

class AudioManager;

// Shows that an item can't go where the player has swiped it.
class InvalidMoveTransaction : public Transaction {
public:
    InvalidMoveTransaction& SetData(const ItemData& itemData, Vec2 direction);

    Task<> Start() override;

private:
    AudioManager& _audioManager = inject;

    ItemData _itemData;
    Vec2 _direction{0, 0};
};

} // namespace game
