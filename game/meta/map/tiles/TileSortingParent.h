#pragma once

#include "engine/Types.h"

#include <string_view>
#include <vector>

namespace game {

using namespace engine;

struct TileIndex;

// All pictures of something that stands on a tile. They lie among those of the other tiles where theirs does,
// and to each other as their template says, by an `order` from -25 to 25.
class TileSortingParent {
public:
    TileSortingParent() = default;
    // Those that are there now. They lie so many orders higher than the template says.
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
