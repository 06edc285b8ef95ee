/*
 * Converts between directions and angles and finds the convex hull of points. The hull is built in
 * two passes over the sorted points, and both share one list and one test for turns.
 */
#include "app/util/MathExtensions.h"

#include <algorithm>
#include <glm/trigonometric.hpp>

namespace game {

float GetZAxisAngleInDegrees(Vec2 direction, AngleRange range)
{
    const float angle = glm::degrees(std::atan2(direction.y, direction.x));
    // Only the lower half turns negative: straight down is -90 and becomes 270.
    return range == AngleRange::Positive && angle < 0 ? angle + 360 : angle;
}

Vec3 GetDirectionFromAngleInDegrees(float degrees)
{
    const float angle = glm::radians(degrees);
    return {std::cos(angle), std::sin(angle), 0};
}

std::vector<Vec2> GetConvexHullPoints(std::vector<Vec2> points)
{
    if (points.size() < 3)
        return points;
    // Equal x is ordered by y, so the hull starts at the lowest of the leftmost points.
    std::ranges::sort(points, {}, [](Vec2 point) { return std::pair(point.x, point.y); });

    // The upper side from left to right, then the lower side back.
    std::vector<Vec2> hull;
    const auto addSide = [&hull](auto begin, auto end) {
        // Popping stops here, so the second side can't eat into the first.
        const std::size_t first = hull.size();
        for (auto point = begin; point != end; ++point) {
            while (hull.size() >= first + 2) {
                const Vec2 last = hull.back() - hull[hull.size() - 2];
                const Vec2 next = *point - hull[hull.size() - 2];
                // Negative means a turn to the right. Zero also drops the middle point, which
                // removes points on an edge and duplicates.
                if (last.x * next.y - last.y * next.x < 0)
                    break;
                hull.pop_back();
            }
            hull.push_back(*point);
        }
        // The other side begins with this point.
        hull.pop_back();
    };
    addSide(points.begin(), points.end());
    addSide(points.rbegin(), points.rend());
    return hull;
}

} // namespace game
