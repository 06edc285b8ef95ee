#pragma once

#include "board/transactions/PopTransaction.h"
#include "engine/Types.h"

namespace game {

class AudioManager;
class ItemPool;
class Mushroom;

// A mushroom that has come to the ground jumps and flies to the goal panel, head first.
class MushroomCollectTransaction : public PopTransaction {
public:
    MushroomCollectTransaction& SetData(const ItemData& itemData, const PopSource& popSource,
                                        const Vec3& collectPosition);

    Task<> Start() override;

private:
    // Ends when the mushroom has arrived.
    Tween Fly(Mushroom& mushroom) const;

    AudioManager& _audioManager = inject;
    ItemPool& _itemPool = inject;

    Vec3 _collectPosition{0};
};

} // namespace game
