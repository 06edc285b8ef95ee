#pragma once

#include "obstacles/Obstacle.h"

namespace game {

// A tray of donuts. Every hit on one of its cells throws one off, which counts for its goal at once.
class Donuts : public LargeObstacle {
public:
    std::vector<std::string_view> RequiredEffects() const override;
    Transaction* CreateHitCollectTransaction(const ItemData& itemData, const PopSource&,
                                             const Vec3&) override;

    float GetHelibombValue(int occupationCount) const override
    {
        return occupationCount < CurrentHealth() - 1 ? 100 : 110;
    }
    int GetHelibombComboHitCount(int occupationCount) const override;

    void OnHit(const GridIndex& hitGridIndex, const PopSource& popSource) override;

private:
    // The tray cracks twice, and bursts with the last donut.
    void Crack() const;

    AudioManager& _audioManager = inject;
    EffectsManager& _effectsManager = inject;
};

} // namespace game
