#pragma once

#include "engine/Types.h"

#include <array>
#include <vector>

namespace engine {

// A value over something's life, which goes from 0 to 1. Templates give its corners:
//     "sizeOverLife": [[0, 0], [0.2, 1], [1, 0.5]]
class Curve {
public:
    // A constant value.
    explicit Curve(float value = 1);
    explicit Curve(const std::vector<Vec2>& corners);
    // A template's list of corners. Without one it is 1 all the time.
    static Curve Field(const char* name);

    float operator()(float time) const { return At(_values, time); }
    // The integral from 0 to `time`: if the values are speeds, the distance travelled.
    float Sum(float time) const { return At(_sums, time); }

private:
    static constexpr std::size_t Steps = 32;
    using Table = std::array<float, Steps + 1>;

    static float At(const Table& table, float time);

    Table _values;
    Table _sums;
};

// Evenly spaced colours, whose alpha is multiplied by the curve. Without colours it is white.
struct Gradient {
    std::vector<Color> Colors;
    Curve Alpha;

    Color operator()(float time) const;
};

} // namespace engine
