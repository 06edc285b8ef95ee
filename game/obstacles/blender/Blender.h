#pragma once

#include "board/items/RectangleMultiGridItem.h"
#include "engine/tasks/Task.h"
#include "obstacles/ObstacleLook.h"

namespace game {

// Fills with every hit. When it is full it mixes the pieces of two colours, and only that pops it: see
// BlenderColorSwapTransaction.
class Blender : public RectangleMultiGridItem {
public:
    int MaxHealth() const override { return _look.LayerCount(); }
    ItemFeatures Features() const override { return ItemFeatures::Blender; }
    std::vector<std::string_view> RequiredEffects() const override;
    Transaction* CreatePopTransaction(const ItemData& itemData, const PopSource& popSource) override;
    Transaction* CreatePopCollectTransaction(const ItemData& itemData, const PopSource& popSource,
                                             const Vec3& collectPosition) override;

    bool CanBeHit(const GridIndex&, const PopSource&) const override
    {
        return CurrentHealth() > 0 || _canBePopped;
    }
    bool CanBePopped() const override { return _canBePopped; }
    bool ShouldRejectSameTransaction(const PopSource&) const override { return true; }
    // More for the hit that fills it; 0 if enough helibombs are on their way already.
    float GetHelibombValue(int occupationCount) const override;
    int GetHelibombComboHitCount(int) const override { return 1; }

    void OnSpawn(SpawnSource spawnSource) override;
    void OnHit(const GridIndex& hitGridIndex, const PopSource& popSource) override;
    void OnWrongTap() override {}
    void ResetVisuals() override;

    // These tasks end with their clips.
    Task<> SwitchOn();
    Task<> TurnInto(ItemColor color);
    void AllowPop() { _canBePopped = true; }

private:
    ObstacleLook _look;

    bool _canBePopped = false;
};

} // namespace game
