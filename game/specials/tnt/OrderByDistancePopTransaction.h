#pragma once

#include "specials/SpecialItemPopTransaction.h"

namespace game {

class LevelData;

// Equal distances form squares, diamonds or circles of cells.
enum class DistanceMethod { Chebyshev, Manhattan, Euclidean };

// An explosion that spreads from its centre: the cells at each distance pop a moment after the nearer ones.
class OrderByDistancePopTransaction : public SpecialItemPopTransaction {
protected:
    // Pops the cells whose distance is below the radius. With each distance it also tries the nearer cells
    // again, where an item that was already falling may have arrived. Nothing else falls into them until this
    // transaction ends.
    Task<> PopByDistance(DistanceMethod method, int radius, float delayPerDistance);

    LevelData& _levelData = inject;

private:
    void PopWithin(DistanceMethod method, int distance);
};

} // namespace game
