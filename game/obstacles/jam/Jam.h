#pragma once

#include "board/items/ISpreadingItem.h"
#include "engine/graphics/SpriteRenderer.h"
#include "obstacles/TileableObstacle.h"

namespace game {

// Lies under the pieces and never breaks: the player carries it over the whole board. Each new cell counts.
class Jam : public TileableObstacle, public ISpreadingItem {
public:
    std::vector<std::string_view> RequiredEffects() const override { return {"jam_creation_effect"}; }
    Transaction* CreateSpawnCollectTransaction(const ItemData& itemData) override;
    float GetHelibombValue(int) const override { return 0; }

    Transaction* CreateCreationTransaction(const GridIndex& cell) override;
    int HelibombSpreadValue() const override { return 100; }

    void OnSpawn(SpawnSource spawnSource) override;
    void OnGoalCompleted() override;
    void ResetVisuals() override;

private:
    AudioManager& _audioManager = inject;

    SpriteRenderer& _seeds = field("seeds");
    std::vector<const Sprite*> _seedPictures = field("seedPictures");
};

} // namespace game
