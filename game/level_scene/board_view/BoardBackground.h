#pragma once

#include "engine/assets/BundleStore.h"
#include "engine/graphics/Renderer.h"

#include <vector>

namespace game {

using namespace engine;

class BoardShape;
class GameplayBackgroundDarkener;
class LevelPlacementData;
struct EnhancedPhaseChangedSignal;

// The ground on which the items lie, with a rim around it, whatever its shape. It is made in the container of
// a level that has been loaded, and grows when obstacles that hid the board are gone.
class BoardBackground : public Renderer {
public:
    void Draw(DrawList& list, std::int16_t view) override;
    Rect Bounds() const override { return Everywhere; }

private:
    struct Tile {
        const Sprite* Picture;
        Rect Area;
    };

    void Awake() override;
    void OnEnhancedPhaseChanged(const EnhancedPhaseChangedSignal& signal);
    void LayTiles();
    Tile MakeTile(const Sprite* picture, int x, int y, Vec2 offset) const;

    BoardShape& _boardShape = inject;
    GameplayBackgroundDarkener& _darkener = inject;
    LevelPlacementData& _levelPlacementData = inject;
    SignalBus& _bus = inject;

    const Sprite& _cell = field("cell");
    // 16 tiles each, for the corners between cells; LayTiles() chooses among them.
    const SpriteSheet& _ground = field("ground");
    const SpriteSheet& _rim = field("rim");

    // Each city has its own.
    Color _groundColor = field("groundColor", White);
    Color _rimColor = field("rimColor", White);
    Color _chargedColor = field("chargedColor", White);

    // From the back to the front.
    std::vector<Tile> _tiles;
    std::vector<Tile> _rims;
    // How much the rim glows with the charged special items, from 0 to 1.
    float _charge = 0;
};

} // namespace game
