/*
 * Turns corners into tables of 33 values and their running sums, so that reading a curve costs one
 * interpolation however many corners it has. Gradient blends its colours in the same way and takes
 * its alpha from a curve.
 */
#include "engine/graphics/Curve.h"

#include "engine/scene/Field.h"

#include <algorithm>
#include <cmath>

namespace engine {

Curve::Curve(float value) : Curve(std::vector{Vec2(0, value)}) {}

Curve::Curve(const std::vector<Vec2>& corners)
{
    std::size_t next = 0;
    for (std::size_t i = 0; i <= Steps; ++i) {
        const float time = static_cast<float>(i) / Steps;
        // Finds the first corner after `time`, so corners must be sorted by x. Of several with the
        // same x the last one counts, and the division below is never by zero.
        while (next < corners.size() && corners[next].x <= time)
            ++next;
        if (next == 0 || next == corners.size()) {
            _values[i] = corners[next == 0 ? 0 : next - 1].y;
        } else {
            const Vec2 from = corners[next - 1], to = corners[next];
            _values[i] = std::lerp(from.y, to.y, (time - from.x) / (to.x - from.x));
        }
        // Adds the mean of two neighbours times the step's width of 1/32. A constant 1 adds up to
        // 1 at the end.
        _sums[i] = i == 0 ? 0 : _sums[i - 1] + (_values[i - 1] + _values[i]) / (2 * Steps);
    }
}

Curve Curve::Field(const char* name)
{
    const std::vector<Vec2> corners = field(name);
    // The other constructor reads at least one corner, so an empty list must not get there.
    return corners.empty() ? Curve() : Curve(corners);
}

float Curve::At(const Table& table, float time)
{
    const float place = std::clamp(time, 0.0f, 1.0f) * Steps;
    // At time 1 `place` is 32. Step 31 with a full blend gives the last value without reading past
    // the table.
    const std::size_t step = std::min(static_cast<std::size_t>(place), Steps - 1);
    return std::lerp(table[step], table[step + 1], place - static_cast<float>(step));
}

Color Gradient::operator()(float time) const
{
    const float alpha = Alpha(time);
    if (Colors.empty())
        return White.WithAlpha(alpha);
    // With three colours a time of 0.75 gives 1.5, halfway between the second and the third.
    const float place = std::clamp(time, 0.0f, 1.0f) * static_cast<float>(Colors.size() - 1);
    const auto step = static_cast<std::size_t>(place);
    const Color color = Color::Lerp(Colors[step], Colors[std::min(step + 1, Colors.size() - 1)],
                                    place - static_cast<float>(step));
    return color.WithAlpha(color.A * alpha);
}

} // namespace engine
