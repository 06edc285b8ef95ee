#pragma once

#include "engine/assets/BundleStore.h"
#include "engine/graphics/SpriteRenderer.h"
#include "obstacles/tileable/TileableSides.h"

namespace game {

using namespace engine;

// A layer of an ITileableItem. Its template takes over "tileable_layer" and names the sheet, which surface()
// in content/drawings/obstacles/surfaces.py draws.
class TileableItemVisual : public Component {
public:
    void Show(TileableSides sides, TileableCorners corners);

    SpriteRenderer& Main() const { return _main; }

private:
    const SpriteSheet* _sheet = field("sheet");
    SpriteRenderer& _main = field("main");
    // In the order of TileableCorners.
    std::vector<SpriteRenderer*> _corners = field("corners");
};

} // namespace game
