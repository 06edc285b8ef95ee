#pragma once

#include "board/items/Item.h"
#include "obstacles/ObstacleLook.h"

namespace game {

// What is in the player's way and covers one cell. It has as many layers as its template lists, and each hit
// breaks one.
class Obstacle : public Item {
public:
    int MaxHealth() const override { return _look.LayerCount(); }
    std::vector<std::string_view> RequiredEffects() const override { return _look.Effects(); }

    // It is counted where it stands.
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
