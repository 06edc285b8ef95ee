#pragma once

#include "board/items/Item.h"
#include "board/items/RectangleMultiGridItem.h"
#include "board/transactions/InPlacePopTransaction.h"
#include "obstacles/ObstacleLook.h"

namespace game {

// What Obstacle and LargeObstacle have in common: each hit breaks one of the layers that the template lists,
// and without layers the obstacle pops where it stands.
template <class Base> class LayeredObstacle : public Base {
public:
    int MaxHealth() const override { return _look.LayerCount(); }
    std::vector<std::string_view> RequiredEffects() const override { return _look.Effects(); }

    Transaction* CreatePopTransaction(const ItemData& itemData, const PopSource& popSource) override;
    // Null for kinds that add more than one to their goal: their hits count.
    Transaction* CreatePopCollectTransaction(const ItemData& itemData, const PopSource& popSource,
                                             const Vec3& collectPosition) override;
    float GetHelibombValue(int) const override { return 100; }

    void OnSpawn(SpawnSource spawnSource) override;
    void OnDropFinished(Vec2 contactVelocity, bool isOnGround) override;
    void OnHit(const GridIndex& hitGridIndex, const PopSource& popSource) override;

protected:
    // How long nothing falls into the cells after the pop. By default only a pop that counts takes a moment.
    virtual Seconds PopRest(GoalCount count) const { return count == GoalCount::One ? 0.1s : 0s; }

    ObstacleLook _look;
};

// An obstacle of one cell. One that does nothing else needs no class of its own: its template has an
// "Obstacle".
class Obstacle : public LayeredObstacle<Item> {};

// An obstacle of several cells. Its kind in ItemId.cpp says how many.
class LargeObstacle : public LayeredObstacle<RectangleMultiGridItem> {
public:
    int GetHelibombComboHitCount(int) const override { return 1; }
    void OnWrongTap() override {}
};

} // namespace game
