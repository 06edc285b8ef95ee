#pragma once

#include "engine/tasks/Task.h"
#include "obstacles/Obstacle.h"

namespace game {

// Fills with every hit. When it is full it mixes the pieces of two colours, and only that pops it: see
// BlenderColorSwapTransaction.
class Blender : public LargeObstacle {
public:
    std::vector<std::string_view> RequiredEffects() const override;

    bool CanBeHit(const GridIndex&, const PopSource&) const override
    {
        return CurrentHealth() > 0 || _canBePopped;
    }
    bool CanBePopped() const override { return _canBePopped; }
    bool ShouldRejectSameTransaction(const PopSource&) const override { return true; }
    // Highest for the hit that fills the blender; 0 if enough helibombs are on their way already.
    float GetHelibombValue(int occupationCount) const override;

    void OnSpawn(SpawnSource spawnSource) override;
    void OnHit(const GridIndex& hitGridIndex, const PopSource& popSource) override;

    // These tasks end with their clips.
    Task<> SwitchOn();
    Task<> TurnInto(ItemColor color);
    void AllowPop() { _canBePopped = true; }

protected:
    // While the shards fly nothing falls into its cells.
    Seconds PopRest(GoalCount) const override { return 200ms; }

private:
    bool _canBePopped = false;
};

} // namespace game
