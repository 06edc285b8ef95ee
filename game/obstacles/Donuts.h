#pragma once

#include "board/items/RectangleMultiGridItem.h"
#include "obstacles/ObstacleLook.h"

namespace game {

// A tray of donuts. Every hit on one of its cells throws one off, which counts for its goal at once.
class Donuts : public RectangleMultiGridItem {
public:
    int MaxHealth() const override { return _look.LayerCount(); }
    ItemFeatures Features() const override { return ItemFeatures::Donuts; }
    std::vector<std::string_view> RequiredEffects() const override { return _look.Effects(); }
    Transaction* CreatePopTransaction(const ItemData& itemData, const PopSource& popSource) override;
    // The hits count for the goal, not the pop.
    Transaction* CreatePopCollectTransaction(const ItemData&, const PopSource&, const Vec3&) override
    {
        return nullptr;
    }
    Transaction* CreateHitCollectTransaction(const ItemData& itemData, const PopSource&,
                                             const Vec3&) override;

    float GetHelibombValue(int occupationCount) const override
    {
        return occupationCount < CurrentHealth() - 1 ? 100 : 110;
    }
    int GetHelibombComboHitCount(int occupationCount) const override;

    void OnSpawn(SpawnSource spawnSource) override;
    void OnHit(const GridIndex& hitGridIndex, const PopSource& popSource) override;
    void OnWrongTap() override {}
    void ResetVisuals() override;

private:
    ObstacleLook _look;
};

} // namespace game
