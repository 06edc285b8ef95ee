#pragma once

#include "engine/Types.h"

#include <array>
#include <vector>

namespace engine {

// A value over something's life, which goes from 0 to 1. Templates give its corners:
//     "sizeOverLife": [[0, 0], [0.2, 1], [1, 0.5]]
class Curve {
public:
    // The same all the time.
    explicit Curve(float value = 1);
    explicit Curve(const std::vector<Vec2>& corners);
    // A template's list of corners. Without one it is 1 all the time.
    static Curve Field(const char* name);

    float operator()(float time) const { return At(_values, time); }
    // How much has come together until then: the way, where the values are speeds.
    float Sum(float time) const { return At(_sums, time); }

private:
    static constexpr std::size_t Steps = 32;
    using Table = std::array<float, Steps + 1>;

    static float At(const Table& table, float time);

    Table _values;
    Table _sums;
};

// Colours at even distances, and apart from them how much is seen: "colors": ["#FFFFFF", "#FF9900"],
// "alpha": [[0.5, 1], [1, 0]].
struct Gradient {
    std::vector<Color> Colors;
    Curve Alpha;

    Color operator()(float time) const;
};

} // namespace engine
