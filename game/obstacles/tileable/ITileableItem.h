#pragma once

#include "obstacles/tileable/TileableSides.h"

namespace game {

class Item;

// An obstacle that grows together with its like in the cells around it. It doesn't fall. Each of its layers
// has an outline of its own.
class ITileableItem {
public:
    virtual int TileableLayerCount() const = 0;
    // Whether the layer goes on in the other item, of whatever kind that is.
    virtual bool IsTileable(int layer, const Item& other) const = 0;
    // Shown by the layer's TileableItemVisual.
    virtual void ShowTile(int layer, TileableSides sides, TileableCorners corners) = 0;

protected:
    ~ITileableItem() = default;
};

} // namespace game
