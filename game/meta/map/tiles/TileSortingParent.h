#pragma once

#include "engine/Component.h"

#include <string_view>
#include <vector>

namespace game {

using namespace engine;

struct TileIndex;

// Places all pictures of something that stands on a tile among those of the other tiles. It stands on the
// object's root. The renderers below say in the template how they lie relative to each other, by an `order`
// from -25 to 25.
class TileSortingParent : public Component {
public:
    void Awake() override;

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
