#pragma once

#include "board/items/ItemData.h"
#include "engine/container/Inject.h"
#include "specials/helibomb/HelibombClaims.h"
#include "specials/helibomb/HelibombRequest.h"

#include <vector>

namespace game {

class ItemHiderManager;
class LevelData;
class LevelGoalManager;
class LevelPlacementData;
class SpreadingItemController;

// The value for a helibomb of hitting an item or exploding in a cell, given the present board and all hits
// that are on their way.
class HelibombValues {
public:
    // Whether helibombs can hit the item and those that have claimed it leave it some health. IsFreeFor
    // ignores the claims of one helibomb.
    bool IsFree(const ItemData& itemData) const { return IsFreeFor(itemData, HelibombClaims::Nobody); }
    bool IsFreeFor(const ItemData& itemData, int helibombId) const;

    int GetItemValue(const ItemData& itemData, const HelibombRequest& request) const;
    int GetBlastValue(const GridIndex& cell, const HelibombRequest& request) const;
    std::vector<GridIndex> FindBlastHits(const GridIndex& cell, const HelibombRequest& request) const;

    // Items in higher layers.
    struct Cover {
        // Whether the cover has to be hit before the item.
        bool IsBlocking = false;
        // How much the cover adds to the value of a hit.
        int Value = 0;
    };
    Cover GetCover(const GridIndex& cell) const;
    // How much more a hit is worth because it helps the mushrooms above it to fall.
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
