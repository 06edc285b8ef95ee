/*
 * Spreads an explosion outwards from its centre, one distance after another. PopByDistance adds up
 * frame lengths until a distance is due, then hands it to PopWithin, which walks the square around
 * the centre and pops what the method counts as near enough.
 */
#include "specials/tnt/OrderByDistancePopTransaction.h"

#include "app/util/MathExtensions.h"
#include "board/data/LevelData.h"
#include "engine/Frame.h"
#include "engine/Time.h"

namespace game {

namespace {

bool IsWithin(DistanceMethod method, int distance, const GridIndex& a, const GridIndex& b)
{
    switch (method) {
    case DistanceMethod::Chebyshev:
        return GetChebyshevDistance(a, b) <= distance;
    case DistanceMethod::Manhattan:
        return GridIndex::ManhattanDistance(a, b) <= distance;
    case DistanceMethod::Euclidean:
        // Compares squares, so it needs no root: at distance 2, a cell one step off both ways has
        // 2 <= 4 and is in, one that is two and one off has 5 and is out.
        return GridIndex::DistanceSqr(a, b) <= distance * distance;
    }
    return false;
}

} // namespace

Task<> OrderByDistancePopTransaction::PopByDistance(DistanceMethod method, int radius, float delayPerDistance)
{
    // Adds up the lengths of the frames: the difference of two clock times is rounded differently each time,
    // and the same moves have to make the same game.
    Seconds passed{0};
    // With radius 3 and 0.05 the distances 0, 1 and 2 are due after about 0, 50 and 100 ms. If one
    // long frame passes several delays, those distances pop in the same frame.
    for (int distance = 0; distance < radius; ++distance) {
        const Seconds delay = TruncatedMilliseconds(delayPerDistance * static_cast<float>(distance));
        while (passed < delay) {
            co_await NextFrame();
            passed += Time::Delta();
        }
        PopWithin(method, distance);
    }
}

void OrderByDistancePopTransaction::PopWithin(DistanceMethod method, int distance)
{
    const GridIndex center = explosion().Center;
    for (int x = center.X - distance; x <= center.X + distance; ++x)
        for (int y = center.Y - distance; y <= center.Y + distance; ++y) {
            const GridIndex cell{x, y};
            if (!_levelData.IsInsideGridBounds(cell) || !IsWithin(method, distance, cell, center))
                continue;
            // Only the newest ring gets walls, as the nearer cells got theirs in earlier calls.
            // Distance 0 is asked for first because -1 squared is 1, and the Euclidean method
            // would take the centre for an old cell.
            if (distance == 0 || !IsWithin(method, distance - 1, cell, center))
                AddWall(cell);
            _blast.Pop(cell, PopSource(*this));
        }
}

} // namespace game
