#pragma once

#include "engine/Types.h"

#include <string_view>
#include <vector>

namespace game {

using namespace engine;

struct TileIndex;

// Draws something that stands on a tile in the tile's place among the others. Its renderers keep the orders
// that their template gives them among themselves, from -25 to 25.
class TileSortingParent {
public:
    TileSortingParent() = default;
    // Takes the renderers that `object` and its children have now. `offset` is added to their drawing orders.
    explicit TileSortingParent(const Object& object, int offset = 0);

    void SetSortingOrder(const TileIndex& cell);
    void SetSortingLayer(std::string_view layer);

private:
    struct Child {
        Renderer* renderer;
        int RelativeOrder;
    };
    std::vector<Child> _children;
};

} // namespace game
