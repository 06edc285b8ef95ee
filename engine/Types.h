#pragma once

#include "engine/Forward.h"

#include <cmath>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>
#include <limits>

namespace engine {

using namespace std::chrono_literals;

using Vec2 = glm::vec2;
using Vec3 = glm::vec3;
using Vec4 = glm::vec4;

// Game time. Strict single precision, so that the same inputs give the same game on every machine.
using Seconds = std::chrono::duration<float>;

// For computed delays, which the game states in whole milliseconds.
constexpr Seconds TruncatedMilliseconds(float seconds)
{
    return Seconds(static_cast<float>(static_cast<int>(seconds * 1000.0f)) / 1000.0f);
}

// Red, green, blue and alpha from 0 to 1, not premultiplied.
struct Color {
    float R = 1, G = 1, B = 1, A = 1;

    static constexpr Color FromHex(unsigned rgb, float alpha = 1)
    {
        return {.R = ((rgb >> 16) & 255) / 255.0f,
                .G = ((rgb >> 8) & 255) / 255.0f,
                .B = (rgb & 255) / 255.0f,
                .A = alpha};
    }

    constexpr Color WithAlpha(float alpha) const { return {R, G, B, alpha}; }
    // This colour tinted by the other.
    constexpr Color operator*(const Color& tint) const
    {
        return {R * tint.R, G * tint.G, B * tint.B, A * tint.A};
    }
    static Color Lerp(const Color& from, const Color& to, float part)
    {
        return {std::lerp(from.R, to.R, part), std::lerp(from.G, to.G, part), std::lerp(from.B, to.B, part),
                std::lerp(from.A, to.A, part)};
    }

    bool operator==(const Color&) const = default;
};

inline constexpr Color White{};
inline constexpr Color Black{0, 0, 0, 1};
inline constexpr Color Clear{0, 0, 0, 0};

struct Rect {
    Vec2 Min{0, 0};
    Vec2 Max{0, 0};

    Vec2 Size() const { return Max - Min; }
    Vec2 Center() const { return (Min + Max) * 0.5f; }
    bool Contains(Vec2 p) const { return p.x >= Min.x && p.x <= Max.x && p.y >= Min.y && p.y <= Max.y; }

    bool operator==(const Rect&) const = default;
};

// Contains every point, for things whose extent isn't known.
inline constexpr Rect Everywhere{
    {-std::numeric_limits<float>::max(), -std::numeric_limits<float>::max()},
    {std::numeric_limits<float>::max(),  std::numeric_limits<float>::max() }
};

} // namespace engine
