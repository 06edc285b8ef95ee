#pragma once

#include "engine/assets/BundleStore.h"
#include "engine/graphics/Renderer.h"

#include <vector>

namespace game {

using namespace engine;

class LevelPlacementData;

// The ground on which the items lie, with a rim around it, whatever its shape. It is made in the container of
// a level that has been loaded.
class BoardBackground : public Renderer {
public:
    void Draw(DrawList& list, std::int16_t view) override;
    Rect Bounds() const override { return Everywhere(); }

private:
    struct Tile {
        const Sprite* Picture;
        Rect Area;
    };

    void Awake() override;
    bool IsBoard(int x, int y) const;
    Tile MakeTile(const Sprite* picture, int x, int y, Vec2 offset) const;

    LevelPlacementData& _levelPlacementData = inject;

    const Sprite& _cell = field("cell");
    // Tiles for the corners between cells: see the drawings.
    const SpriteSheet& _ground = field("ground");
    const SpriteSheet& _rim = field("rim");

    // From the back to the front.
    std::vector<Tile> _tiles;
};

} // namespace game
