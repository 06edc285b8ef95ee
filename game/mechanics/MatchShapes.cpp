/*
 * Tells from the centres of two lines of three whether and how they overlap.
 */
#include "mechanics/MatchShapes.h"

namespace game {

TripleConnection Triple::GetConnectionType(const Triple& a, const Triple& b)
{
    const int dx = std::abs(a.Center.X - b.Center.X), dy = std::abs(a.Center.Y - b.Center.Y);
    if (a.IsHorizontal != b.IsHorizontal)
        return dx < 2 && dy < 2 ? TripleConnection::CrossIntersection : TripleConnection::None;
    // Parallel lines must share two cells or more: centres at columns 2 and 3 connect, 2 and 4
    // don't.
    if (a.IsHorizontal)
        return dy == 0 && dx < 2 ? TripleConnection::HorizontalIntersection : TripleConnection::None;
    return dx == 0 && dy < 2 ? TripleConnection::VerticalIntersection : TripleConnection::None;
}

} // namespace game
