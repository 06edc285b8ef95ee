#pragma once

#include "engine/Types.h"

#include <cmath>
#include <cstdlib>
#include <vector>

namespace game {

using namespace engine;

inline bool NearlyEqual(float a, float b, float tolerance)
{
    return std::abs(a - b) < tolerance;
}

enum class AngleRange { Signed, Positive };

// In degrees, counter-clockwise from the right: -180 to 180, or 0 to 360.
float GetZAxisAngleInDegrees(Vec2 direction, AngleRange range = AngleRange::Signed);
Vec3 GetDirectionFromAngleInDegrees(float degrees);

// The steps from cell to cell where diagonal ones count as one.
template <class Cell> int GetChebyshevDistance(const Cell& a, const Cell& b)
{
    return std::max(std::abs(a.X - b.X), std::abs(a.Y - b.Y));
}

// Clockwise from the leftmost point.
std::vector<Vec2> GetConvexHullPoints(std::vector<Vec2> points);

} // namespace game
