#pragma once

#include "board/data/GridIndex.h"
#include "board/items/ItemHandle.h"
#include "board/transactions/GameLoopSystem.h"
#include "engine/container/Inject.h"

#include <vector>

namespace game {

class LevelData;
class LevelPlacementData;
struct ItemData;
struct LevelMoveData;

// Sorts and tilts the pictures of falling items: an item that has left the middle of its cell gets the
// drawing order of the next cell, and while it slides aside it lies above the others.
class ItemDropLookSystem : public GameLoopSystem {
public:
    void OnLoop() override;

private:
    // How an item looks now.
    struct Look {
        ItemHandle Owner;
        bool IsRaised = false;
        float Tilt = 0;
    };

    void Sort(const ItemData& itemData, Look& look) const;
    void Tilt(const ItemData& itemData, Look& look) const;

    LevelData& _levelData = inject;
    LevelMoveData& _levelMoveData = inject;
    LevelPlacementData& _levelPlacementData = inject;

    // By the item's Index.
    std::vector<Look> _looks;
};

} // namespace game
