#pragma once

#include "engine/Types.h"

namespace game {

using namespace engine;

// Directions as the player sees them.
enum class LevelDirection { Left, Top, Right, Bottom, TopLeft, TopRight, BottomRight, BottomLeft, Center };

constexpr bool IsVertical(LevelDirection direction)
{
    return direction == LevelDirection::Top || direction == LevelDirection::Bottom;
}
constexpr bool IsHorizontal(LevelDirection direction)
{
    return direction == LevelDirection::Left || direction == LevelDirection::Right;
}
constexpr bool IsCross(LevelDirection direction)
{
    return direction >= LevelDirection::TopLeft && direction <= LevelDirection::BottomLeft;
}

// A unit vector in world space, where y grows upward; zero for Center.
Vec2 ToDirectionVector(LevelDirection direction);
// The direction whose ToDirectionVector() is exactly this vector, or else Center.
LevelDirection ToLevelDirection(Vec2 vector);
LevelDirection Negate(LevelDirection direction);
// The angle in degrees, counter-clockwise from Right: Top is 90, Left 180, Bottom -90.
float ToDegrees(LevelDirection direction);

} // namespace game
