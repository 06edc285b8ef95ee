#pragma once

#include "tools/pack/Files.h"

#include <cstdint>

namespace tools {

// Red, green, blue, alpha, with alpha multiplied in; rows from top to bottom.
struct Image {
    int Width = 0;
    int Height = 0;
    std::vector<std::uint8_t> Pixels;

    Image() = default;
    Image(int width, int height)
        : Width(width), Height(height),
          Pixels(static_cast<std::size_t>(width) * static_cast<std::size_t>(height) * 4)
    {
    }

    std::uint8_t* At(int x, int y)
    {
        return Pixels.data() +
               (static_cast<std::size_t>(y) * static_cast<std::size_t>(Width) + static_cast<std::size_t>(x)) *
                   4;
    }
    const std::uint8_t* At(int x, int y) const { return const_cast<Image*>(this)->At(x, y); }

    static Image FromPng(const Path& path);
    // The format of the bundles.
    static Image FromQoi(std::string_view content);
    std::string ToQoi() const;

    // Each pixel the average of four.
    Image Halved() const;
    Image Cut(int left, int top, int width, int height) const;
    // A copy within this one, with its border pixels repeated around it.
    void Draw(const Image& picture, int x, int y, int margin);
};

} // namespace tools
