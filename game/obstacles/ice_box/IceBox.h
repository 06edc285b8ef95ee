#pragma once

#include "engine/graphics/SpriteRenderer.h"
#include "obstacles/Obstacle.h"

#include <array>

namespace game {

class EffectsManager;

// A freezer with four coloured cans. The first hit opens it, each further one throws out a can, which counts
// for its goal at once. Matches only reach it while it has a can of their colour.
class IceBox : public LargeObstacle {
public:
    std::vector<std::string_view> RequiredEffects() const override;
    Transaction* CreateHitCollectTransaction(const ItemData& itemData, const PopSource&,
                                             const Vec3&) override;

    bool CanBeHit(const GridIndex& hitGridIndex, const PopSource& popSource) const override;
    bool ShouldRejectSameTransaction(const PopSource&) const override { return true; }
    float GetHelibombValue(int occupationCount) const override
    {
        return occupationCount < CurrentHealth() - 1 ? 100 : 110;
    }

    void ApplySpawnAttributes(const SpawnAttributes& attributes) override;
    void OnSpawn(SpawnSource spawnSource) override;
    void OnHit(const GridIndex& hitGridIndex, const PopSource& popSource) override;

    // The colours of the cans that it still has, as they stand: from the upper left to the lower right.
    std::vector<ItemColor> GetCanColors() const;

private:
    struct Can {
        // In the order in which the level names them.
        int Number;
        ItemColor Color;
        SpriteRenderer* Picture;
    };

    bool IsOpen() const { return CurrentHealth() < MaxHealth(); }
    // The first of the colour, or any where none is wanted.
    std::size_t ChooseCan(ItemColor wanted) const;
    void ThrowCan(std::size_t place);
    void PlaceCans() const;

    EffectsManager& _effectsManager = inject;

    std::vector<SpriteRenderer*> _canPictures = field("cans");
    // Places of the cans: that of a single one, then those of two, and so on.
    std::vector<Transform*> _stands = field("stands");
    // How a can of each colour looks, in the order red, yellow, white, blue.
    std::vector<const Sprite*> _colors = field("colors");

    std::array<ItemColor, 4> _contents{};
    std::vector<Can> _cans;
};

} // namespace game
