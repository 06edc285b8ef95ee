#pragma once

#include "engine/graphics/Screen.h"

#include <ostream>
#include <stdexcept>

namespace engine::testing {

// Opens a small hidden screen, so that a test can look at what is drawn.
inline void OpenScreen(int width, int height)
{
    if (!Screen::Open({.Width = width, .Height = height, .mode = Screen::Mode::Hidden}))
        throw std::runtime_error("There is no OpenGL ES, not even Mesa's software renderer.");
}

struct Pixel {
    int R = 0, G = 0, B = 0;

    // Roundings differ between graphics cards.
    bool operator==(const Pixel& other) const
    {
        const auto isNear = [](int a, int b) { return a - b <= 3 && b - a <= 3; };
        return isNear(R, other.R) && isNear(G, other.G) && isNear(B, other.B);
    }
    friend std::ostream& operator<<(std::ostream& stream, const Pixel& pixel)
    {
        return stream << '(' << pixel.R << ", " << pixel.G << ", " << pixel.B << ')';
    }
};

// From the top left.
inline Pixel At(const Screen::Picture& picture, int x, int y)
{
    const std::uint8_t* pixel = &picture.Pixels[static_cast<std::size_t>((y * picture.Width + x) * 4)];
    return {pixel[0], pixel[1], pixel[2]};
}

// A small picture as text, a line for each row: R, G, B, Y, M, C and W for what is at least half as bright, a
// dot for the dark.
inline std::string Draw(const Screen::Picture& picture)
{
    std::string text;
    for (int y = 0; y < picture.Height; ++y) {
        for (int x = 0; x < picture.Width; ++x) {
            const Pixel pixel = At(picture, x, y);
            text += ".RGYBMCW"[(pixel.R > 127) + 2 * (pixel.G > 127) + 4 * (pixel.B > 127)];
        }
        text += '\n';
    }
    return text;
}

} // namespace engine::testing
