/*
 * Keeps the vector, the opposite and the angle of each direction in one table, from which all
 * conversions read, so that they can't disagree about a direction.
 */
#include "board/data/LevelDirection.h"

#include <array>

namespace game {

namespace {

constexpr float diagonal = 0.70710677f;

struct Row {
    Vec2 Vector;
    LevelDirection Opposite;
    float Degrees;
};

const Row& Find(LevelDirection direction)
{
    using enum LevelDirection;
    // The rows stand in the order of the enum, whose value is the index: TopLeft is 4 and finds
    // the fifth row. A new direction needs its row at the same place; at() throws for a value past
    // the end.
    static const std::array<Row, 9> rows{
        {
         {{-1, 0}, Right, 180},
         {{0, 1}, Bottom, 90},
         {{1, 0}, Left, 0},
         {{0, -1}, Top, -90},
         {{-diagonal, diagonal}, BottomRight, 135},
         {{diagonal, diagonal}, BottomLeft, 45},
         {{diagonal, -diagonal}, TopLeft, -45},
         {{-diagonal, -diagonal}, TopRight, -135},
         {{0, 0}, Center, 0},
         }
    };
    return rows.at(static_cast<std::size_t>(direction));
}

} // namespace

Vec2 ToDirectionVector(LevelDirection direction)
{
    return Find(direction).Vector;
}

LevelDirection ToLevelDirection(Vec2 vector)
{
    // Center is left out because it is also the answer when nothing matches.
    for (auto direction = LevelDirection::Left; direction < LevelDirection::Center;
         direction = static_cast<LevelDirection>(static_cast<int>(direction) + 1))
        if (Find(direction).Vector == vector)
            return direction;
    return LevelDirection::Center;
}

LevelDirection Negate(LevelDirection direction)
{
    return Find(direction).Opposite;
}

float ToDegrees(LevelDirection direction)
{
    return Find(direction).Degrees;
}

} // namespace game
