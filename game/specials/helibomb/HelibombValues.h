#pragma once

#include "board/items/ItemData.h"
#include "engine/Inject.h"
#include "specials/helibomb/HelibombClaims.h"
#include "specials/helibomb/HelibombRequest.h"

#include <vector>

namespace game {

class ItemHiderManager;
class LevelData;
class LevelGoalManager;
class LevelPlacementData;
class SpreadingItemController;

// What it is worth to a helibomb to hit an item or to explode in a cell, as the board is now and with all
// that is on its way already.
class HelibombValues {
public:
    // It has something to hit, and no other helibombs use that up.
    bool IsFree(const ItemData& itemData) const { return IsFreeFor(itemData, HelibombClaims::Nobody); }
    bool IsFreeFor(const ItemData& itemData, int helibombId) const;

    // For one that hits only this item.
    int GetItemValue(const ItemData& itemData, const HelibombRequest& request) const;
    // For one that explodes here, and what it hits then.
    int GetBlastValue(const GridIndex& cell, const HelibombRequest& request) const;
    std::vector<GridIndex> FindBlastHits(const GridIndex& cell, const HelibombRequest& request) const;

    // What lies over an item.
    struct Cover {
        // It has to be hit first.
        bool IsBlocking = false;
        // What a hit is worth for it.
        int Value = 0;
    };
    Cover GetCover(const GridIndex& cell) const;
    // For what keeps mushrooms from falling to the ground.
    int GetMushroomBonus(const GridIndex& cell, HelibombType type) const;

    bool IsOpenGoal(int goalId) const;

private:
    bool IsHidden(const GridIndex& cell) const;
    std::vector<GridIndex> GetBlastCells(const GridIndex& cell, HelibombType type) const;
    void AddHits(const GridIndex& cell, int helibombId, std::vector<GridIndex>& hits) const;
    int Sum(const std::vector<GridIndex>& hits, const HelibombRequest& request) const;

    const ItemData& GetTopItem(const GridIndex& cell) const;
    bool HasGoalAt(const GridIndex& cell) const;
    bool CanMushroomFall(const GridIndex& mushroom, const GridIndex& ground) const;

    HelibombClaims& _claims = inject;
    ItemHiderManager& _itemHiderManager = inject;
    LevelData& _levelData = inject;
    LevelGoalManager& _levelGoalManager = inject;
    LevelPlacementData& _levelPlacementData = inject;
    SpreadingItemController& _spreadingItemController = inject;
};

} // namespace game
