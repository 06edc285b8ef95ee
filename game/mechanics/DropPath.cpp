/*
 * Measures a path in cells: a leg within a column counts its rows, a leg into another column
 * counts as one.
 */
#include "mechanics/DropPath.h"

namespace game {

namespace {

float LengthOfLeg(const GridIndex& from, const GridIndex& to)
{
    return from.X == to.X ? static_cast<float>(to.Y - from.Y) : 1;
}

} // namespace

float DropPath::GetLengthFrom(const GridIndex& start) const
{
    if (!HasPath())
        return 0;
    // From (2, 3), the path (2, 3), (2, 5) gives 0.5 + 2 = 2.5.
    const float first = start == First ? 0.5f : LengthOfLeg(start, First);
    return HasSecondPath() ? first + LengthOfLeg(First, Last) : first;
}

} // namespace game
