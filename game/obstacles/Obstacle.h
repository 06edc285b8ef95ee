#pragma once

#include "board/items/Item.h"
#include "obstacles/ObstacleLook.h"

namespace game {

// The base of obstacles that cover one cell. Each hit breaks one of the layers that the template lists.
class Obstacle : public Item {
public:
    int MaxHealth() const override { return _look.LayerCount(); }
    std::vector<std::string_view> RequiredEffects() const override { return _look.Effects(); }

    // Counts for its goal in place, without a flight to the goal panel.
    Transaction* CreatePopTransaction(const ItemData& itemData, const PopSource& popSource) override;
    Transaction* CreatePopCollectTransaction(const ItemData& itemData, const PopSource& popSource,
                                             const Vec3& collectPosition) override;
    float GetHelibombValue(int) const override { return 100; }

    void OnSpawn(SpawnSource spawnSource) override;
    void OnHit(const GridIndex& hitGridIndex, const PopSource& popSource) override;
    void ResetVisuals() override;

private:
    ObstacleLook _look;
};

} // namespace game
